import { useState } from 'react';
import type { Form } from '@/client/adapter';
import { library } from '@/client/endpoints/library';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { formatDate, plural } from '@/ui/format';
import { Segmented } from '@/ui/Segmented';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { CONDITIONS, dueLine } from './labels';
import { atTheDesk, type DeskLoan } from './loan';

const OUTCOMES = [
  { value: 'RETURNED', label: 'Returned' },
  { value: 'DAMAGED', label: 'Damaged' },
  { value: 'LOST', label: 'Lost' },
] as const;

/** Takes one book back, or lets its borrower keep it for longer. */
export function LoanSheet({ loan, onClose }: { loan: DeskLoan; onClose: () => void }) {
  const { id, copy, student, dueOn, overdueDays, renewalCount } = loan;
  const [outcome, setOutcome] = useState<(typeof OUTCOMES)[number]['value']>('RETURNED');
  const [condition, setCondition] = useState<(typeof CONDITIONS)[number]['value']>('GOOD');
  const options = { touches: [['library']], onDone: onClose };
  const renew = useChange(
    () =>
      atTheDesk(
        () => library.renew<{ dueOn: string }>(id),
        loans => loans.find(now => now.id === id && now.renewalCount > renewalCount),
      ),
    {
      ...options,
      done: answer => ['Renewed', `Now due ${formatDate(answer.dueOn)}.`],
      failed: 'Not renewed',
    },
  );
  const takeBack = useChange(
    (body: Form<'returnLoan'>) =>
      atTheDesk<unknown>(
        () => library.returnLoan(id, body),
        loans => (loans.some(now => now.id === id) ? undefined : null),
      ),
    {
      ...options,
      done: 'Taken back.',
      failed: 'Not taken back',
    },
  );

  return (
    <Sheet
      onClose={onClose}
      title={copy.item.title}
      subtitle={dueLine(copy.accessionNumber, student, dueOn)}
      footer={
        <ButtonPair>
          <Button variant="outline" label="Renew" busy={renew.busy} onPress={renew.run} />
          <Button
            label="Take it back"
            busy={takeBack.busy}
            onPress={() => takeBack.run(outcome === 'LOST' ? { outcome } : { outcome, condition })}
          />
        </ButtonPair>
      }
    >
      {overdueDays > 0 && (
        <Banner
          tone="caution"
          title={`${plural(overdueDays, 'day')} late`}
          detail="Lateness costs nothing — the library chases it instead."
        />
      )}
      <Segmented options={OUTCOMES} value={outcome} onChange={setOutcome} />
      {outcome !== 'LOST' && (
        <SelectField
          label="Condition"
          options={CONDITIONS.filter(({ value }) => value !== 'NEW')}
          value={condition}
          onChange={setCondition}
        />
      )}
      {renewalCount > 0 && (
        <Text variant="footnote" tone="secondary">{`Renewed ${plural(renewalCount, 'time')} already.`}</Text>
      )}
    </Sheet>
  );
}
