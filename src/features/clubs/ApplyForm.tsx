/*
 * Sends a child's application to a club, along with answers to the club's questions if it has any.
 * Questions are fetched when questionCount says there are some, and answers collect in a map keyed
 * by question id. Sending checks the required answers first, then drops the blank ones. Both a
 * sent application and a cancelled one end in onDone, which hands control back to the screen.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { portal } from '@/client/endpoints/app';
import { FormError } from '@/client/formError';
import type { ClubQuestion } from '@/client/endpoints/operations';
import { notice } from '@/device/question';
import { Pending } from '@/features/portal/Pending';
import { useI18n } from '@/i18n/app';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { Fields } from '@/ui/Fields';
import { FormProblem } from '@/ui/FormProblem';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { useHeldPage } from '@/ui/useHeldPage';
import { useSave } from '@/ui/useSave';
import { dotted } from '@/ui/words';
import { useFeeText, type ChildClubs, type FamilyClub } from './portal';

type ApplyFormProps = { club: FamilyClub; studentId: string; onDone: () => void };

/** Asks a club to let a child in, with the answers to what the club wants to know. */
export function ApplyForm({ club, studentId, onDone }: ApplyFormProps) {
  const { t } = useI18n();
  const feeText = useFeeText();
  // Without questions the query stays disabled and the form can be sent straight away.
  const asks = club.questionCount > 0;
  const questions = useQuery({
    queryKey: ['clubs', club.id, 'questions'],
    queryFn: () => portal.clubQuestions<{ items: ClubQuestion[] }>(club.id),
    enabled: asks,
  });
  /** In the order in which they were first typed. */
  const [answers, setAnswers] = useState<ReadonlyMap<string, string>>(new Map());

  const apply = useSave({
    list: {
      queryKey: ['portal', 'clubs', studentId, 'applications'],
      queryFn: async () => (await portal.clubs<ChildClubs>(studentId)).applications,
    },
    // Takes the questions as an argument so that the check runs against a list that has surely
    // loaded. A missing required answer throws before anything is sent, and spaces alone count as
    // missing. With an empty list nothing is required and the result is an empty array.
    body: (asked: readonly ClubQuestion[]) => {
      const given = [...answers].map(([questionId, answer]) => ({ questionId, answer: answer.trim() }));
      const isAnswered = ({ id }: ClubQuestion) => !!answers.get(id)?.trim();
      if (asked.some(question => question.isRequired && !isAnswered(question))) {
        throw new FormError(t('clubs.answerAll'));
      }
      // Typing and then clearing an optional answer leaves an empty entry in the map, which is
      // dropped here.
      return given.filter(({ answer }) => answer);
    },
    add: sent => portal.applyToClub(club.id, studentId, sent),
    // The status counts too: an earlier application to this club that has already been decided is
    // not the one just sent.
    isIt: ({ clubId, status }) => clubId === club.id && status === 'PENDING',
    about: () => club.id,
    touches: [['portal', 'clubs', studentId]],
    // The notice is not awaited, so the form gives way at once while the message is up.
    onDone: () => {
      void notice(club.name, t('clubs.sent'));
      onDone();
    },
  });
  // An empty array means the club asks nothing; undefined means its questions have not arrived.
  // The send button tells these apart, because an empty array is truthy and goes through while
  // undefined does nothing.
  const asked = asks ? questions.data?.items : [];
  const isWritten = [...answers.values()].some(answer => answer.trim());
  const mayLeave = useHeldPage(isWritten);
  // With nothing but blanks written it leaves without asking. Otherwise mayLeave has the say, and
  // a refusal keeps the form and its answers.
  const cancel = async () => {
    if (!isWritten || (await mayLeave())) onDone();
  };

  return (
    <>
      <Section>
        <Row
          sentences
          icon="people"
          title={club.name}
          detail={dotted(club.description, club.meetingSchedule, club.meetingPlace, feeText(club))}
        />
      </Section>
      {asks && (
        <Pending query={questions}>
          {({ items }) => (
            <Fields closed={apply.busy}>
              <Section plain title={t('clubs.questions')}>
                {[...items]
                  .sort((a, b) => a.sequence - b.sequence)
                  .map(({ id, prompt, isRequired }) => (
                    <Field
                      key={id}
                      label={isRequired ? `${prompt} · ${t('clubs.required')}` : prompt}
                      placeholder={t('clubs.answer')}
                      multiline
                      maxLength={2000}
                      value={answers.get(id) ?? ''}
                      onChangeText={text => setAnswers(now => new Map(now).set(id, text))}
                    />
                  ))}
              </Section>
            </Fields>
          )}
        </Pending>
      )}
      <Section plain>
        <FormProblem error={apply.error} />
        <Button
          label={t('clubs.send')}
          busy={apply.busy}
          // Nobody knows what the club wants to know before its questions are here.
          onPress={() => asked && apply.run(asked)}
        />
        <Button variant="plain" label={t('quiz.cancel')} disabled={apply.busy} onPress={cancel} />
      </Section>
    </>
  );
}
