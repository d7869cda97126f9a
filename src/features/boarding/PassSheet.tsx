/*
 * Shows the facts of one out pass and offers only the step its status allows. A requested pass can
 * be refused or approved, an approved one signed out, and a departed or overdue one signed back
 * in; with any other status the footer stays empty. Every step goes through the one change called
 * take, with the step itself as its argument, and STEPS supplies the message and the test for
 * whether that step has happened. The sheet's own onClose is what runs once a step is done.
 */
import { wellbeing, type HostelLeave } from '@/client/endpoints/wellbeing';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Card } from '@/ui/Card';
import { formatDate, formatDateTime } from '@/ui/dates';
import { Fact, FactGrid } from '@/ui/Fact';
import { nameOf } from '@/ui/names';
import { standsIn } from '@/ui/schoolLists';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { humanise } from '@/ui/words';
import { passesQuery } from './boarding';

/**
 * The capitalised steps are also status values and are sent as they stand; the lower-case ones
 * each have an endpoint of their own.
 */
type Step = 'REFUSED' | 'APPROVED' | 'out' | 'in';
/**
 * Decisions are recognised by status, signings by their timestamps. A child who is out may be
 * DEPARTED or OVERDUE, so a test on one status would miss the other, while departedAt is a single
 * test.
 */
const STEPS: Record<Step, { done: string; isTaken: (pass: HostelLeave) => boolean }> = {
  REFUSED: { done: 'Refused.', isTaken: ({ status }) => status === 'REFUSED' },
  APPROVED: { done: 'Approved.', isTaken: ({ status }) => status === 'APPROVED' },
  out: { done: 'Signed out.', isTaken: ({ departedAt }) => !!departedAt },
  in: { done: 'Signed back in.', isTaken: ({ returnedAt }) => !!returnedAt },
};

/** One out pass, and the step that comes next for it. */
export function PassSheet({ pass, onClose }: { pass: HostelLeave; onClose: () => void }) {
  const { id, student, hostel, kind, leavesOn, returnsOn, status, collectedBy, departedAt, returnedAt } =
    pass;
  const take = useChange(
    (step: Step) => {
      // Both signings must return first: that narrows step to REFUSED or APPROVED, the values
      // passed on as the new status.
      if (step === 'out') return wellbeing.signOut(id);
      if (step === 'in') return wellbeing.signIn(id);
      return wellbeing.decideLeave(id, { status: step });
    },
    {
      touches: [['wellbeing']],
      lookUp: standsIn(passesQuery, (now, step) => now.id === id && STEPS[step].isTaken(now)),
      done: (_, step) => STEPS[step].done,
      failed: 'Nothing changed',
      onDone: onClose,
    },
  );
  // Two buttons can share one change. While APPROVED is running, Approve shows busy and Refuse is
  // disabled, because take is busy but not with REFUSED, so opposite decisions can't be pressed
  // one after the other.
  const button = (step: Step, label: string, variant?: 'outline') => (
    <Button
      label={label}
      variant={variant}
      busy={take.isBusyWith(step)}
      disabled={take.busy && !take.isBusyWith(step)}
      onPress={() => take.run(step)}
    />
  );
  return (
    <Sheet
      onClose={onClose}
      title={nameOf(student)}
      subtitle={`${hostel.name} · ${humanise(kind)}`}
      footer={
        status === 'REQUESTED' ? (
          <ButtonPair>
            {button('REFUSED', 'Refuse', 'outline')}
            {button('APPROVED', 'Approve')}
          </ButtonPair>
        ) : status === 'APPROVED' ? (
          button('out', 'Sign out')
        ) : status === 'DEPARTED' || status === 'OVERDUE' ? (
          button('in', 'Sign back in')
        ) : undefined
      }
    >
      <Card>
        <FactGrid>
          <Fact label="Leaves" value={formatDate(leavesOn)} />
          <Fact label="Back by" value={formatDate(returnsOn)} />
          <Fact label="Status" value={humanise(status)} />
          <Fact label="Collected by" value={collectedBy || '—'} />
          {departedAt && <Fact label="Left" value={formatDateTime(departedAt)} />}
          {returnedAt && <Fact label="Came back" value={formatDateTime(returnedAt)} />}
        </FactGrid>
      </Card>
      <Text>{pass.reason}</Text>
    </Sheet>
  );
}
