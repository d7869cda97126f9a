import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import type { Form } from '@/client/adapter';
import { gradebook } from '@/client/endpoints/gradebook';
import { ConductRating } from '@/domain';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { choicesOf } from '@/ui/lists';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';
import type { ReportCardDetail } from './reportCardDetail';

interface Remarks {
  classTeacherComment: string;
  principalComment: string;
  conduct: string;
}

interface CommentsSheetProps {
  open: boolean;
  onClose: () => void;
  cardId: string;
  /** Whether the principal's remark is this person's to write. */
  principal: boolean;
  /** What the card says now; empty texts where it says nothing. */
  current: Remarks;
}

const CONDUCT = [{ value: '', label: 'Not graded' }, ...choicesOf(Object.values(ConductRating))];

/** What the class teacher and the principal add before the card goes to the family. */
export function CommentsSheet({ open, onClose, cardId, principal, current }: CommentsSheetProps) {
  const cache = useQueryClient();
  // Only what was changed here, and until it is saved: a tap beside the sheet loses nothing.
  const [edits, setEdits] = useState<Partial<Remarks>>({});
  const edit = (change: Partial<Remarks>) => setEdits(before => ({ ...before, ...change }));
  const { classTeacherComment, principalComment, conduct } = { ...current, ...edits };

  const save = useChange((remarks: Form<'commentOnResult'>) => gradebook.comment(cardId, remarks), {
    touches: [['gradebook', 'card']],
    done: ['Comments saved', 'They print on the card.'],
    failed: 'Not saved',
    onDone: (_, remarks) => {
      // At once, so that the next saving cannot bring back the old ones, even if the card cannot be read again.
      cache.setQueriesData<ReportCardDetail>({ queryKey: ['gradebook', 'card'] }, detail =>
        detail?.card.id === cardId ? { ...detail, card: { ...detail.card, ...remarks } } : detail,
      );
      setEdits({});
      onClose();
    },
  });
  return (
    <Sheet
      open={open}
      onClose={onClose}
      title="Comments on this card"
      subtitle="Printed at the foot of the report card. A published card cannot be changed."
      footer={
        <Button
          label="Save"
          busy={save.busy}
          onPress={() =>
            save.run({
              classTeacherComment,
              ...(principal && { principalComment }),
              ...(conduct && { conduct: conduct as ConductRating }),
            })
          }
        />
      }
    >
      <Field
        label="Class teacher’s remark"
        value={classTeacherComment}
        onChangeText={text => edit({ classTeacherComment: text })}
        editable={!save.busy}
        multiline
        maxLength={2000}
      />
      {principal && (
        <Field
          label="Principal’s remark"
          value={principalComment}
          onChangeText={text => edit({ principalComment: text })}
          editable={!save.busy}
          multiline
          maxLength={2000}
        />
      )}
      <SelectField
        label="Conduct"
        value={conduct}
        options={CONDUCT}
        onChange={value => edit({ conduct: value })}
        disabled={save.busy}
      />
    </Sheet>
  );
}
