import type { QueryKey } from '@tanstack/react-query';
import { Button } from '@/ui/Button';
import { confirm } from '@/ui/confirm';
import { useChange } from '@/ui/useChange';

type RemoveButtonProps = {
  label: string;
  question: string;
  /** What comes of it. */
  message?: string;
  yes: string;
  remove: () => Promise<unknown>;
  touches: readonly QueryKey[];
  done: string;
  failed: string;
  onDone: () => void;
};

/** Takes a record away for good, once the person is sure. */
export function RemoveButton({
  label,
  question,
  message,
  yes,
  remove,
  touches,
  done,
  failed,
  onDone,
}: RemoveButtonProps) {
  const removal = useChange<void>(remove, { touches, done, failed: failed, onDone });
  return (
    <Button
      variant="destructive"
      label={label}
      busy={removal.busy}
      onPress={async () => {
        if (await confirm(question, yes, 'Cancel', message)) removal.run();
      }}
    />
  );
}
