/*
 * Lets somebody choose the school's marks and saves those that were changed. The saved settings
 * come in as `current`, the choices not yet saved lie over them in `edits`, and the fields show
 * the two merged. A save sends the edits, refreshes the public site, writes the same values into
 * the cached letterhead and then settles them.
 */
import { useQueryClient } from '@tanstack/react-query';
import { documents } from '@/client/endpoints/documents';
import { MediaField } from '@/features/website/MediaField';
import { useRefreshPublicSite } from '@/features/website/useRefreshPublicSite';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { useEdits } from '@/ui/useEdits';
import { letterheadQuery, type LetterheadSettings, type Marks } from './documents';

/**
 * This one list drives both the fields and the test that enables Save, so a mark added here gets
 * both. `as const` keeps each name a literal type, with which `marks` and `current` can be
 * indexed.
 */
const MARKS = [
  {
    name: 'logoFileId',
    label: 'Logo',
    hint: 'Top left of every report card and letter, and in the website’s header. A square PNG with a transparent background prints best.',
  },
  {
    name: 'sealFileId',
    label: 'Official seal',
    hint: 'The round stamp pressed over the signature line. A transparent PNG, cropped close around the circle — a white background prints as a white box over the signature.',
  },
  {
    name: 'headerSealFileId',
    label: 'Head-of-page stamp',
    hint: 'Optional. A second mark at the top of a report card, opposite the logo — a crest or a ministry stamp.',
  },
] as const;

/** The pictures that stand on the school's papers. */
export function StampsCard({ current }: { current: LetterheadSettings }) {
  const cache = useQueryClient();
  const { edits, edit, settle } = useEdits<Marks>();
  const refreshPublicSite = useRefreshPublicSite();
  // Edits come last and win, also when they are null. With a logo 'a' and a seal 'b' saved and the
  // seal edited to null, the logo stays 'a' and the seal counts as none.
  const marks = { ...current, ...edits };
  const save = useChange(
    // Only what was chosen: the school keeps the others, also those that a colleague has changed meanwhile.
    async (chosen: Partial<Marks>) => {
      // Awaited before the refresh, so a save that is refused never reaches the public site.
      await documents.saveLetterhead(chosen, 'Updating the school’s logo and seal');
      await refreshPublicSite();
    },
    {
      touches: [['documents'], ['cms', 'settings']],
      done: ['Saved', 'Report cards and documents printed from now on carry it.'],
      failed: 'Not saved',
      onDone: (_, chosen) => {
        // Before `settle`, so that the cache has the new marks by the time the edits are let go;
        // the other way round the old picture could show again until a reload. An empty cache does
        // no harm, as spreading undefined adds nothing.
        cache.setQueryData<LetterheadSettings>(letterheadQuery.queryKey, now => ({ ...now, ...chosen }));
        // Gets what was sent and not the present edits, which may have moved on since.
        settle(chosen);
      },
    },
  );
  // Save compares by value and takes undefined for null: a stamp missing from `current` and null
  // in `marks` is no change. Choosing another logo and then the first one again disables the
  // button once more.
  return (
    <Card style={{ gap: 18 }}>
      <Text variant="headline">Logo, seal and stamp</Text>
      <Text variant="footnote" tone="secondary">
        Printed on every report card and on every sealed letter and certificate. The logo is also the one on
        the website and the sign-in page.
      </Text>
      {MARKS.map(({ name, label, hint }) => (
        <MediaField
          key={name}
          label={label}
          hint={hint}
          value={marks[name]}
          onChange={id => edit({ [name]: id })}
        />
      ))}
      {!marks.sealFileId && (
        <Text variant="footnote" tone="secondary">
          No seal yet. Report cards and letters print without one until it is uploaded.
        </Text>
      )}
      <Button
        label="Save"
        disabled={MARKS.every(({ name }) => (marks[name] ?? null) === (current[name] ?? null))}
        busy={save.busy}
        onPress={() => save.run(edits)}
      />
    </Card>
  );
}
