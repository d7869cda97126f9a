/*
 * Lets somebody list the campuses of a school, a card for each, and sends the complete ones as
 * step 3. The cards are drawn from `campuses` in the caller's form, while `complete` is the subset
 * that is submitted. Both hold the same objects, and `submit` relies on that to tell which one is
 * the head office.
 */
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { changedAt } from '@/ui/lists';
import { Text } from '@/ui/Text';
import { useStep, type StepProps } from './onboarding';
import { StepCard } from './StepCard';

/**
 * The blank that the add button appends. Its keys are also the ones that `change` accepts.
 */
const EMPTY = { name: '', code: '', city: '' };

export function BranchesStep(props: StepProps) {
  const { form, edit, isDone } = props;
  const { campuses } = form;
  const change = (place: number, changed: Partial<typeof EMPTY>) =>
    edit({ campuses: changedAt(campuses, place, changed) });
  // Spaces alone do not count as a name or a code. `filter` keeps the objects themselves, so they
  // can still be compared with those in `campuses`.
  const complete = campuses.filter(({ name, code }) => name.trim() && code.trim());
  const save = useStep(props, { campuses });
  const submit = () => {
    const branches = complete.map(campus => {
      // Compared by identity, because positions shift once incomplete cards are dropped: of three
      // cards with a blank second, the first is the headquarters and the third goes out as a
      // satellite campus.
      const isHeadquarters = campus === campuses[0];
      return {
        name: campus.name.trim(),
        code: campus.code.trim().toUpperCase(),
        city: campus.city.trim() || undefined,
        isHeadquarters,
        branchType: isHeadquarters ? ('HEADQUARTERS' as const) : ('SATELLITE_CAMPUS' as const),
      };
    });
    // `complete` stands in the same order as `branches`, entry for entry, which the full list
    // would not.
    save.run({ step: 3, branches }, complete);
  };

  return (
    <StepCard
      title="Your campuses"
      detail="Every place you teach. A class, an enrolment, a fee structure and a timetable each name one, so a school needs at least one."
      isDone={isDone}
      busy={save.busy}
      disabled={!complete.length}
      onSubmit={submit}
    >
      {campuses.map((campus, index) => {
        const { name, code, city } = campus;
        const problems = save.problemsOf('branches', campus);
        // The index can be the key since cards are only ever added at the end here, and a name or
        // code may be blank or repeated.
        return (
          <Card key={index}>
            <Text variant="footnote" tone="secondary">
              {index ? `Campus ${index + 1}` : 'Head office'}
            </Text>
            <Field
              required
              label="Name"
              placeholder="Main Campus"
              problem={problems.name}
              value={name}
              onChangeText={text => change(index, { name: text })}
            />
            <Field
              required
              label="Code"
              hint="Short, typed on forms."
              maxLength={20}
              letters="capital"
              problem={problems.code}
              value={code}
              onChangeText={text => change(index, { code: text })}
            />
            <Field
              label="City"
              hint="Optional."
              value={city}
              onChangeText={text => change(index, { city: text })}
            />
          </Card>
        );
      })}
      <Button
        variant="tinted"
        icon="plus"
        label="Add another campus"
        onPress={() => edit({ campuses: [...campuses, EMPTY] })}
      />
      {complete.length > 0 && complete.length < campuses.length && (
        <Text variant="footnote" tone="secondary">
          A campus without a name or a code is left out.
        </Text>
      )}
    </StepCard>
  );
}
