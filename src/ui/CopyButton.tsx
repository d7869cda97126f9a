import { errorText } from '@/client/errorText';
import { copyText } from '@/device/clipboard';
import { useI18n } from '@/i18n/app';
import { Button, type ButtonVariant } from '@/ui/Button';
import { useToast } from '@/ui/toast';

export function CopyButton({ text, variant }: { text: string; variant: ButtonVariant }) {
  const { t } = useI18n();
  const toast = useToast();
  const copy = () =>
    copyText(text).then(
      () => toast.info(t('common.copied')),
      error => toast.error(errorText(error, t)),
    );
  return <Button variant={variant} icon="copy" label={t('common.copy')} onPress={copy} />;
}
