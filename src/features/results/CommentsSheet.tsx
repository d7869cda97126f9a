import type { Form } from '@/client/adapter';
import { gradebook } from '@/client/endpoints/gradebook';
import { ConductRating } from '@/domain';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { choicesOf } from '@/ui/lists';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';
import type { useEdits } from '@/ui/useEdits';
import { sameFieldsAs } from '@/ui/useSheet';
import type { ReportCardDetail } from './reportCardDetail';

export type Remarks = Form<'commentOnResult'>;

interface CommentsSheetProps {
  onClose: () => void;
  card: ReportCardDetail['card'];
  /** Whether the principal's remark is this person's to write. */
  principal: boolean;
  /** Only what was changed here is sent, so that nobody's words take the place of a colleague's. */
  remarks: ReturnType<typeof useEdits<Remarks>>;
  onSaved: () => void;
}

const GRADES = choicesOf(Object.values(ConductRating));

/** What the class teacher and the principal add before the card goes to the family. */
export function CommentsSheet({ onClose, card, principal, remarks, onSaved }: CommentsSheetProps) {
  const { edits, edit, settle } = remarks;
  const { classTeacherComment, principalComment, conduct } = { ...card, ...edits };
  const save = useChange((written: Remarks) => gradebook.comment(card.id, written), {
    writes: sameFieldsAs(edits),
    touches: [['gradebook', 'card']],
    done: ['Comments saved', 'They print on the card.'],
    failed: 'Not saved',
    onDone: (_, written) => {
      settle(written);
      onSaved();
      onClose();
    },
  });
  return (
    <Sheet
      onClose={onClose}
      // The page keeps what is written, and asks before it is left.
      holds={false}
      title="Comments on this card"
      subtitle="Printed at the foot of the report card. A published card cannot be changed."
      footer={<Button label="Save" busy={save.busy} onPress={() => save.run(edits)} />}
    >
      <Field
        label="Class teacher’s remark"
        value={classTeacherComment ?? ''}
        onChangeText={text => edit({ classTeacherComment: text })}
        multiline
        maxLength={2000}
      />
      {principal && (
        <Field
          label="Principal’s remark"
          value={principalComment ?? ''}
          onChangeText={text => edit({ principalComment: text })}
          multiline
          maxLength={2000}
        />
      )}
      <SelectField
        label="Conduct"
        value={conduct ?? ''}
        // The school changes a grade, but takes none back.
        options={card.conduct ? GRADES : [{ value: '', label: 'Not graded' }, ...GRADES]}
        onChange={value => edit({ conduct: (value || undefined) as Remarks['conduct'] })}
      />
    </Sheet>
  );
}
