/*
 * Lists the paired phones and lets one be revoked. A tap on a row opens a sheet for that phone,
 * the sheet asks for a reason, and the reason goes with the phone's id through one change to the
 * server. The list itself is not altered here: it comes in as a prop, so a revoked phone leaves it
 * when the caller passes new data.
 */
import { automationConsole } from '@/client/endpoints/automationConsole';
import { formatRelative } from '@/ui/dates';
import { LongList } from '@/ui/LongList';
import { Pill } from '@/ui/Pill';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { dotted } from '@/ui/words';
import type { FleetPhone } from './template';

/**
 * Builds the grey line of a row from parts that turn false, null or empty when there is nothing to
 * tell. The battery is compared with null because 0 is a real reading: 0 gives "0%", where a plain
 * truth test would drop it. A queue of 0 gives no part.
 */
const describe = ({ lastHeartbeatAt, batteryPercent, charging, queueSize, appVersion }: FleetPhone) =>
  dotted(
    lastHeartbeatAt ? `checked in ${formatRelative(lastHeartbeatAt)}` : 'never checked in',
    batteryPercent !== null && `${batteryPercent}%${charging ? ' charging' : ''}`,
    queueSize > 0 && `${queueSize} queued`,
    appVersion && `v${appVersion}`,
  );

/** The phones that schools have paired. */
export function Phones({ phones }: { phones: readonly FleetPhone[] }) {
  // Holds the whole phone, so the sheet can show its label and school without searching the list
  // again.
  const revoking = useSheet<FleetPhone>();
  // The key under `touches` is the shared beginning of the query keys for banks, unread messages,
  // templates and phones.
  const revoke = useChange(
    ({ id, reason }: { id: string; reason: string }) => automationConsole.revoke(id, reason),
    { touches: [['platform', 'payment-automation']], done: 'Phone revoked' },
  );
  return (
    <>
      <Section
        title="Forwarding phones"
        footer="Offline means no check-in for ten minutes. Tap one to revoke it."
      >
        <LongList items={phones}>
          {phone => (
            <Row
              icon="phone"
              hue={phone.online ? 'green' : 'rose'}
              title={`${phone.label} · ${phone.school}`}
              detail={describe(phone)}
              note={
                <Pill
                  label={phone.online ? 'Online' : 'Offline'}
                  tone={phone.online ? 'positive' : 'critical'}
                />
              }
              onPress={() => revoking.open(phone)}
            />
          )}
        </LongList>
      </Section>
      {revoking.show(({ id, label, school }, close) => (
        <ReasonSheet
          onClose={close}
          title="Revoke this phone"
          about={`${label} · ${school}`}
          description="Its key stops working at once; the school’s owners are told and must pair a new one."
          placeholder="Phone reported stolen"
          confirmLabel="Revoke"
          destructive
          onConfirm={reason => revoke.send({ id, reason })}
        />
      ))}
    </>
  );
}
