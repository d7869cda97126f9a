/*
 * Turns one device's last reported state into a list row: a pill with the most pressing matter,
 * and two lines with connection, battery, queue and last bank message.
 */
import type { ForwarderDevice } from '@/client/endpoints/paymentAutomation';
import { formatRelative } from '@/ui/dates';
import { Pill, type PillProps } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { dotted } from '@/ui/words';

const LOW_BATTERY = 20;

function standingOf({ online, batteryPercent, charging }: ForwarderDevice): PillProps {
  // A low battery comes before the connection: 15% and not charging gives 'Plug it in' even when
  // the phone is offline. Exactly 20% is not low, and an unknown battery is passed over.
  if (batteryPercent !== null && batteryPercent < LOW_BATTERY && !charging) {
    return { label: 'Plug it in', tone: 'caution' };
  }
  return online ? { label: 'Online', tone: 'positive' } : { label: 'Offline', tone: 'critical' };
}

/** A phone of the school’s that passes on the bank’s messages. */
export function PhoneRow({ device, onPress }: { device: ForwarderDevice; onPress: () => void }) {
  const { label, online, lastHeartbeatAt, batteryPercent, charging, queueSize, lastMessageAt } = device;
  // The battery is compared with null so that 0% is still shown; an empty queue is left out.
  const state = [
    online ? 'Online' : 'Offline',
    lastHeartbeatAt && `checked in ${formatRelative(lastHeartbeatAt)}`,
    batteryPercent !== null && `${batteryPercent}%${charging ? ' charging' : ''}`,
    queueSize > 0 && `${queueSize} waiting`,
  ];
  const message = lastMessageAt
    ? `Last bank message ${formatRelative(lastMessageAt)}`
    : 'No bank message yet';
  return (
    <Row
      sentences
      icon="phone"
      hue={online ? 'green' : 'rose'}
      title={label}
      detail={`${dotted(...state)}\n${message}`}
      note={<Pill {...standingOf(device)} />}
      onPress={onPress}
    />
  );
}
