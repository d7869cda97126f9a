import { useState } from 'react';

/** What somebody has changed of a record, field by field, until the school has it. */
export function useEdits<Fields extends object>() {
  const [edits, setEdits] = useState<Partial<Fields>>({});
  return {
    /** Lay them over the record as it is stored: `{ ...record, ...edits }`. An emptied field is a change, too. */
    edits,
    isEdited: Object.keys(edits).length > 0,
    edit: (change: Partial<Fields>) => setEdits(now => ({ ...now, ...change })),
    /** The school has stored these. What was changed again while they were on their way is still to be sent. */
    settle: (stored: Partial<Fields>) =>
      setEdits(now => {
        const open = Object.entries(now).filter(([field, value]) => value !== stored[field as keyof Fields]);
        return Object.fromEntries(open) as Partial<Fields>;
      }),
  };
}
