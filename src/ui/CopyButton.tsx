import { errorText } from '@/client/errorText';
import { copyText } from '@/device/clipboard';
import { useI18n } from '@/i18n/app';
import { Button, type ButtonVariant } from '@/ui/Button';
import { useToast } from '@/ui/toast';

/** Copies a text and says so. */
export function useCopy() {
  const { t } = useI18n();
  const toast = useToast();
  return (text: string) =>
    copyText(text).then(
      () => toast.info(t('common.copied')),
      error => toast.error(errorText(error, t)),
    );
}

export type CopyButtonProps = { text: string; variant: ButtonVariant; label?: string };

export function CopyButton({ text, variant, label }: CopyButtonProps) {
  const { t } = useI18n();
  const copy = useCopy();
  return (
    <Button variant={variant} icon="copy" label={label ?? t('common.copy')} onPress={() => copy(text)} />
  );
}
