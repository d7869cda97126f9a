/*
 * Changes the password of the signed-in account. The current password lives here and the new one
 * in useNewPassword; useChange runs the request and supplies its busy state and its error. The
 * request passes through next.sent, which notices a lost answer and then hands the failure on, so
 * the form still shows it.
 */
import { useState } from 'react';
import { auth } from '@/client/endpoints/auth';
import { useI18n } from '@/i18n/app';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { Fields } from '@/ui/Fields';
import { FormProblem } from '@/ui/FormProblem';
import { Section } from '@/ui/Section';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { NewPassword, useNewPassword } from './NewPassword';

export function ChangePassword() {
  const { t } = useI18n();
  const [current, setCurrent] = useState('');
  const next = useNewPassword();
  const change = useChange(
    () =>
      next.sent(
        auth.changePassword({
          currentPassword: current,
          newPassword: next.password,
          confirmPassword: next.confirmation,
        }),
      ),
    {
      done: [t('security.changed'), t('security.changedDetail')],
      // Clears all three fields, and with next.clear also the notice that an earlier attempt may
      // have gone through. A failed attempt does not pass here, so what was typed stays for
      // another try.
      onDone: () => {
        setCurrent('');
        next.clear();
      },
    },
  );
  return (
    <Section plain title={t('security.password')} footer={t('security.passwordHint')}>
      <Card>
        <Fields closed={change.busy} style={{ gap: space.lg }}>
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
            busy={change.busy}
            disabled={!current || !next.isReady}
            onPress={change.run}
          />
        </Fields>
      </Card>
    </Section>
  );
}
