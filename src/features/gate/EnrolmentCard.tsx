/*
 * Reports how one enrolment stands: withdrawn, waiting for the first capture, or captured, with a
 * row for each gate. It only draws what it is given; the parent refreshes the enrolment and
 * carries out the withdrawal. A withdrawn enrolment shows a single banner, without gates or
 * button, so it cannot be withdrawn twice from this card.
 */
import { View } from 'react-native';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { plural } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { Text } from '@/ui/Text';
import type { Tone } from '@/ui/tone';
import { space } from '@/ui/tokens';
import type { Capture } from './CaptureCard';
import type { DeskEnrolment } from './EnrolDeskScreen';

/**
 * Keyed by the state type of the gates, so adding a state there fails the type check until it has
 * a label and a tone here.
 */
const STATES: Record<DeskEnrolment['gates'][number]['state'], { label: string; tone: Tone }> = {
  NOTHING_YET: { label: 'Waiting for the capture', tone: 'neutral' },
  WAITING: { label: 'On its way', tone: 'accent' },
  READY: { label: 'Knows them', tone: 'positive' },
  FAILED: { label: 'Refused it', tone: 'critical' },
};

type EnrolmentCardProps = {
  /**
   * The type comes from the screen that renders this card. The import must stay type-only, or the
   * two modules would import each other at run time.
   */
  enrolment: DeskEnrolment;
  /**
   * The desk's switches as they are set now, used only to word the instruction while nothing has
   * been captured.
   */
  capture: Capture;
  isWithdrawing: boolean;
  /**
   * Receives the whole enrolment because the parent's question shows the name and reader number as
   * well as using the id.
   */
  onWithdraw: (enrolment: DeskEnrolment) => void;
};

/** How far somebody's finger and face have come, from the desk to every gate. */
export function EnrolmentCard({ enrolment, capture, isWithdrawing, onWithdraw }: EnrolmentCardProps) {
  // The two counts are added to tell whether anything has arrived, so a face without fingerprints
  // already counts as captured. The face is mentioned only when its count is above zero. The
  // notice about the reader's menu depends on its own flag and can stand beside either banner.
  const { person, pin, revoked, captured, captureNeedsMenu, gates } = enrolment;
  return (
    <Card gap="md">
      <View>
        <Text variant="headline" role="heading">
          {person.name}
        </Text>
        <Text variant="footnote" tone="secondary">{`Reader number ${pin}`}</Text>
      </View>
      {revoked ? (
        <Banner
          title="Withdrawn"
          detail={`Their fingerprints and face are deleted from this system, and every reader has been told to forget reader number ${pin}.`}
        />
      ) : (
        <>
          {captured.fingerprints + captured.faces === 0 ? (
            <Banner
              icon="fingerprint"
              title="The desk reader has been told who they are."
              detail={`Ask them to ${instructionFor(capture)}.`}
            />
          ) : (
            <Banner
              tone="positive"
              title={`Captured: ${plural(captured.fingerprints, 'fingerprint')}${captured.faces > 0 ? ' and their face' : ''}.`}
            />
          )}
          {captureNeedsMenu && (
            <Banner
              tone="caution"
              title="This reader will not start a capture on its own"
              detail={`On it, open Menu → User Mgt → All Users, choose number ${pin}, and capture the fingerprint or face from there. Nothing else changes.`}
            />
          )}
          <Text variant="subhead" role="heading">
            The gates
          </Text>
          {gates.length === 0 && (
            <Text variant="footnote" tone="secondary">
              No gate reader is approved yet, so nobody will be recognised at the gate until one is.
            </Text>
          )}
          {gates.map(({ id, name, state, returnCode }) => (
            <View key={id} style={{ flexDirection: 'row', alignItems: 'center', gap: space.sm }}>
              <Text style={{ flex: 1 }}>{name}</Text>
              {state === 'FAILED' && returnCode && (
                <Text variant="caption" tone="secondary">
                  {returnCode}
                </Text>
              )}
              <Pill {...STATES[state]} />
            </View>
          ))}
          <Button
            variant="destructive"
            label="Withdraw this person"
            busy={isWithdrawing}
            onPress={() => onWithdraw(enrolment)}
          />
        </>
      )}
    </Card>
  );
}

/**
 * Completes the sentence "Ask them to …", so each result starts with a lower-case verb and has no
 * full stop.
 */
function instructionFor({ fingerprint, face }: Capture) {
  // Face alone gives "look at it". Both together give the finger first and then the look; all else
  // gives the finger text.
  if (face && !fingerprint) return 'look at it';
  return face ? 'press a finger on it three times, then look at it' : 'press a finger on it three times';
}
