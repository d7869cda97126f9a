import { useMutation, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { gradebook } from '@/client/endpoints/gradebook';
import { errorText } from '@/client/errorText';
import { ConductRating } from '@/domain';
import { useI18n } from '@/i18n/app';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useToast } from '@/ui/toast';
import { conductLabel, type ReportCardDetail } from './reportCardDetail';

interface CommentsSheetProps {
  card: ReportCardDetail['card'];
  /** Whether the principal's remark is this person's to write. */
  principal: boolean;
  onClose: () => void;
  open: boolean;
}

const CONDUCT = [
  { value: '', label: 'Not graded' },
  ...Object.values(ConductRating).map(value => ({ value: value as string, label: conductLabel(value) })),
];

/** What the class teacher and the principal add before the card goes to the family. */
export function CommentsSheet({ card, principal, open, onClose }: CommentsSheetProps) {
  const { t } = useI18n();
  const toast = useToast();
  const cache = useQueryClient();
  const [teacherRemark, setTeacherRemark] = useState(card.classTeacherComment ?? '');
  const [principalRemark, setPrincipalRemark] = useState(card.principalComment ?? '');
  const [conduct, setConduct] = useState<string>(card.conduct ?? '');
  const save = useMutation({
    mutationFn: () =>
      gradebook.comment(card.id, {
        classTeacherComment: teacherRemark,
        ...(principal && { principalComment: principalRemark }),
        ...(conduct && { conduct: conduct as ConductRating }),
      }),
    onSuccess: () => {
      toast.success('Comments saved', 'They print on the card.');
      void cache.invalidateQueries({ queryKey: ['gradebook', 'card'] });
      onClose();
    },
    onError: error => toast.error('Not saved', errorText(error, t)),
  });
  return (
    <Sheet
      open={open}
      onClose={onClose}
      title="Comments on this card"
      subtitle="Printed at the foot of the report card. A published card cannot be changed."
      footer={<Button label="Save" busy={save.isPending} onPress={() => save.mutate()} />}
    >
      <Field
        label="Class teacher’s remark"
        value={teacherRemark}
        onChangeText={setTeacherRemark}
        multiline
        maxLength={2000}
      />
      {principal && (
        <Field
          label="Principal’s remark"
          value={principalRemark}
          onChangeText={setPrincipalRemark}
          multiline
          maxLength={2000}
        />
      )}
      <SelectField label="Conduct" value={conduct} options={CONDUCT} onChange={setConduct} />
    </Sheet>
  );
}
