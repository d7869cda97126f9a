/*
 * Turns a typed reason into an appeal against one subject result. The text lives in local state
 * until the button hands it, with the id of the subject result, to the change built by useChange.
 * While that change is busy the field is closed and the button shows it. What happens after
 * sending or cancelling is left to the parent through onDone and onCancel.
 */
import { useState } from 'react';
import { portal } from '@/client/endpoints/app';
import { gradebook } from '@/client/endpoints/gradebook';
import { useI18n } from '@/i18n/app';
import { useWebT } from '@/i18n/web';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { Fields } from '@/ui/Fields';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import type { ChildResults, SubjectResult } from './results';

interface AskAboutItProps {
  studentId: string;
  subject: SubjectResult;
  onDone: () => void;
  onCancel: () => void;
}

/** A pupil's question to the teacher about a mark. */
export function AskAboutIt({ studentId, subject, onDone, onCancel }: AskAboutItProps) {
  const { t } = useI18n();
  const results = useWebT('portal.results');
  const [text, setText] = useState('');
  // Both the length check and the request use the trimmed text: nine letters and a space are 10
  // characters typed but a reason of 9, so the button stays disabled.
  const reason = text.trim();
  const ask = useChange(gradebook.raiseAppeal<unknown>, {
    touches: [['portal', 'results']],
    done: [t('subjectMarks.sent'), t('subjectMarks.sentDetail')],
    failed: t('saving.notSent'),
    // Reads the results afresh and searches the subjects of every item for this id. An
    // openAppealId found there shows that the question has arrived; a missing subject or one
    // without an open appeal gives no id.
    lookUp: async () => {
      const { items } = await portal.results<ChildResults>(studentId);
      const now = items.flatMap(({ subjects }) => subjects).find(({ id }) => id === subject.id);
      return now?.openAppealId;
    },
    onDone,
  });
  return (
    <>
      <Text tone="secondary">{t('subjectMarks.askIntro')}</Text>
      <Fields closed={ask.busy}>
        <Field
          multiline
          maxLength={1000}
          label={t('subjectMarks.whatLooksWrong')}
          required
          placeholder={t('subjectMarks.example')}
          hint={t('subjectMarks.atLeastTen')}
          value={text}
          onChangeText={setText}
        />
      </Fields>
      <Button
        icon="send"
        label={results('sendIt')}
        busy={ask.busy}
        disabled={reason.length < 10}
        onPress={() => ask.run({ subjectResultId: subject.id, reason })}
      />
      <Button variant="plain" label={t('common.cancel')} onPress={onCancel} />
    </>
  );
}
