import { useMutation } from '@tanstack/react-query';
import { useState } from 'react';
import { auth } from '@/client/endpoints/auth';
import { useI18n } from '@/i18n/app';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { FormProblem } from '@/ui/FormProblem';
import { Section } from '@/ui/Section';
import { space } from '@/ui/tokens';
import { useToast } from '@/ui/toast';
import { NewPassword, useNewPassword } from './NewPassword';

export function ChangePassword() {
  const { t } = useI18n();
  const toast = useToast();
  const [current, setCurrent] = useState('');
  const next = useNewPassword();
  const change = useMutation({
    mutationFn: () =>
      auth.changePassword({
        currentPassword: current,
        newPassword: next.password,
        confirmPassword: next.confirmation,
      }),
    onSuccess: () => {
      setCurrent('');
      next.clear();
      toast.success(t('security.changed'), t('security.changedDetail'));
    },
  });
  return (
    <Section plain title={t('security.password')} footer={t('security.passwordHint')}>
      <Card style={{ gap: space.lg }}>
        <FormProblem error={change.error} />
        <Field
          label={t('security.current')}
          value={current}
          onChangeText={setCurrent}
          secureTextEntry
          autoComplete="current-password"
        />
        <NewPassword
          of={next}
          label={t('security.new')}
          confirmLabel={t('security.confirm')}
          mismatch={t('security.mismatch')}
        />
        <Button
          label={t('security.change')}
          busy={change.isPending}
          disabled={!current || !next.isReady}
          onPress={() => change.mutate()}
        />
      </Card>
    </Section>
  );
}
