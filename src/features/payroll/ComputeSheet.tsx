/*
 * Computes a month's payroll as a trial, shows totals and payslips, and then saves that same month
 * as a draft run. The form goes to the server with dryRun set, and the answer is kept together
 * with the exact form object it was sent for. Saving is possible only while that object is still
 * the current form, so any edit hides the result and calls for another trial. The save sends the
 * inputs again, this time with dryRun off, and closes the sheet when done.
 */
import { fieldProblems } from '@/client/fieldProblems';
import { useState } from 'react';
import { hr } from '@/client/endpoints/hr';
import { presentMoment } from '@/device/clock';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Field } from '@/ui/Field';
import { FieldPair } from '@/ui/FieldPair';
import { InSight } from '@/ui/InSight';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { missingOf, StillMissing } from '@/ui/StillMissing';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useSave } from '@/ui/useSave';
import { MONTHS, runInputs, type PayrollTotals, type Payslip, type RunForm } from './payroll';
import { runsQuery } from './queries';
import { PayslipList, RunTotals } from './RunSheet';

/** What a month would come to. */
interface Preview {
  /**
   * The server's name for the month. It heads the result and becomes the label of the saved run.
   */
  period: string;
  totals: PayrollTotals;
  payslips: Payslip[];
}

/** An answer with the form that it was sent for. */
interface Trial {
  answer: Preview;
  /**
   * Must stay the very object that was in the state, not a copy, because it is compared by
   * identity.
   */
  sent: RunForm;
}

/**
 * Months count from 0 in a Date, so November gives 10 and is stored as '11'. The figures are text
 * because the fields edit them directly.
 */
function presentMonth(): RunForm {
  const today = presentMoment();
  return {
    month: String(today.getMonth() + 1),
    year: String(today.getFullYear()),
    workingDays: '22',
    employeePension: '7',
    employerPension: '11',
  };
}

/** Works a month out on trial. Only what is on screen can then be saved. */
export function ComputeSheet({ onClose }: { onClose: () => void }) {
  const [form, setForm] = useState(presentMonth);
  const [held, setHeld] = useState<Trial>();
  // Each edit makes a new form object, so the comparison fails after any change. Even 22 changed
  // to 21 and back to 22 needs a new trial, as the values match but the object does not.
  const trial = held?.sent === form ? held : undefined;
  // Takes the field first and gives back its change handler. It builds on the latest state, so two
  // changes in quick succession both survive.
  const set = (field: keyof RunForm) => (text: string) => setForm(now => ({ ...now, [field]: text }));

  const workOut = useChange(
    async (sent: RunForm) => {
      // dryRun comes after the spread so that nothing in the inputs can override it.
      const answer = await hr.compute<Preview>({ ...runInputs(sent), dryRun: true });
      // Throwing makes this a failed change, so an answer without totals is not held and cannot be
      // offered for saving.
      if (!answer.totals) throw new Error('The answer is no trial run.');
      return answer;
    },
    {
      failed: 'Not worked out',
      // Keeps the form that was sent, not the one on screen now. If somebody edits while the
      // answer is on its way, it is stored but does not match and is not shown.
      onDone: (answer, sent) => setHeld({ answer, sent }),
      // The button asks with the JSON of the current form, so it is busy only for the figures on
      // screen and an edited form can be sent while an earlier one is under way.
      about: sent => JSON.stringify(sent),
    },
  );
  // Works from the trial handed to run, not from the form state, so what is saved has the inputs
  // of the result that was shown.
  const save = useSave({
    list: runsQuery,
    // Two months may well come to the same sum: only its name tells a run from the one before.
    body: ({ sent, answer }: Trial) => ({ ...runInputs(sent), label: answer.period, dryRun: false }),
    add: hr.compute,
    isIt: (run, sent) => run.label === sent.label,
    about: sent => sent.label,
    touches: [['hr']],
    done: ['Run saved as a draft', 'Somebody senior approves it before anybody is paid.'],
    failed: 'Not worked out',
    onDone: onClose,
  });

  // Field problems come from the trial only; a failed save does not mark any field.
  const problems = fieldProblems(workOut.failure);
  // An empty figure would be worked out as 0, such as a month without pensions.
  const missing = missingOf({
    Year: form.year,
    'Working days': form.workingDays,
    'Pension — employee %': form.employeePension,
    'Pension — school %': form.employerPension,
  });
  return (
    <Sheet
      onClose={onClose}
      title="Run a month"
      footer={
        <>
          <StillMissing fields={missing} />
          <ButtonPair>
            <Button
              variant="outline"
              label="Work it out"
              disabled={missing.length > 0}
              keepsFieldsOpen
              busy={workOut.isBusyWith(JSON.stringify(form))}
              onPress={() => workOut.run(form)}
            />
            <Button
              label="Save as a draft"
              disabled={!trial}
              busy={save.busy}
              onPress={() => trial && save.run(trial)}
            />
          </ButtonPair>
        </>
      }
    >
      <FieldPair>
        <SelectField label="Month" options={MONTHS} value={form.month} onChange={set('month')} />
        <Field
          required
          label="Year"
          problem={problems.periodYear}
          figure="count"
          value={form.year}
          onChangeText={set('year')}
        />
      </FieldPair>
      <Field
        required
        label="Working days"
        problem={problems.workingDays}
        hint="Used to pro-rate unpaid leave."
        figure="count"
        value={form.workingDays}
        onChangeText={set('workingDays')}
      />
      <FieldPair>
        <Field
          required
          label="Pension — employee %"
          problem={problems.employeePensionPercent}
          figure="decimal"
          value={form.employeePension}
          onChangeText={set('employeePension')}
        />
        <Field
          required
          label="Pension — school %"
          problem={problems.employerPensionPercent}
          figure="decimal"
          value={form.employerPension}
          onChangeText={set('employerPension')}
        />
      </FieldPair>
      {trial ? (
        <>
          <Result {...trial.answer} />
          <PayslipList payslips={trial.answer.payslips} status="TRIAL" />
        </>
      ) : (
        <Text variant="footnote" tone="secondary">
          Working it out changes nothing. It runs the same arithmetic the real run uses and shows you the
          result.
        </Text>
      )}
    </Sheet>
  );
}

/**
 * Gets the whole answer spread into it but uses only the period and totals; the payslips are
 * listed separately below it.
 */
const Result = ({ period, totals }: Preview) => (
  <InSight when style={{ gap: space.lg }}>
    <Banner
      tone="positive"
      icon="check"
      title={`Worked out for ${period}`}
      detail="Nothing has been written yet."
    />
    <RunTotals totals={totals} />
  </InSight>
);
