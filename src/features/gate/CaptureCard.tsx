/*
 * Draws the card on which a desk worker picks what to capture of one person and starts the
 * capture. It holds no state of its own: the switches show the capture it is given, and each
 * change goes back to the parent as a new object. The button cannot be pressed while both switches
 * are off, so a capture of nothing is not started from here.
 */
import { View } from 'react-native';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Fields } from '@/ui/Fields';
import { SwitchRow } from '@/ui/SwitchRow';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import type { DeskPerson } from './People';

/** What is taken of somebody. */
export interface Capture {
  fingerprint: boolean;
  face: boolean;
}

type CaptureCardProps = {
  person: DeskPerson;
  readerName: string;
  capture: Capture;
  /**
   * Gets the whole choice with one flag replaced: switching face off when both are on gives
   * fingerprint true and face false.
   */
  onCapture: (capture: Capture) => void;
  busy: boolean;
  onStart: () => void;
};

export const CaptureCard = ({ person, readerName, capture, onCapture, busy, onStart }: CaptureCardProps) => (
  <Card padded={false}>
    <View style={{ padding: space.lg, paddingBottom: space.sm }}>
      <Text variant="headline" role="heading">{`${person.name} · ${person.number}`}</Text>
    </View>
    <Fields closed={busy}>
      <SwitchRow
        title="Fingerprint"
        detail="Three presses of the same finger on the reader."
        value={capture.fingerprint}
        onChange={fingerprint => onCapture({ ...capture, fingerprint })}
      />
      <SwitchRow
        title="Face"
        detail="They stand still and look at the reader for a few seconds."
        value={capture.face}
        onChange={face => onCapture({ ...capture, face })}
      />
    </Fields>
    <Button
      icon="fingerprint"
      label={`${person.enrolment ? 'Capture again' : 'Start the capture'} on ${readerName}`}
      disabled={!capture.fingerprint && !capture.face}
      busy={busy}
      onPress={onStart}
      style={{ margin: space.lg, paddingHorizontal: space.sm }}
    />
  </Card>
);
