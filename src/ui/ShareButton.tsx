import { shareText } from '@/device/share';
import { Button, type ButtonVariant } from '@/ui/Button';
import { useCopy } from '@/ui/CopyButton';

/** Passes a text on to another app. Where that cannot be done, the text is copied instead. */
export function useShare() {
  const copy = useCopy();
  return (text: string, title?: string) => shareText(text, title).catch(() => copy(text));
}

export type ShareButtonProps = { label: string; text: string; variant?: ButtonVariant };

export function ShareButton({ label, text, variant = 'tinted' }: ShareButtonProps) {
  const share = useShare();
  return <Button variant={variant} icon="share" label={label} onPress={() => share(text)} />;
}
