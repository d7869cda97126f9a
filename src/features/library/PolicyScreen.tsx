/*
 * Shows the lending rules as text fields and saves them together as numbers. The stored policy is
 * turned into text when it is read, edits are laid over it, and the whole set is turned back into
 * counts when it is sent. useWholeRecord supplies the reading, the edits and the save; Rules draws
 * them and leaves the fields closed to those without the full right to manage the library.
 */
import { library } from '@/client/endpoints/library';
import { fieldProblems } from '@/client/fieldProblems';
import { useCan } from '@/shell/access';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { readCount } from '@/ui/figure';
import { Fields } from '@/ui/Fields';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { useWholeRecord } from '@/ui/useWholeRecord';

/**
 * The names are the keys of the policy that is read, of the body that is sent and of the problems
 * shown at the fields, so they must be the ones the endpoint uses.
 */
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

type Rule = (typeof RULES)[number]['name'];
/** The figures as they stand in their fields. */
type Figures = Record<Rule, string>;

/**
 * Builds a record with an entry for each of the six rules. Object.fromEntries loses the exact keys
 * in its type, hence the cast; it holds because Rule is derived from the same RULES.
 */
const each = <Value,>(read: (name: Rule) => Value) =>
  Object.fromEntries(RULES.map(({ name }) => [name, read(name)])) as Record<Rule, Value>;

/** How long and how many books people may borrow. */
export function PolicyScreen() {
  const { reading, edits, edit, save } = useWholeRecord<Figures>({
    queryKey: ['library', 'policy'],
    queryFn: async () => {
      const policy = await library.policy<Partial<Record<Rule, number>>>();
      // A rule of 14 becomes '14' and 0 stays '0'; a missing one becomes an empty field, which
      // keeps the save button off until it is filled.
      return each(name => String(policy[name] ?? ''));
    },
    send: figures => library.updatePolicy(each(name => readCount(figures[name]))),
    touches: [['library', 'policy']],
    done: ['Saved', 'It applies to loans issued from now on.'],
    failed: 'Not saved',
  });
  // Edits are spread last, so that what was typed wins over the stored figure and untouched rules
  // keep theirs.
  return (
    <Screen title="Lending rules" gap="lg">
      <Reading of={reading} loading={<StateView loading />}>
        {stored => <Rules figures={{ ...stored, ...edits }} edit={edit} save={save} />}
      </Reading>
    </Screen>
  );
}

type RulesProps = Pick<ReturnType<typeof useWholeRecord<Figures>>, 'edit' | 'save'> & { figures: Figures };

function Rules({ figures, edit, save }: RulesProps) {
  const mayChange = useCan()('library:manage', 'FULL');
  const problems = fieldProblems(save.failure);
  // Saving needs a figure in each field: blank text fails on trim, a negative count or NaN fails
  // the comparison, and 0 passes.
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
              figure="count"
              editable={mayChange}
              value={figures[name]}
              onChangeText={text => edit({ [name]: text })}
            />
          ))}
        </Card>
      </Fields>
      {mayChange && (
        <Button
          label="Save the rules"
          disabled={!Object.values(figures).every(text => text.trim() && readCount(text) >= 0)}
          busy={save.busy}
          onPress={save.run}
        />
      )}
      <Banner
        title="A late book costs nothing"
        detail="The library chases it — the borrower is told when it is due, told again when it is overdue, and the librarian can write to them. Money only enters when a book is genuinely lost."
      />
    </>
  );
}
