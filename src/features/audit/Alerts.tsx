/*
 * Lists the security alerts of one chosen status and lets staff move them on. The chosen status is
 * part of the query key, so the answer for each choice is cached on its own. One triage object is
 * made at the top and handed to both the cards and the closing sheet, so a decision being sent
 * from one is also seen as busy in the other. A card acknowledges an alert directly, while closing
 * it goes through the sheet, which asks what was found.
 */
import { useQuery } from '@tanstack/react-query';
import { useState, type ReactNode } from 'react';
import { View } from 'react-native';
import { audit, type SecurityAlert } from '@/client/endpoints/audit';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Card } from '@/ui/Card';
import { ChipPick } from '@/ui/Chip';
import { formatRelative } from '@/ui/dates';
import { Flow } from '@/ui/Flow';
import { LongList } from '@/ui/LongList';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { Text } from '@/ui/Text';
import type { Tone } from '@/ui/tone';
import { space } from '@/ui/tokens';
import { useSheet } from '@/ui/useSheet';
import { dotted, humanise } from '@/ui/words';
import { CloseAlertSheet } from './CloseAlertSheet';
import { isOpen, useTriage, type Triage } from './useTriage';

/**
 * A value goes to audit.alerts as it stands, so it has to match what the server calls the status.
 * Only the label is for reading.
 */
const STATUSES = [
  { value: 'OPEN', label: 'Open' },
  { value: 'ACKNOWLEDGED', label: 'Being looked at' },
  { value: 'RESOLVED', label: 'Resolved' },
  { value: 'DISMISSED', label: 'Dismissed' },
  { value: '', label: 'Everything' },
];

/**
 * A severity that is not listed here gives undefined, and the pill is then drawn without a tone of
 * its own.
 */
const SEVERITY_TONES: Partial<Record<string, Tone>> = { HIGH: 'critical', MEDIUM: 'caution', LOW: 'accent' };

/** What the school's rules found in the trail. */
export function Alerts({ tabs }: { tabs: ReactNode }) {
  // The first view holds open alerts only. One that somebody has acknowledged is found under its
  // own choice, or under the last.
  const [status, setStatus] = useState('OPEN');
  // The first two parts of the key are what useTriage names under touches. Change them together,
  // or a recorded decision no longer reaches this list.
  const alerts = useQuery({
    queryKey: ['audit', 'alerts', status],
    queryFn: () => audit.alerts({ status }),
  });
  // The sheet is opened with the whole alert, so it needs no lookup in the list, which may lose
  // the alert once its status changes.
  const closing = useSheet<SecurityAlert>();
  const triage = useTriage();
  return (
    <>
      <Screen title="Audit trail" shows={[alerts]}>
        <View style={{ gap: space.md }}>
          {tabs}
          <ChipPick options={STATUSES} value={status} onChange={setStatus} />
        </View>
        <Reading of={alerts}>
          {({ items }) =>
            items.length ? (
              <LongList items={items}>
                {alert => <AlertCard alert={alert} triage={triage} onClose={() => closing.open(alert)} />}
              </LongList>
            ) : (
              <Banner
                tone="positive"
                icon="shield"
                title="Nothing to look at"
                detail="Nothing matched a rule in the last two days. The rules look for repeated failed sign-ins, sensitive changes from an address an account has not used before, a great many marks changed at once, repeated permission changes, administrative work outside school hours, and an account being refused over and over."
              />
            )
          }
        </Reading>
      </Screen>
      {closing.show((alert, close) => (
        <CloseAlertSheet alert={alert} triage={triage} onClose={close} />
      ))}
    </>
  );
}

type AlertCardProps = { alert: SecurityAlert; triage: Triage; onClose: () => void };

/**
 * The buttons follow the status: an open alert offers both, an acknowledged one only the closing,
 * and a resolved or dismissed one neither, because isOpen is false for it.
 */
function AlertCard({ alert, triage, onClose }: AlertCardProps) {
  const { id, severity, status, alertType, createdAt, ipAddress, resolution } = alert;
  // True only for the alert being sent. While another one is on its way, triage.busy is true and
  // this is false, so the acknowledging button is disabled without looking busy itself.
  const isBusy = triage.isBusyWith(id);
  return (
    <Card style={{ marginBottom: space.md }}>
      <Flow>
        <Pill label={humanise(severity)} tone={SEVERITY_TONES[severity]} />
        <Pill label={humanise(status)} tone={status === 'OPEN' ? 'caution' : 'neutral'} />
      </Flow>
      <Text variant="headline">{alert.title}</Text>
      <Text variant="footnote" tone="secondary">
        {dotted(humanise(alertType), formatRelative(createdAt), ipAddress)}
      </Text>
      <Text variant="subhead">{alert.details}</Text>
      {resolution && (
        <Text variant="footnote" tone="secondary">
          Resolved with: {resolution}
        </Text>
      )}
      {isOpen(alert) && (
        <ButtonPair>
          {status === 'OPEN' && (
            <Button
              compact
              variant="tinted"
              label="I am looking at this"
              busy={isBusy}
              disabled={triage.busy && !isBusy}
              onPress={() => triage.run({ id, status: 'ACKNOWLEDGED' })}
            />
          )}
          <Button compact variant="outline" label="Close it" disabled={isBusy} onPress={onClose} />
        </ButtonPair>
      )}
    </Card>
  );
}
