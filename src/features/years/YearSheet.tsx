/*
 * Collects the dates, the term structure and the terms of a new academic year and sends them in
 * one request. The terms are worked out from the structure and the dates on each render until
 * somebody edits one; from then on the edited list stands in for the proposal. A new structure,
 * first day or last day throws the edited list away, so the terms don't outlive the dates they
 * came from.
 */
import { useState } from 'react';
import { academic, type AcademicYear } from '@/client/endpoints/academic';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { DateField } from '@/ui/DateField';
import { Field } from '@/ui/Field';
import { readCount } from '@/ui/figure';
import { yearsQuery } from '@/ui/schoolYear';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { SwitchField } from '@/ui/SwitchRow';
import { Text } from '@/ui/Text';
import { useSave } from '@/ui/useSave';
import { likelyYear, proposeTerms, TERM_STRUCTURES, type ProposedTerm, type TermStructure } from './newYear';

type YearSheetProps = {
  /** The school has no year yet. */
  isFirst: boolean;
  onClose: () => void;
};

/** Opens a year with the terms that follow from its dates. */
export function YearSheet({ isFirst, onClose }: YearSheetProps) {
  // Computed once, on the first render, and used only as the starting values of the fields below.
  // A later change of isFirst doesn't overwrite what has been typed.
  const [likely] = useState(() => likelyYear(isFirst));
  // Kept as text, so that a half-typed year can stand in the field. Changing it moves neither the
  // dates nor the terms.
  const [year, setYear] = useState(String(likely.year));
  const [structure, setStructure] = useState<TermStructure>('SEMESTER');
  const [startsOn, setStartsOn] = useState(likely.startsOn);
  const [endsOn, setEndsOn] = useState(likely.endsOn);
  const [makeActive, setMakeActive] = useState(isFirst);
  /** The terms as somebody has changed them, for as long as the dates they came from stand. */
  const [edited, setEdited] = useState<ProposedTerm[]>();
  const terms = edited ?? proposeTerms(structure, startsOn, endsOn);

  // Wraps a setter so that a real change also drops the edited terms: a renamed term gets its
  // proposed name back once the last day is moved. A cleared field gives null and changes nothing,
  // so a date is never empty. The comma in <Value,> keeps TSX from reading it as a tag.
  const proposeAfresh =
    <Value,>(set: (value: Value) => void) =>
    (value: Value | null) => {
      if (value === null) return;
      set(value);
      setEdited(undefined);
    };
  // The first edit copies the whole current proposal and changes one term in it, so from then on
  // all the terms are fixed, not just the edited one. The term is found by its sequence, which
  // stays the same when names and dates change.
  const editTerm = (sequence: number, change: Partial<ProposedTerm>) =>
    setEdited(terms.map(term => (term.sequence === sequence ? { ...term, ...change } : term)));

  const ethiopianYear = readCount(year);
  // Both ends are allowed: 2000 and 2100 pass, 1999 doesn't.
  const isYear = Number.isInteger(ethiopianYear) && ethiopianYear >= 2000 && ethiopianYear <= 2100;
  // Compares text, which gives the order in time as long as both days are written year first with
  // leading zeros. A year that ends on its first day counts as backwards as well.
  const isBackwards = endsOn <= startsOn;
  const openYear = useSave({
    list: yearsQuery,
    body: () => ({ ethiopianYear, termStructure: structure, startsOn, endsOn, makeActive, terms }),
    add: academic.createYear<AcademicYear>,
    // A year in the list counts as the one sent if its Ethiopian year is the same; label, dates
    // and terms aren't compared.
    isIt: (opened, sent) => opened.ethiopianYear === sent.ethiopianYear,
    touches: [['academic']],
    // Goes by the switch as it was sent, so turning it while the request runs doesn't change the
    // message.
    done: ({ label }, sent) => [
      `${label} is open`,
      sent.makeActive ? 'It is now the current year.' : 'Make it current when you are ready.',
    ],
    failed: 'Not opened',
    onDone: onClose,
  });

  // The year's problem is held back while up to three digits are typed: '201' shows none, '1999'
  // does. The button is disabled in both cases.
  return (
    <Sheet
      onClose={onClose}
      title="Open an academic year"
      subtitle={
        isFirst ? 'The first thing a school sets up.' : 'Nothing moves into it until you make it current.'
      }
      footer={
        <Button
          label="Open the year"
          disabled={!isYear || isBackwards}
          busy={openYear.busy}
          onPress={openYear.run}
        />
      }
    >
      <Field
        required
        label="Ethiopian year"
        hint="The year the session opens in — 2018 for 2018/2019."
        problem={!isYear && !/^\d{0,3}$/.test(year) ? 'A year from 2000 to 2100.' : undefined}
        keyboardType="number-pad"
        maxLength={4}
        value={year}
        onChangeText={setYear}
      />
      <SelectField
        label="Terms"
        options={TERM_STRUCTURES}
        value={structure}
        onChange={proposeAfresh(setStructure)}
      />
      <DateField label="First day" value={startsOn} onChange={proposeAfresh(setStartsOn)} />
      <DateField
        label="Last day"
        problem={isBackwards ? 'It comes after the first day.' : undefined}
        value={endsOn}
        minimum={startsOn}
        onChange={proposeAfresh(setEndsOn)}
      />
      <SwitchField
        title="Make this the current year"
        detail="The one running now stops being current."
        value={makeActive}
        onChange={setMakeActive}
      />
      <Text variant="footnote" tone="secondary">
        The terms are proposed from the dates. Change any of them — a term is what marks are locked against.
      </Text>
      {terms.map(({ sequence, name, ...term }) => (
        <Card key={sequence}>
          <Field
            label={`Term ${sequence}`}
            maxLength={60}
            value={name}
            onChangeText={text => editTerm(sequence, { name: text })}
          />
          <DateField
            label="Starts"
            value={term.startsOn}
            onChange={day => day && editTerm(sequence, { startsOn: day })}
          />
          <DateField
            label="Ends"
            value={term.endsOn}
            onChange={day => day && editTerm(sequence, { endsOn: day })}
          />
        </Card>
      ))}
    </Sheet>
  );
}
