import { errorText } from '@/client/errorText';
import { copyText } from '@/device/clipboard';
import { shareText } from '@/device/share';
import { useI18n } from '@/i18n/app';
import { Button, type ButtonVariant } from '@/ui/Button';
import { useToast } from '@/ui/toast';

export type ShareButtonProps = { label: string; text: string; variant?: ButtonVariant };

/** Passes a text on to another app. Where that cannot be done, the text is copied instead. */
export function ShareButton({ label, text, variant = 'tinted' }: ShareButtonProps) {
  const { t } = useI18n();
  const toast = useToast();
  const copy = () =>
    copyText(text).then(
      () => toast.info(t('common.copied')),
      error => toast.error(errorText(error, t)),
    );
  return <Button variant={variant} icon="share" label={label} onPress={() => shareText(text).catch(copy)} />;
}
