import { useQuery, useQueryClient, type QueryKey } from '@tanstack/react-query';
import { useState } from 'react';
import { useChange, type ChangeOptions } from '@/ui/useChange';
import { useEdits } from '@/ui/useEdits';
import { useReadAtOpening } from '@/ui/useReadAtOpening';

interface WholeRecord<Held> extends Pick<ChangeOptions<unknown, Held>, 'touches' | 'done' | 'failed'> {
  queryKey: QueryKey;
  queryFn: () => Promise<Held>;
  /** False while the part of the page that shows it is not in sight. */
  enabled?: boolean;
  send: (record: Held) => Promise<unknown>;
  /** For a list in the record that colleagues may have changed, too: what was changed here, put into what is held now. */
  merge?: (edits: Partial<Held>, begun: Held, now: Held) => Partial<Held>;
}

/**
 * A record that the school takes only as a whole, such as its rules or settings. What was changed is laid over what the
 * school holds at the moment of the save, so that no page that was left open brings old figures back.
 */
export function useWholeRecord<Held extends object>({
  queryKey,
  queryFn,
  enabled,
  send,
  merge,
  ...options
}: WholeRecord<Held>) {
  const cache = useQueryClient();
  const opened = useReadAtOpening({ queryKey, queryFn, enabled });
  const reading = useQuery(opened);
  const { edits, isEdited, edit, settle } = useEdits<Held>();
  /** As it was read when the changes to it were begun. */
  const [begun, setBegun] = useState<Held>();
  const save = useChange(
    async (changes: Partial<Held>) => {
      const now = await queryFn();
      const whole = { ...now, ...(merge ? merge(changes, begun ?? now, now) : changes) };
      await send(whole);
      return whole;
    },
    {
      ...options,
      onDone: (whole, changes) => {
        cache.setQueryData(opened.queryKey, whole);
        setBegun(whole);
        settle(changes);
      },
    },
  );
  return {
    reading,
    /** Lie over what was read: `{ ...record, ...edits }`. */
    edits,
    isEdited,
    edit: (change: Partial<Held>) => {
      if (!isEdited) setBegun(reading.data);
      edit(change);
    },
    save: { busy: save.busy, failure: save.failure, run: () => save.run(edits) },
  };
}
