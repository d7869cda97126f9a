/*
 * Edits one copy: its place, its condition and its status. The form starts from the copy it is
 * given and keeps its own state until Save sends all five values at once, changed or not. A copy
 * that is out on loan gets a banner with the borrower, if known.
 */
import { useState } from 'react';
import { library } from '@/client/endpoints/library';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { choicesOf } from '@/ui/lists';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';
import { borrowerName, CONDITIONS } from './labels';
import { PlaceFields } from './PlaceFields';
import type { CopyStatus, LibraryCopy } from './title';

/**
 * The type checks that these entries are valid, not that none is missing, so a new CopyStatus has
 * to be added here by hand to be offered.
 */
const STATUSES: readonly CopyStatus[] = ['AVAILABLE', 'ON_LOAN', 'RESERVED', 'LOST', 'WITHDRAWN', 'REPAIR'];

/** Where a copy stands, and what became of it. */
export function CopySheet({ copy, onClose }: { copy: LibraryCopy; onClose: () => void }) {
  // The fields need text, so a missing part of the place starts as empty text. Saving turns blank
  // text back into null, so emptying a field clears that part.
  const [place, setPlace] = useState({
    section: copy.section ?? '',
    shelf: copy.shelf ?? '',
    row: copy.row ?? '',
  });
  const [condition, setCondition] = useState(copy.condition);
  const [status, setStatus] = useState(copy.status);
  // Follows the status the copy came with, not the one picked in the form, so the banner stays and
  // ON_LOAN remains on offer after another status is chosen.
  const isOut = copy.status === 'ON_LOAN';
  const save = useChange(
    () =>
      library.updateCopy(copy.id, {
        section: place.section.trim() || null,
        shelf: place.shelf.trim() || null,
        row: place.row.trim() || null,
        condition,
        status,
      }),
    {
      // Names the same five values that updateCopy sends, as they stand in a copy.
      writes: (now: LibraryCopy) => [now.section, now.shelf, now.row, now.condition, now.status],
      touches: [['library']],
      done: 'Copy updated',
      failed: 'Not saved',
      onDone: onClose,
    },
  );
  // ON_LOAN is offered only for a copy that is already out. Any other copy gets lent through
  // IssueSheet, which records the borrower too.
  return (
    <Sheet
      onClose={onClose}
      title={`Copy ${copy.accessionNumber}`}
      footer={<Button label="Save" busy={save.busy} onPress={save.run} />}
    >
      {isOut && (
        <Banner
          tone="caution"
          title={copy.loan?.student ? `Out on loan with ${borrowerName(copy.loan.student)}` : 'Out on loan'}
          detail="Take it back in before marking it lost or withdrawn."
        />
      )}
      <PlaceFields value={place} onChange={setPlace} />
      <SelectField label="Condition" options={CONDITIONS} value={condition} onChange={setCondition} />
      <SelectField
        label="Status"
        hint="Lost and withdrawn take it out of the count of what the library holds."
        options={choicesOf(STATUSES.filter(value => isOut || value !== 'ON_LOAN'))}
        value={status}
        onChange={setStatus}
      />
    </Sheet>
  );
}
