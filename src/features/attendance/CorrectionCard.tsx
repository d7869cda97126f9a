/*
 * Draws one request to change a submitted mark: the pupil, the class and day, the old and the new
 * mark, and the reason given. It sends nothing itself; a press on Refuse or Approve hands the
 * request and the decision to `onDecide`, and the caller takes it from there. Whether those
 * buttons appear depends on the status, on the reader's right to decide, and on whose request it
 * is.
 */
import { View } from 'react-native';
import type { AttendanceStatus } from '@/domain/attendance';
import type { ApprovalStatus } from '@/domain/schoolLife';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Card } from '@/ui/Card';
import { formatDate, formatRelative } from '@/ui/dates';
import { nameOf } from '@/ui/names';
import { Pill } from '@/ui/Pill';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import type { Tone } from '@/ui/tone';
import { humanise } from '@/ui/words';

/** Somebody asks for another mark in a register that was submitted. */
export interface AttendanceCorrection {
  id: string;
  status: ApprovalStatus;
  fromStatus: AttendanceStatus;
  toStatus: AttendanceStatus;
  reason: string;
  /**
   * Compared with the signed-in user by the screen, which passes the outcome to the card as
   * `isOwn`.
   */
  requestedById: string;
  requestedAt: string;
  record: {
    /**
     * `CorrectionSheet` uses the student number to recognise a request it has just sent, so it is
     * needed for more than display.
     */
    student: { firstName: string; lastName: string; studentNumber: string };
    session: { sessionDate: string; section: { name: string } };
  };
}

/**
 * These are status values as well as choices: the corrections screen uses the decision to pick the
 * list in which the decided request should turn up.
 */
export type Decision = 'APPROVED' | 'REJECTED';

/**
 * The index type admits undefined, so a status without an entry is expected. REJECTED is one: its
 * pill is given no tone of its own.
 */
const TONES: { readonly [status: string]: Tone | undefined } = {
  PENDING: 'caution',
  APPROVED: 'positive',
  INFO_REQUESTED: 'accent',
};

type CorrectionCardProps = {
  correction: AttendanceCorrection;
  /** The reader may decide requests, though never one of their own. */
  decides: boolean;
  /**
   * Worked out by the caller, as the card has no knowledge of who is signed in.
   */
  isOwn: boolean;
  onDecide: (correction: AttendanceCorrection, decision: Decision) => void;
};

/**
 * A pending request ends in one of three ways. A reader who may decide and did not ask gets the
 * buttons; one who may decide but asked for it reads that somebody else has to; one who may not
 * decide reads that it waits on the office, even if the request is their own. Any other status
 * ends after the time of asking.
 */
export function CorrectionCard({ correction, decides, isOwn, onDecide }: CorrectionCardProps) {
  const { status, fromStatus, toStatus, reason, requestedAt, record } = correction;
  const { student, session } = record;
  return (
    <Card>
      <View style={{ gap: space.md }}>
        <View style={{ flexDirection: 'row', alignItems: 'flex-start', gap: space.md }}>
          <View style={{ flex: 1, gap: 2 }}>
            <Text variant="headline">{nameOf(student)}</Text>
            <Text variant="footnote" tone="secondary">
              {`${student.studentNumber} · ${session.section.name} · ${formatDate(session.sessionDate)}`}
            </Text>
          </View>
          <Pill label={humanise(status)} tone={TONES[status]} />
        </View>
        <Text>
          {`${humanise(fromStatus)} → `}
          <Text style={{ fontWeight: '600' }}>{humanise(toStatus)}</Text>
        </Text>
        <Text variant="callout" tone="secondary">
          {reason}
        </Text>
        <Text variant="footnote" tone="tertiary">{`Asked ${formatRelative(requestedAt)}`}</Text>
        {status === 'PENDING' &&
          (decides && !isOwn ? (
            <ButtonPair>
              <Button variant="outline" label="Refuse" onPress={() => onDecide(correction, 'REJECTED')} />
              <Button icon="check" label="Approve" onPress={() => onDecide(correction, 'APPROVED')} />
            </ButtonPair>
          ) : (
            <Text variant="footnote" tone="secondary">
              {decides ? 'Somebody else has to decide this' : 'Waiting on the office'}
            </Text>
          ))}
      </View>
    </Card>
  );
}
