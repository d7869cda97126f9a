/*
 * Lists those waiting to join a club with their answers, and lets someone with the right to update
 * clubs accept or refuse them. One query feeds the list, and one change sends both kinds of
 * decision, each told apart by a key made of the decision and the application's id. Refusing takes
 * two steps: the first opens a form in that applicant's card, the second sends the reason. A
 * single piece of state holds whose form is open and what is written, so at most one form is open
 * at a time.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { View } from 'react-native';
import { operations } from '@/client/endpoints/operations';
import { useCan } from '@/shell/access';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Card } from '@/ui/Card';
import { formatDate } from '@/ui/dates';
import { Field } from '@/ui/Field';
import { Fields } from '@/ui/Fields';
import { Reading } from '@/ui/Reading';
import { goneFrom } from '@/ui/schoolLists';
import { Section } from '@/ui/Section';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { dotted, inOnePiece } from '@/ui/words';
import { touchedBy } from './club';

/** A pupil asks to join. */
interface ClubApplication {
  id: string;
  /**
   * A missing grade is replaced by words and a missing section is dropped before the two are
   * joined: "7" and "B" give "7 B", "7" and null give "7", and null for both gives "No open
   * enrolment".
   */
  student: { name: string; studentNumber: string; gradeLevel: string | null; section: string | null };
  createdAt: string;
  /**
   * An answer without a questionId takes its position in the list as its React key, and an empty
   * answer is shown as a dash, so the prompt never stands alone.
   */
  answers: { questionId: string | null; prompt: string; answer: string }[];
}

interface Decision {
  id: string;
  decision: 'ACCEPTED' | 'DECLINED';
  /**
   * Left out when accepting. For a refusal it is the trimmed reason, and the button stays disabled
   * below three characters after trimming: " no " counts as 2 and can't be sent.
   */
  note?: string;
}

interface Refusal {
  /**
   * The id of an application, not of a student. Null means that every card shows its pair of
   * buttons instead of the form.
   */
  refusedId: string | null;
  reason: string;
}

/** Who is waiting to join a club, with what they answered to its questions. */
export function ClubApplications({ clubId }: { clubId: string }) {
  // Governs the buttons and the refusal form alone. Without this right the applicants and their
  // answers are still listed, for reading.
  const mayDecide = useCan()('club:update');
  // Kept as one object because the query, the refetch after a decision and the lookup through
  // goneFrom have to agree on the same key; a key changed in one place alone would leave the list
  // stale.
  const waiting = {
    queryKey: ['operations', 'club-applications', clubId],
    queryFn: () => operations.clubApplications<{ items: ClubApplication[] }>(clubId),
  };
  const applications = useQuery(waiting);
  /** Who is being refused, if anybody; the reason outlasts the form. */
  const [{ refusedId, reason }, setRefusal] = useState<Refusal>({ refusedId: null, reason: '' });
  // Changes whose form is open and keeps the text, so pressing Back and then Refuse again brings
  // back what was written. The updater form reads the latest state, which matters if typing and
  // pressing fall close together.
  const refuse = (id: string | null) => setRefusal(now => ({ ...now, refusedId: id }));
  // Both buttons run this one change, so decide.busy covers every applicant, while isBusyWith
  // picks out one decision about one of them. Once a decision is through, the draft is cleared if
  // it belonged to that applicant or no form was open. With a form open for a, accepting b leaves
  // a's text alone; declining a empties it.
  const decide = useChange(
    ({ id, decision, note }: Decision) => operations.decideClubApplication<unknown>(id, decision, note),
    {
      touches: [waiting.queryKey, ...touchedBy(clubId)],
      // Who is decided about waits no more, which doesn't tell how: the school itself has to refuse another decision.
      about: ({ id, decision }) => `${decision} ${id}`,
      lookUp: goneFrom(waiting),
      done: (_, { decision }) => [
        decision === 'ACCEPTED' ? 'Let in' : 'Refused',
        'They have been told, along with anything you wrote.',
      ],
      failed: 'Nothing changed',
      waits: true,
      // What is being written to another applicant stays.
      onDone: (_, { id }) =>
        setRefusal(now => (now.refusedId && now.refusedId !== id ? now : { refusedId: null, reason: '' })),
    },
  );
  // The strings must match what about builds above, decision first and then the id, or the Refuse
  // button would stay enabled while that applicant is being decided about.
  const isUnderWay = (id: string) =>
    decide.isBusyWith(`ACCEPTED ${id}`) || decide.isBusyWith(`DECLINED ${id}`);

  return (
    <Reading of={applications} loading={2} inForm tellsFailure>
      {({ items }) =>
        items.length === 0 ? (
          <Text variant="footnote" tone="secondary">
            Nobody is waiting to join. Pupils who ask appear here with their answers.
          </Text>
        ) : (
          <Section plain title={`Waiting to join · ${items.length}`}>
            {items.map(({ id, student, createdAt, answers }) => (
              <Card key={id}>
                <Text variant="headline">{student.name}</Text>
                <Text variant="footnote" tone="secondary">
                  {dotted(
                    student.studentNumber,
                    [student.gradeLevel ?? 'No open enrolment', student.section].filter(Boolean).join(' '),
                    `asked ${inOnePiece(formatDate(createdAt))}`,
                  )}
                </Text>
                {answers.map(({ questionId, prompt, answer }, index) => (
                  <View key={questionId ?? index}>
                    <Text variant="footnote" tone="secondary">
                      {prompt}
                    </Text>
                    <Text variant="callout">{answer || '—'}</Text>
                  </View>
                ))}
                {mayDecide && id !== refusedId && (
                  <ButtonPair>
                    <Button
                      compact
                      variant="outline"
                      label="Refuse"
                      disabled={isUnderWay(id)}
                      onPress={() => refuse(id)}
                    />
                    <Button
                      compact
                      label="Let them in"
                      busy={decide.isBusyWith(`ACCEPTED ${id}`)}
                      // The next applicant moves up under the finger, and a decision is final.
                      disabled={decide.busy}
                      onPress={() => decide.run({ id, decision: 'ACCEPTED' })}
                    />
                  </ButtonPair>
                )}
                {mayDecide && id === refusedId && (
                  <>
                    <Fields closed={decide.isBusyWith(`DECLINED ${id}`)}>
                      <Field
                        label="Why"
                        atLeast={3}
                        required
                        hint="The pupil is shown what you write."
                        placeholder="We are full this term — do ask again in February."
                        multiline
                        maxLength={1000}
                        value={reason}
                        onChangeText={text => setRefusal({ refusedId, reason: text })}
                      />
                    </Fields>
                    <ButtonPair>
                      <Button compact variant="outline" label="Back" onPress={() => refuse(null)} />
                      <Button
                        compact
                        variant="destructive"
                        label="Refuse it"
                        disabled={reason.trim().length < 3}
                        busy={decide.isBusyWith(`DECLINED ${id}`)}
                        onPress={() => decide.run({ id, decision: 'DECLINED', note: reason.trim() })}
                      />
                    </ButtonPair>
                  </>
                )}
              </Card>
            ))}
          </Section>
        )
      }
    </Reading>
  );
}
