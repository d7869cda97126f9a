/*
 * Lists the rows read from a sheet, opens one at a time for correction, and saves the whole scan
 * to the gradebook. Saving needs two things at once: no row left that `isToCheck` picks out, and
 * the teacher's own statement that the marks were held against the paper. Corrections are made in
 * `RowSheet`; this component only counts what remains and submits by scan id.
 */
import { useState } from 'react';
import { ai } from '@/client/endpoints/ai';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { LongList } from '@/ui/LongList';
import { PersonRow } from '@/ui/PersonRow';
import { Pill } from '@/ui/Pill';
import { Section } from '@/ui/Section';
import { SwitchRow } from '@/ui/SwitchRow';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { dotted } from '@/ui/words';
import { RowSheet } from './RowSheet';
import { FLAGS, isToCheck, issuesOf, markOf, type MarkSheetScan, type ScanRow } from './scan';
import { scanQuery } from './scanQuery';

/** What was read from a sheet. It reaches the gradebook once its teacher has held it against the paper. */
export function ScanRows({ scan, onClose }: { scan: MarkSheetScan; onClose: () => void }) {
  const { id, rows } = scan;
  // Kept in this component alone and not sent with the submission, so it starts off again whenever
  // the list is mounted anew.
  const [isChecked, setChecked] = useState(false);
  const readScan = scanQuery(id).queryFn;
  // Finds the row again by its id in a newly requested scan, as the one in the list may be older.
  // The result is undefined if the row is no longer there.
  const correcting = useSheet<ScanRow>(async row => (await readScan()).rows.find(now => now.id === row.id));
  const left = rows.filter(isToCheck).length;
  const submit = useChange(() => ai.submitScan<{ saved?: number; corrected?: number }>(id), {
    touches: [['ai', 'scans'], ['ai', 'scan', id], ['gradebook'], ['assessment']],
    // Gives false until the scan is submitted, and then an empty object. That object has no
    // counts, which is why `done` must cope with `saved` being undefined.
    lookUp: async () => (await readScan()).status === 'VERIFIED_AND_SUBMITTED' && {},
    // With 28 saved and 2 corrected it says "28 marks saved" and "You corrected 2." Without counts
    // it says just that the marks are saved.
    done: ({ saved, corrected = 0 }) => [
      saved === undefined ? 'The marks are saved' : `${saved} marks saved`,
      corrected > 0 ? `You corrected ${corrected}.` : undefined,
    ],
    failed: 'Not saved',
    leave: onClose,
  });

  return (
    <>
      <Banner
        tone={left ? 'caution' : 'positive'}
        title={left ? `${left} row(s) to check against the paper` : 'Every highlighted row is checked'}
        detail="Tap a row to correct it. Rows marked Clear are saved as read."
      />
      <Section title="Rows">
        <LongList items={rows}>
          {row => (
            <PersonRow
              name={row.studentName ?? row.nameAsWritten ?? 'Unknown'}
              detail={detailOf(row)}
              pill={
                <Pill {...(row.acknowledged ? { label: 'Checked', tone: 'positive' } : FLAGS[row.flag])} />
              }
              onPress={() => correcting.open(row)}
            />
          )}
        </LongList>
      </Section>
      <Section>
        <SwitchRow
          title="I have checked these marks against the paper sheet"
          value={isChecked}
          onChange={setChecked}
        />
      </Section>
      <Button
        label="Save to the gradebook"
        disabled={!isChecked || left > 0}
        busy={submit.busy}
        onPress={submit.run}
      />
      {correcting.show((row, close) => (
        <RowSheet scan={scan} row={row} onClose={close} />
      ))}
    </>
  );
}

/**
 * A row without a page number gets an empty first part in place of a position; page 2, row 5 reads
 * "p2 row 5".
 */
const detailOf = (row: ScanRow) =>
  dotted(row.page ? `p${row.page} row ${row.rowNumber}` : '', markOf(row), issuesOf(row));
