/*
 * Settles one loan from a sheet, by renewing it or by taking the book back with an outcome and a
 * condition. The two changes share their options, so either one touches the 'library' key and
 * closes the sheet when it is done. Each has a look-up that reads the loan again to tell whether
 * the change has been made.
 */
import { useState } from 'react';
import type { Form } from '@/client/adapter';
import { library } from '@/client/endpoints/library';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { formatDate } from '@/ui/dates';
import { plural } from '@/ui/numbers';
import { Segmented } from '@/ui/Segmented';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { CONDITIONS, dueLine } from './labels';
import { readLoan, type DeskLoan } from './loan';

const OUTCOMES = [
  { value: 'RETURNED', label: 'Returned' },
  { value: 'DAMAGED', label: 'Damaged' },
  { value: 'LOST', label: 'Lost' },
] as const;

/** Takes one book back, or lets its borrower keep it for longer. */
export function LoanSheet({ loan, onClose }: { loan: DeskLoan; onClose: () => void }) {
  const { id, copy, student, dueOn, overdueDays, renewalCount } = loan;
  const [outcome, setOutcome] = useState<(typeof OUTCOMES)[number]['value']>('RETURNED');
  // Kept while LOST is chosen, so it is there again if the outcome changes back, but a lost book
  // is sent as { outcome } alone.
  const [condition, setCondition] = useState<(typeof CONDITIONS)[number]['value']>('GOOD');
  const options = { touches: [['library']], onDone: onClose };
  const renew = useChange(() => library.renew<{ dueOn: string }>(id), {
    ...options,
    lookUp: async () => {
      const now = await readLoan(loan);
      // A higher count is the sign that the renewal went through: opened at 1 and now 2 counts,
      // still 1 doesn't. The loan itself is returned because done reads its new dueOn. A loan that
      // is no longer found doesn't count as renewed.
      return now && now.renewalCount > renewalCount && now;
    },
    done: answer => ['Renewed', `Now due ${formatDate(answer.dueOn)}.`],
    failed: 'Not renewed',
  });
  const takeBack = useChange((body: Form<'returnLoan'>) => library.returnLoan<unknown>(id, body), {
    ...options,
    // Once a book is back the loans don't tell how: the school itself has to refuse another outcome.
    about: body => JSON.stringify(body),
    // A loan that can no longer be found is taken to be back.
    lookUp: async () => !(await readLoan(loan)),
    done: 'Taken back.',
    failed: 'Not taken back',
  });

  // The condition field is hidden for LOST, in step with what is sent, and NEW is left out of its
  // choices.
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
