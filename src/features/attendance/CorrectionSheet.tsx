import { useMutation, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { View } from 'react-native';
import { attendance } from '@/client/endpoints/attendance';
import { errorText } from '@/client/errorText';
import type { AttendanceStatus } from '@/domain/attendance';
import { REGISTER_MARKS, statusOf } from '@/features/attendance/marks';
import type { RosterEntry } from '@/features/attendance/register';
import { useI18n } from '@/i18n/app';
import { Button } from '@/ui/Button';
import { Chip } from '@/ui/Chip';
import { Field } from '@/ui/Field';
import { humanise } from '@/ui/format';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { useToast } from '@/ui/toast';
import { space } from '@/ui/tokens';

type CorrectionSheetProps = { pupil: RosterEntry; open: boolean; onClose: () => void };

/** Asks for another mark in a register that was submitted. */
export function CorrectionSheet({ pupil, open, onClose }: CorrectionSheetProps) {
  const { t } = useI18n();
  const toast = useToast();
  const cache = useQueryClient();
  const [target, setTarget] = useState<AttendanceStatus>();
  const [reason, setReason] = useState('');

  const request = useMutation({
    mutationFn: (body: { recordId: string; toStatus: AttendanceStatus; reason: string }) =>
      attendance.requestCorrection(body),
    onSuccess: () => {
      toast.success(
        'Correction asked for',
        'The mark changes once somebody approves it. You will see it under Corrections.',
      );
      cache.invalidateQueries({ queryKey: ['attendance', 'corrections'] });
    },
    onError: error => toast.error('Not sent', errorText(error, t)),
  });

  const recorded = statusOf(pupil.status);
  const recordedAs = recorded ? t(recorded.label) : pupil.status && humanise(pupil.status);
  const why = reason.trim();
  return (
    <Sheet
      open={open}
      onClose={onClose}
      title={`Correct ${pupil.name}`}
      subtitle={recordedAs ? `Recorded as ${recordedAs.toLowerCase()}` : undefined}
      footer={
        <Button
          label="Ask for the correction"
          icon="send"
          busy={request.isPending}
          disabled={!target || why.length < 5}
          onPress={() =>
            target &&
            request.mutate(
              { recordId: pupil.recordId!, toStatus: target, reason: why },
              { onSuccess: onClose },
            )
          }
        />
      }
    >
      <Text variant="headline">What should it be?</Text>
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: space.sm }}>
        {REGISTER_MARKS.filter(({ value }) => value !== pupil.status).map(({ value, label }) => (
          <Chip key={value} label={t(label)} selected={value === target} onPress={() => setTarget(value)} />
        ))}
      </View>
      <Field
        label="Why"
        multiline
        maxLength={500}
        placeholder="For example: arrived after the register, has a note from home"
        hint="At least five letters. The person who approves it reads this."
        value={reason}
        onChangeText={setReason}
      />
    </Sheet>
  );
}
