import { shareText } from '@/device/share';
import { Button, type ButtonVariant } from '@/ui/Button';
import { useCopy } from '@/ui/CopyButton';

export type ShareButtonProps = { label: string; text: string; variant?: ButtonVariant };

/** Passes a text on to another app. Where that cannot be done, the text is copied instead. */
export function ShareButton({ label, text, variant = 'tinted' }: ShareButtonProps) {
  const copy = useCopy();
  return (
    <Button
      variant={variant}
      icon="share"
      label={label}
      onPress={() => shareText(text).catch(() => copy(text))}
    />
  );
}
