/*
 * Shows the salary components and, for those who may edit, lets them add, change, withdraw or
 * bring back one. The list comes from the components query; a tap opens ComponentSheet over this
 * sheet, while a long press flips the component's use at once. Both kinds of change touch the
 * payroll queries.
 */
import { useQuery } from '@tanstack/react-query';
import { hr } from '@/client/endpoints/hr';
import { Button } from '@/ui/Button';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { oneOf } from '@/ui/schoolLists';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { StateView } from '@/ui/StateView';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { describe, iconOf, standingOf, type SalaryComponent } from './components';
import { ComponentSheet } from './ComponentSheet';
import { PAYROLL } from './payroll';
import { componentsQuery } from './queries';

/**
 * Without canEdit the sheet is for reading only: no add button, no press handlers on the rows and
 * no hint about them.
 */
type ComponentsSheetProps = { canEdit: boolean; onClose: () => void };

/** What goes onto payslips besides basic pay, tax and pension. */
export function ComponentsSheet({ canEdit, onClose }: ComponentsSheetProps) {
  const components = useQuery(componentsQuery);
  // The sheet's content may itself be undefined, which means a new component: the add button opens
  // it that way and ComponentSheet starts with a blank form.
  const editing = useSheet<SalaryComponent | undefined>(oneOf(components));
  const toggle = useChange(
    ({ id, isActive }: SalaryComponent) => hr.updateComponent(id, { isActive: !isActive }),
    {
      touches: [PAYROLL],
      // The second argument is the component as it was when pressed, before the switch. So
      // isActive true means that it has just been withdrawn.
      done: (_, { name, isActive }) =>
        isActive
          ? [`${name} withdrawn`, 'It comes off no future payslip. The ones already computed are untouched.']
          : [`${name} in use again`, 'It will be applied on the next run.'],
      failed: 'That did not work',
      // Goes by the id and not the whole component, whose isActive differs after each switch.
      about: ({ id }) => id,
      waits: true,
    },
  );

  return (
    <Sheet
      onClose={onClose}
      title="Allowances and deductions"
      subtitle="Taxable decides whether it goes into the income-tax base; pensionable whether pension is calculated on it."
      footer={canEdit && <Button icon="plus" label="Add one" onPress={() => editing.open(undefined)} />}
    >
      <Reading
        of={components}
        loading={<StateView loading />}
        empty={{
          icon: 'sliders',
          title: 'Nothing but basic salary',
          detail: canEdit
            ? 'A transport allowance and a housing allowance are the usual two.'
            : 'The school pays basic salary with no allowances or deductions on top.',
        }}
      >
        {({ items }) => (
          <Section
            footer={
              canEdit ? 'Tap one to change it; press and hold to withdraw it or use it again.' : undefined
            }
          >
            {items.map(component => (
              <Row
                key={component.id}
                {...iconOf(component)}
                title={`${component.name} · ${component.code}`}
                detail={describe(component)}
                sentences
                note={<Pill {...standingOf(component)} />}
                onPress={canEdit ? () => editing.open(component) : undefined}
                onLongPress={canEdit ? () => toggle.run(component) : undefined}
              />
            ))}
          </Section>
        )}
      </Reading>
      {editing.show((component, close) => (
        <ComponentSheet editing={component} onClose={close} />
      ))}
    </Sheet>
  );
}
