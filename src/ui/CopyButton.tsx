import { errorText } from '@/client/errorText';
import { copyText } from '@/device/clipboard';
import { useI18n } from '@/i18n/app';
import { Button, type ButtonProps } from '@/ui/Button';
import { useToast } from '@/ui/toast';

/** Copies a text and says so. */
export function useCopy() {
  const { t } = useI18n();
  const toast = useToast();
  return (text: string, detail?: string) =>
    copyText(text).then(
      () => toast.info(t('common.copied'), detail),
      error => toast.error(errorText(error, t)),
    );
}

export type CopyButtonProps = Pick<ButtonProps, 'variant' | 'compact'> & {
  text: string;
  label?: string;
  /** Says what was copied, where there are several texts to copy. Never for a secret. */
  repeats?: boolean;
};

export function CopyButton({ text, label, repeats = false, ...button }: CopyButtonProps) {
  const { t } = useI18n();
  const copy = useCopy();
  return (
    <Button
      icon="copy"
      label={label ?? t('common.copy')}
      onPress={() => copy(text, repeats ? text : undefined)}
      {...button}
    />
  );
}
