/*
 * Collects the photos of a sheet that is still in the UPLOADED state, and lets the teacher remove
 * pages, start the reading or abandon the scan. A photo goes from `pickPhoto` through `add` into
 * `keep`, which uploads it as a page. The list itself comes from the `scan` prop and is not kept
 * in local state, so a new page appears once the parent passes down a newer scan. The look-ups ask
 * for the stored scan again and judge by its status.
 */
import { Image } from 'react-native';
import { path } from '@/client/adapter';
import { ai } from '@/client/endpoints/ai';
import { pickPhoto, uploadTo, type PickedFile } from '@/client/files';
import { FormError } from '@/client/formError';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Row } from '@/ui/Row';
import { goneFrom } from '@/ui/schoolLists';
import { Section } from '@/ui/Section';
import { useToast } from '@/ui/toast';
import { radius } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useSave } from '@/ui/useSave';
import type { MarkSheetScan } from './scan';
import { scanQuery } from './scanQuery';

type Source = 'camera' | 'library';

/** The photos of a sheet, until the teacher has them read. */
export function ScanPhotos({ scan: { id, pages }, onClose }: { scan: MarkSheetScan; onClose: () => void }) {
  const toast = useToast();
  // Adding, removing and reading alter both this scan and its entry in the list of recent scans,
  // so they share these keys.
  const touches = [
    ['ai', 'scan', id],
    ['ai', 'scans'],
  ];
  const stored = scanQuery(id);
  const keep = useSave({
    list: stored,
    body: (photo: PickedFile) => photo,
    add: photo => uploadTo<{ pageNumber: number; warnings: string[] }>(path('/ai/scans', id, 'pages'), photo),
    isIt: () => true,
    about: ({ uri }) => uri,
    touches,
    // The result may also be a value without `warnings`, which the `in` test sorts out before the
    // list is read. A page without warnings brings no message.
    onDone: page => {
      if ('warnings' in page && page.warnings.length) {
        toast.info(`Page ${page.pageNumber} added`, page.warnings.join(' '));
      }
    },
  });
  const add = useChange(
    async (source: Source) => {
      // Three outcomes are told apart: "denied" becomes an error with words for the user, a file
      // is sent on, and an empty result ends the action quietly with nothing uploaded.
      const photo = await pickPhoto(source, { whole: true });
      if (photo === 'denied') {
        throw new FormError('The phone did not allow access to the camera or photos.');
      }
      // Awaiting the upload keeps `add` pending until it settles. The read button depends on that:
      // it is disabled while `add` is busy, so reading is not started here with a photo still on
      // its way.
      if (photo) await keep.send(photo);
    },
    { failed: 'Photo not added' },
  );
  const remove = useChange((pageId: string) => ai.removePage(id, pageId), {
    touches,
    failed: true,
    lookUp: goneFrom(stored),
    waits: true,
  });
  const read = useChange(() => ai.read(id), {
    touches,
    failed: 'Could not start reading',
    // Any status other than UPLOADED answers true, so the look-up also holds when the reading has
    // already gone past PROCESSING.
    lookUp: async () => (await stored.queryFn()).status !== 'UPLOADED',
    waits: true,
  });
  const abandon = useChange(() => ai.cancelScan(id), {
    touches: [['ai', 'scans']],
    failed: true,
    // Only CANCELLED counts here. A scan that merely left UPLOADED, because it is being read, was
    // not abandoned.
    lookUp: async () => (await stored.queryFn()).status === 'CANCELLED',
    leave: onClose,
  });
  // Builds the props of both photo buttons. While the camera is in use, "Take photo" shows as busy
  // and "Choose" is disabled, and the other way round.
  const from = (source: Source) => ({
    busy: add.isBusyWith(source),
    disabled: add.busy && !add.isBusyWith(source),
    onPress: () => add.run(source),
  });

  return (
    <>
      <Section
        title={`Photos (${pages.length})`}
        footer="Flat, in good light, the sheet filling the picture."
      >
        {pages.length === 0 && <Row title="No photos yet" />}
        {pages.map(({ id: pageId, pageNumber, url }) => (
          <Row
            key={pageId}
            leading={
              url && (
                <Image
                  aria-hidden
                  source={{ uri: url }}
                  style={{ width: 44, height: 56, borderRadius: radius.sm }}
                />
              )
            }
            title={`Page ${pageNumber}`}
            accessory={
              <Button
                compact
                variant="plain"
                label="Remove"
                busy={remove.isBusyWith(pageId)}
                onPress={() => remove.run(pageId)}
              />
            }
          />
        ))}
      </Section>
      <ButtonPair>
        <Button variant="tinted" icon="camera" label="Take photo" {...from('camera')} />
        <Button variant="tinted" icon="photo" label="Choose" {...from('library')} />
      </ButtonPair>
      <Button
        label="Read the marks"
        disabled={!pages.length || add.busy}
        busy={read.busy}
        onPress={read.run}
      />
      <Button variant="destructive" label="Abandon" busy={abandon.busy} onPress={abandon.run} />
    </>
  );
}
