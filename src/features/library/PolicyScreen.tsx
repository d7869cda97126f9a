import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import type { Form } from '@/client/adapter';
import { library } from '@/client/endpoints/library';
import { fieldProblems } from '@/client/fieldProblems';
import { useCan } from '@/shell/access';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { Fields } from '@/ui/Fields';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { useReadAtOpening } from '@/ui/useReadAtOpening';

const RULES = [
  { name: 'studentLoanDays', label: 'Days a student may keep a book' },
  { name: 'studentLoanLimit', label: 'Books a student may have at once' },
  { name: 'staffLoanDays', label: 'Days a member of staff may keep a book' },
  { name: 'staffLoanLimit', label: 'Books a member of staff may have at once' },
  { name: 'maxRenewals', label: 'Renewals allowed', hint: 'How many times a loan may be extended.' },
  {
    name: 'reservationHoldDays',
    label: 'Days a reservation is held',
    hint: 'Before it goes to the next in the queue.',
  },
] as const;

type Policy = Partial<Record<(typeof RULES)[number]['name'], number>>;

/** How long and how many books people may borrow. */
export function PolicyScreen() {
  const policy = useQuery(
    useReadAtOpening({ queryKey: ['library', 'policy'], queryFn: () => library.policy<Policy>() }),
  );
  return (
    <Screen title="Lending rules" gap="lg">
      <Reading of={policy} loading={<StateView loading />}>
        {rules => <Rules saved={rules} />}
      </Reading>
    </Screen>
  );
}

function Rules({ saved }: { saved: Policy }) {
  const mayChange = useCan()('library:manage', 'FULL');
  const [typed, setTyped] = useState(() =>
    Object.fromEntries(RULES.map(({ name }) => [name, String(saved[name] ?? '')])),
  );
  const save = useChange((rules: Form<'libraryPolicy'>) => library.updatePolicy(rules), {
    touches: [['library', 'policy']],
    done: ['Saved', 'It applies to loans issued from now on.'],
    failed: 'Not saved',
  });
  const problems = fieldProblems(save.failure);
  return (
    <>
      <Text variant="footnote" tone="secondary">
        How long a book may be kept and how many at once. Staff are usually given longer and more, because a
        teacher borrows a set of texts for a term.
      </Text>
      {!mayChange && (
        <Banner title="These are the rules the library runs on" detail="Changing them is the librarian’s." />
      )}
      <Fields closed={save.busy}>
        <Card gap="lg">
          {RULES.map(({ name, ...field }) => (
            <Field
              key={name}
              {...field}
              required={mayChange}
              problem={problems[name]}
              keyboardType="number-pad"
              editable={mayChange}
              value={typed[name]}
              onChangeText={text => setTyped(now => ({ ...now, [name]: text }))}
            />
          ))}
        </Card>
      </Fields>
      {mayChange && (
        <Button
          label="Save the rules"
          disabled={!Object.values(typed).every(text => /^\d+$/.test(text))}
          busy={save.busy}
          onPress={() =>
            save.run(Object.fromEntries(Object.entries(typed).map(([name, text]) => [name, Number(text)])))
          }
        />
      )}
      <Banner
        title="A late book costs nothing"
        detail="The library chases it — the borrower is told when it is due, told again when it is overdue, and the librarian can write to them. Money only enters when a book is genuinely lost."
      />
    </>
  );
}
