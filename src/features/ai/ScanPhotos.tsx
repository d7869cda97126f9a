import { Image } from 'react-native';
import { path } from '@/client/adapter';
import { ai } from '@/client/endpoints/ai';
import { pickPhoto, uploadTo } from '@/client/files';
import { FormError } from '@/client/formError';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { useToast } from '@/ui/toast';
import { radius } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { goneFrom } from '@/ui/useSave';
import { scanQuery, type MarkSheetScan } from './scan';

type Source = 'camera' | 'library';

/** The photos of a sheet, until the teacher has them read. */
export function ScanPhotos({ scan: { id, pages }, onClose }: { scan: MarkSheetScan; onClose: () => void }) {
  const toast = useToast();
  const touches = [
    ['ai', 'scan', id],
    ['ai', 'scans'],
  ];
  const readScan = scanQuery(id).queryFn;
  const add = useChange(
    async (source: Source) => {
      const photo = await pickPhoto(source);
      if (photo === 'denied') {
        throw new FormError('The phone did not allow access to the camera or photos.');
      }
      return (
        photo && uploadTo<{ pageNumber: number; warnings: string[] }>(path`/ai/scans/${id}/pages`, photo)
      );
    },
    {
      touches,
      failed: 'Photo not added',
      lookUp: async () => {
        const added = (await readScan()).pages.find(page => !pages.some(known => known.id === page.id));
        return added && { ...added, warnings: [] };
      },
      onDone: page => {
        if (page?.warnings.length) toast.info(`Page ${page.pageNumber} added`, page.warnings.join(' '));
      },
    },
  );
  const remove = useChange((pageId: string) => ai.removePage(id, pageId), {
    touches,
    failed: true,
    lookUp: goneFrom({ queryFn: async () => (await readScan()).pages }),
  });
  const read = useChange(() => ai.read(id), {
    touches,
    failed: 'Could not start reading',
    lookUp: async () => (await readScan()).status !== 'UPLOADED' || undefined,
    waits: true,
  });
  const abandon = useChange(() => ai.cancelScan(id), {
    touches: [['ai', 'scans']],
    failed: true,
    lookUp: async () => (await readScan()).status === 'CANCELLED' || undefined,
    leave: onClose,
  });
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
