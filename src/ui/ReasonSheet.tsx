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
import { useToast } from '@/ui/toast';
import { useOpening } from '@/ui/useOpening';
import { useOpenState } from '@/ui/useSheet';

export type ReasonSheetProps = {
  /** Without it the sheet is open for as long as its `useSheet` says. */
  open?: boolean;
  onClose: () => void;
  title: string;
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
  open,
  onClose,
  title,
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
  const { isOpen } = useOpenState(open);
  const opening = useOpening(isOpen, () => {
    setTyped('');
    setError('');
    setBusy(false);
  });
  const reason = reasonSchema.safeParse(typed);

  const confirm = async () => {
    if (!reason.success) return;
    const begunIn = opening.current;
    setError('');
    setBusy(true);
    try {
      await onConfirm(reason.data);
      if (opening.current === begunIn) onClose();
    } catch (failure) {
      const words = errorText(failure, t);
      // Nobody sees a sheet that was closed meanwhile, and the step was not taken.
      if (opening.current === begunIn) setError(words);
      else toast.error(failureTitle(failure, title, t), words);
    }
    if (opening.current === begunIn) setBusy(false);
  };

  return (
    <Sheet
      open={open}
      onClose={onClose}
      title={title}
      subtitle={description}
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
        autoFocus
        value={typed}
        onChangeText={setTyped}
        problem={typed && !reason.success ? reason.error.issues[0]?.message : undefined}
      />
    </Sheet>
  );
}
