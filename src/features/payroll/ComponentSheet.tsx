/*
 * Adds a salary component or changes an existing one, depending on whether one is handed in. The
 * fields fill a single form object, and saving turns it into a trimmed body that goes to the
 * create or the update call. A successful save touches the payroll queries and closes the sheet;
 * after a failure the sheet stays open, with a complaint about the value shown at its field.
 */
import { fieldProblems } from '@/client/fieldProblems';
import { hr } from '@/client/endpoints/hr';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { amountIn } from '@/ui/figure';
import { Segmented } from '@/ui/Segmented';
import { Sheet } from '@/ui/Sheet';
import { SwitchRow } from '@/ui/SwitchRow';
import { useForm } from '@/ui/useForm';
import { useSave } from '@/ui/useSave';
import type { SalaryComponent } from './components';
import { PAYROLL } from './payroll';
import { componentsQuery } from './queries';

/**
 * Declared as const so that the values keep their literal types and a chosen one fits the form
 * without a cast.
 */
const KINDS = [
  { value: 'ALLOWANCE', label: 'Added to pay' },
  { value: 'DEDUCTION', label: 'Taken off pay' },
] as const;
const BASES = [
  { value: 'FIXED', label: 'Fixed amount' },
  { value: 'PERCENT_OF_BASIC', label: '% of basic' },
] as const;

/**
 * Leaves out what the form does not decide: the id, and whether the component is in use, which is
 * switched from the list.
 */
type ComponentForm = Omit<SalaryComponent, 'id' | 'isActive'>;
/**
 * The value is text, not a number, because it holds exactly what is in the field while somebody
 * types.
 */
const NEW: ComponentForm = {
  name: '',
  code: '',
  kind: 'ALLOWANCE',
  basis: 'FIXED',
  value: '0',
  isTaxable: true,
  isPensionable: false,
  appliesToAll: false,
};

type ComponentSheetProps = {
  /** A new one without it. */
  editing?: SalaryComponent;
  onClose: () => void;
};

export function ComponentSheet({ editing, onClose }: ComponentSheetProps) {
  // An edited component is passed in whole, so the form object also carries its id and isActive.
  // Neither is sent, because the body below names its fields one by one.
  const [form, set] = useForm<ComponentForm>(editing ?? NEW);
  const { name, code, kind, basis, value, isTaxable, isPensionable, appliesToAll } = form;
  // Changes only the label and hint of the value field. The number typed stays when the basis is
  // switched, so 500 as a fixed amount becomes 500 percent unless it is retyped.
  const isPercent = basis === 'PERCENT_OF_BASIC';
  const save = useSave({
    list: componentsQuery,
    id: editing?.id,
    // An empty value is sent as an empty text and skips amountIn, so a cleared field is not passed
    // off as an amount.
    body: () => ({
      ...{ name: name.trim(), code: code.trim(), kind, basis, value: value.trim() && amountIn(value) },
      ...{ isTaxable, isPensionable, appliesToAll },
    }),
    add: hr.createComponent,
    // The code of what is there already stays: payslips quote it.
    update: (id, { code: newCode, ...changes }) =>
      hr.updateComponent(id, editing ? changes : { ...changes, code: newCode }),
    // Compares with the body that was sent, so the code is the trimmed one: " BONUS " typed is
    // looked for as "BONUS".
    isIt: (component, sent) => component.code === sent.code,
    touches: [PAYROLL],
    done: [editing ? 'Saved' : 'Added', 'It applies from the next payroll run.'],
    failed: 'Not saved',
    onDone: onClose,
  });

  // Read from the last failed save. Only the problem with the value is placed at a field here.
  const problems = fieldProblems(save.failure);
  return (
    <Sheet
      onClose={onClose}
      title={editing ? `Change ${editing.name}` : 'Add an allowance or a deduction'}
      footer={
        <Button
          label={editing ? 'Save' : 'Add it'}
          disabled={name.trim().length < 2 || (!editing && !code.trim())}
          busy={save.busy}
          onPress={save.run}
        />
      }
    >
      <Field
        label="Name"
        required
        maxLength={80}
        placeholder="Transport allowance"
        value={name}
        onChangeText={text => set({ name: text })}
      />
      <Field
        label="Code"
        required={!editing}
        maxLength={20}
        hint={editing ? 'Fixed once set — payslips already quote it.' : 'Short. TRANSPORT.'}
        editable={!editing}
        letters="capital"
        value={code}
        onChangeText={text => set({ code: text })}
      />
      <Segmented options={KINDS} value={kind} onChange={chosen => set({ kind: chosen })} />
      <Segmented options={BASES} value={basis} onChange={chosen => set({ basis: chosen })} />
      <Field
        label={isPercent ? 'Percentage' : 'Amount'}
        problem={problems.value}
        hint={isPercent ? 'Of basic salary.' : 'In birr, each month.'}
        figure="amount"
        value={value}
        onChangeText={text => set({ value: text })}
      />
      <Card padded={false}>
        <SwitchRow
          title="Counts towards income tax"
          detail="A transport allowance up to the statutory ceiling is not taxed; a housing allowance generally is."
          value={isTaxable}
          onChange={on => set({ isTaxable: on })}
        />
        <SwitchRow
          title="Pension is calculated on it"
          detail="Under Ethiopian law pension is on basic salary, so leave this off unless your scheme says otherwise."
          value={isPensionable}
          onChange={on => set({ isPensionable: on })}
        />
        <SwitchRow
          title="Everybody gets it"
          detail="On every payslip without being assigned to each person."
          value={appliesToAll}
          onChange={on => set({ appliesToAll: on })}
        />
      </Card>
    </Sheet>
  );
}
