/*
 * Lets the office pick a school year and asks the server to put its graduates on the alumni
 * register. The answer is three counts, which become the message shown once it is done.
 */
import { useState } from 'react';
import { operations } from '@/client/endpoints/operations';
import { Button } from '@/ui/Button';
import { FormProblem } from '@/ui/FormProblem';
import { optionsOf } from '@/ui/lists';
import { useYears } from '@/ui/schoolYear';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';
import { OPERATIONS } from './alumnus';

interface Imported {
  created: number;
  skipped: number;
  total: number;
}

/** Puts everybody who graduated in a school year on the register. */
export function ImportYearSheet({ onClose }: { onClose: () => void }) {
  // An id, not a calendar year; the button stays disabled while it is empty.
  const [yearId, setYearId] = useState('');
  const years = useYears();
  // Takes no argument when run: the year is the one chosen in the form.
  const bringIn = useChange<void, Imported>(() => operations.importGraduates(yearId), {
    touches: [OPERATIONS],
    // A headline and a detail: created 42, skipped 3 and total 45 give '42 added' and '3 already
    // on the register, 45 looked at.'
    done: ({ created, skipped, total }) => [
      `${created} added`,
      `${skipped} already on the register, ${total} looked at.`,
    ],
    failed: 'Nobody was brought in',
    onDone: onClose,
  });
  return (
    <Sheet
      onClose={onClose}
      title="Bring in a leaving year"
      subtitle="An alumni record for each child who graduated in the year you pick. Running it twice adds nobody twice, and nobody is marked as contactable by it — that has to be asked."
      footer={<Button label="Bring them in" disabled={!yearId} busy={bringIn.busy} onPress={bringIn.run} />}
    >
      <FormProblem error={years.error} />
      <SelectField
        required
        label="School year"
        placeholder="Choose a year"
        options={optionsOf(years.data?.items)}
        value={yearId}
        onChange={setYearId}
      />
    </Sheet>
  );
}
