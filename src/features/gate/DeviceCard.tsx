/*
 * Shows one biometric reader with its standing, identity and last contact, and lets those who may
 * manage it approve or retire it. Both changes use the same query key prefix and carry a look-up
 * in the readers list that tells whether the change already stands. The two text helpers below are
 * called only while rendering, so it does no harm that they are declared after the component.
 */
import { View } from 'react-native';
import { attendance, type BiometricDevice } from '@/client/endpoints/attendance';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Card } from '@/ui/Card';
import { formatDateTime } from '@/ui/dates';
import { Flow } from '@/ui/Flow';
import { Pill } from '@/ui/Pill';
import { standsIn } from '@/ui/schoolLists';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { dotted, humanise } from '@/ui/words';
import { readersQuery } from './readers';

/**
 * Reaches beyond the readers list: the scans of the gate and the searches and statuses of the desk
 * have keys that begin with the same two parts.
 */
const touches = [['attendance', 'biometric']];

export function DeviceCard({ device, canManage }: { device: BiometricDevice; canManage: boolean }) {
  const { id, name, purpose, awaitingApproval, isSilent, isActive, pendingCommands } = device;
  // Decides both the pill and the words after approval, since a desk reader enrols people while a
  // gate reader receives those already enrolled.
  const isDesk = purpose === 'ENROLMENT';
  // The approval counts as standing once the listed reader with this id has an approvedAt.
  const approve = useChange(() => attendance.approveBiometricDevice(id), {
    touches,
    lookUp: standsIn(readersQuery, now => now.id === id && now.approvedAt),
    done: [
      'Approved.',
      isDesk
        ? 'The registrar can enrol people on it now.'
        : 'Everybody already enrolled is on their way to it.',
    ],
    failed: 'Not approved',
  });
  // Retiring leaves the reader findable by id, so the look-up tests for isActive being false and
  // not for a missing entry.
  const retire = useChange(() => attendance.retireBiometricDevice(id), {
    touches,
    lookUp: standsIn(readersQuery, now => now.id === id && !now.isActive),
    done: ['Out of service.', 'Its key no longer opens anything.'],
    failed: 'Nothing changed',
  });

  // A reader that both awaits approval and is silent shows only the waiting pill. The button block
  // is left out when neither button would be in it, as for a retired reader that awaits nothing.
  return (
    <Card>
      <Text variant="headline" role="heading">
        {name}
      </Text>
      <Flow>
        <Pill label={isDesk ? 'Registrar desk' : 'Gate'} />
        {awaitingApproval && <Pill label="Waiting for approval" tone="caution" />}
        {isSilent && !awaitingApproval && <Pill label="Silent" tone="critical" />}
        {!isActive && <Pill label="Retired" />}
      </Flow>
      <Text variant="callout">{identityOf(device)}</Text>
      <Text variant="footnote" tone="secondary">
        {lastHeard(device)}
      </Text>
      {pendingCommands > 0 && (
        <Text variant="footnote" tone="secondary">
          {`${pendingCommands === 1 ? 'One update on its way to it' : `${pendingCommands} updates on their way to it`} — it collects them every few seconds.`}
        </Text>
      )}
      {canManage && (awaitingApproval || isActive) && (
        <View style={{ marginTop: space.sm }}>
          <ButtonPair>
            {awaitingApproval && (
              <Button compact label="It is ours — approve" busy={approve.busy} onPress={approve.run} />
            )}
            {isActive && (
              <Button
                compact
                variant="plain"
                label="Take out of service"
                busy={retire.busy}
                onPress={retire.run}
              />
            )}
          </ButtonPair>
        </View>
      )}
    </Card>
  );
}

/**
 * A ZK_ADMS reader is named by its serial, with "?" when there is none; others go by their kind.
 */
const identityOf = ({ protocol, kind, serial, location, keyHint }: BiometricDevice) =>
  dotted(
    protocol === 'ZK_ADMS' ? `ZKTeco · serial ${serial ?? '?'}` : humanise(kind),
    location,
    keyHint && `key ends ${keyHint}`,
  );

/**
 * The hint about the server setting appears only for a ZK_ADMS reader that has never been heard
 * from. A missing address gives a falsy part instead of the text "from null".
 */
const lastHeard = ({ protocol, lastSeenAt, lastIp, firmware }: BiometricDevice) =>
  dotted(
    lastSeenAt
      ? `Last heard ${formatDateTime(lastSeenAt)}`
      : protocol === 'ZK_ADMS'
        ? 'Not heard from yet. Type this server into the reader’s Cloud Server Setting.'
        : 'Never heard from',
    lastIp && `from ${lastIp}`,
    firmware,
  );
