/*
 * Asks for the people to invite and sends those whose names and email are filled in. The rows live
 * in the form of the page, not here, and each edit hands back a new list. Problems that the server
 * reports by row number are matched to the cards through the row objects themselves, so those
 * objects must reach `run` in the order in which they were sent.
 */
import { roleLabel } from '@/features/people/roles';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { FieldPair } from '@/ui/FieldPair';
import { changedAt } from '@/ui/lists';
import { SelectField } from '@/ui/SelectField';
import { Text } from '@/ui/Text';
import { someone, useStep, type Invited, type StepProps } from './onboarding';
import { StepCard } from './StepCard';

/**
 * Built once as the module loads and shared by the cards.
 */
const ROLES = ['SCHOOL_ADMIN', 'PRINCIPAL', 'REGISTRAR', 'FINANCE_OFFICER', 'HR_MANAGER', 'TEACHER'].map(
  value => ({ value, label: roleLabel(value) }),
);

export function UsersStep(props: StepProps) {
  const { form, edit, isDone } = props;
  const { people } = form;
  const change = (place: number, changed: Partial<Invited>) =>
    edit({ people: changedAt(people, place, changed) });
  // Spaces alone count as empty. The filter keeps the row objects themselves rather than copies,
  // which both `includes` below and the search for problems depend on.
  const complete = people.filter(
    ({ firstName, lastName, email }) => firstName.trim() && lastName.trim() && email.trim(),
  );
  // Finds rows that were begun but not finished. A first name alone is not complete and joins to a
  // text that is not empty, so the notice shows; an untouched row joins to '' and raises none.
  const isLeftOut = people.some(
    person => !complete.includes(person) && (person.firstName + person.lastName + person.email).trim(),
  );
  // Settles the whole list, unfinished rows included, once the step is saved.
  const save = useStep(props, { people });
  const invite = () => {
    // Trimmed copies for the server. The typed rows stay as they are.
    const users = complete.map(({ firstName, lastName, email, role }) => ({
      firstName: firstName.trim(),
      lastName: lastName.trim(),
      email: email.trim(),
      role,
    }));
    // The untrimmed rows go along in the same order as `users`. With an empty first card and a
    // full second one, the second is sent as row 0, and a problem with `users.0` finds its way
    // back to the second card. With nobody complete, the step is still submitted, with an empty
    // list.
    save.run({ step: 4, users }, complete);
  };

  return (
    <StepCard
      title="Invite your team"
      detail="They receive an invitation and choose their own password. You can only invite people to roles below your own."
      isDone={isDone}
      cta={complete.length ? 'Send the invitations' : 'Skip for now'}
      busy={save.busy}
      onSubmit={invite}
    >
      {people.map((person, index) => {
        const { firstName, lastName, email, role } = person;
        // A row that was not sent is looked up as `users.-1`, a place that no sent row has.
        const problems = save.problemsOf('users', person);
        // The index will do as a key because rows are added at the end and never removed or
        // reordered here. It also keeps a card mounted while typing replaces its row.
        return (
          <Card key={index}>
            <FieldPair>
              <Field
                label="First name"
                problem={problems.firstName}
                value={firstName}
                onChangeText={text => change(index, { firstName: text })}
              />
              <Field
                label="Last name"
                problem={problems.lastName}
                value={lastName}
                onChangeText={text => change(index, { lastName: text })}
              />
            </FieldPair>
            <Field
              label="Email"
              keyboardType="email-address"
              verbatim
              problem={problems.email}
              value={email}
              onChangeText={text => change(index, { email: text })}
            />
            <SelectField
              label="Role"
              options={ROLES}
              value={role}
              onChange={value => change(index, { role: value })}
            />
          </Card>
        );
      })}
      <Button
        variant="tinted"
        icon="plus"
        label="Add another person"
        onPress={() => edit({ people: [...people, someone('TEACHER')] })}
      />
      {isLeftOut && (
        <Text variant="footnote" tone="secondary">
          Whoever has no full name or email here is not invited.
        </Text>
      )}
    </StepCard>
  );
}
