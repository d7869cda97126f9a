import type { QueryKey } from '@tanstack/react-query';
import { Button } from '@/ui/Button';
import { confirm } from '@/ui/confirm';
import { goneFrom, type Readable } from '@/ui/schoolLists';
import { useChange } from '@/ui/useChange';

type RemoveButtonProps = {
  /** Of the record. */
  id: string;
  /** Where it stands until then. */
  list: Readable<{ id: string }>;
  label: string;
  question: string;
  /** What comes of it. */
  message?: string;
  yes: string;
  remove: (id: string) => Promise<unknown>;
  touches: readonly QueryKey[];
  done: string;
  failed: string;
  onDone: () => void;
};

/** Takes a record away for good, once the person is sure. */
export function RemoveButton({
  id,
  list,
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
  const removal = useChange(remove, { lookUp: goneFrom(list), touches, done, failed, onDone });
  return (
    <Button
      variant="destructive"
      label={label}
      busy={removal.busy}
      onPress={async () => {
        if (await confirm(question, yes, 'Cancel', message)) removal.run(id);
      }}
    />
  );
}
