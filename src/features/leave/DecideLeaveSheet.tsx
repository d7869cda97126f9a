/*
 * Sends the office's answer to a single leave request, with a note if one was typed. The caller
 * fixes the answer before the sheet opens, so approving and refusing share one form, and only
 * wording and button style branch on it. Pressing the button passes the status and note to the
 * change hook, which calls the endpoint for this request's id. The same onClose serves both a
 * dismissal and the hook's onDone.
 */
import { useState } from 'react';
import type { Form } from '@/client/adapter';
import { hr, type LeaveRequest } from '@/client/endpoints/hr';
import { Button } from '@/ui/Button';
import { formatDate } from '@/ui/dates';
import { Field } from '@/ui/Field';
import { standsIn } from '@/ui/schoolLists';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';
import { daysOf, nameOf } from './leave';

export interface Decision {
  request: LeaveRequest;
  answer: 'APPROVED' | 'REFUSED';
}

type DecideLeaveSheetProps = { decision: Decision; onClose: () => void };

export function DecideLeaveSheet({ decision: { request, answer }, onClose }: DecideLeaveSheetProps) {
  const [note, setNote] = useState('');
  const approves = answer === 'APPROVED';
  // A note of spaces trims to an empty string, and spreading that adds no key, so the body is then
  // just the status. Typing " ok " sends decisionNote "ok".
  const decisionNote = note.trim();
  // The look-up asks for requests that already have the chosen status, so finding this id there
  // means the answer was recorded, not merely that the request exists.
  const decide = useChange((sent: Form<'decideLeaveRequest'>) => hr.decideLeave(request.id, sent), {
    // The same request waits in the inbox.
    touches: [['hr'], ['approvals'], ['me', 'worklist']],
    lookUp: standsIn(
      () => hr.leaveRequests<{ items: LeaveRequest[] }>({ status: answer }),
      ({ id }) => id === request.id,
    ),
    done: [approves ? 'Leave approved' : 'Leave refused', 'They have been told.'],
    failed: 'Not decided',
    onDone: onClose,
  });
  return (
    <Sheet
      onClose={onClose}
      title={approves ? 'Approve this leave' : 'Refuse this leave'}
      subtitle={`${nameOf(request)}: ${request.type.name}, ${daysOf(request.days)} from ${formatDate(request.startsOn)}.`}
      footer={
        <Button
          label={approves ? 'Approve' : 'Refuse'}
          variant={approves ? 'filled' : 'destructive'}
          busy={decide.busy}
          onPress={() => decide.run({ status: answer, ...(decisionNote && { decisionNote }) })}
        />
      }
    >
      <Field
        label="A note for them"
        hint={approves ? 'Optional.' : 'Say why, so they can ask again for other dates.'}
        multiline
        maxLength={1000}
        value={note}
        onChangeText={setNote}
      />
    </Sheet>
  );
}
