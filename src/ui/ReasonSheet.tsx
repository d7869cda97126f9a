import { useState, type ReactNode } from 'react';
import { errorText } from '@/client/errorText';
import { failureTitle } from '@/client/unanswered';
import { useI18n } from '@/i18n/app';
import { reasonSchema } from '@/schemas';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { InSight } from '@/ui/InSight';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { dropSecondTap } from '@/ui/tapped';
import { useToast } from '@/ui/toast';
import { useIsOpen } from '@/ui/useIsOpen';

export type ReasonSheetProps = {
  onClose: () => void;
  title: string;
  /** Whom or what the step concerns, where the title doesn't name it. */
  about?: string;
  description?: string;
  confirmLabel: string;
  destructive?: boolean;
  placeholder?: string;
  /** The step itself. Where it fails, the sheet says why and keeps the reason. */
  onConfirm: (reason: string) => unknown;
  children?: ReactNode;
};

/** Asks for the reason that the audit trail keeps with a step that counts. */
export function ReasonSheet({
  onClose,
  title,
  about,
  description,
  confirmLabel,
  destructive = false,
  placeholder,
  onConfirm,
  children,
}: ReasonSheetProps) {
  const { t } = useI18n();
  const toast = useToast();
  const [typed, setTyped] = useState('');
  const [error, setError] = useState('');
  const [busy, setBusy] = useState(false);
  const isOpen = useIsOpen();
  const reason = reasonSchema.safeParse(typed);

  const confirm = async () => {
    if (!reason.success || dropSecondTap()) return;
    setError('');
    setBusy(true);
    try {
      await onConfirm(reason.data);
      if (isOpen.current) onClose();
    } catch (failure) {
      const words = errorText(failure, t);
      // Nobody sees a sheet that was closed meanwhile, and the step was not taken.
      if (isOpen.current) setError(words);
      else toast.error(failureTitle(failure, title, t), words);
    }
    setBusy(false);
  };

  return (
    <Sheet
      onClose={onClose}
      title={title}
      subtitle={[about, description].filter(Boolean).join('\n') || undefined}
      footer={
        <Button
          label={confirmLabel}
          variant={destructive ? 'destructive' : 'filled'}
          disabled={!reason.success}
          busy={busy}
          onPress={confirm}
        />
      }
    >
      {!!error && (
        <InSight when={error}>
          <Text variant="subhead" tone="critical" role="alert">
            {error}
          </Text>
        </InSight>
      )}
      {children}
      <Field
        label={t('common.reason')}
        required
        hint={t('common.reasonHint')}
        placeholder={placeholder}
        multiline
        // What stands above it comes first.
        autoFocus={!children}
        value={typed}
        onChangeText={setTyped}
        problem={typed && !reason.success ? reason.error.issues[0]?.message : undefined}
      />
    </Sheet>
  );
}
