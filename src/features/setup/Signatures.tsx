/*
 * Shows the school's signatures as a list, or a caution banner with a button when there are none,
 * and opens one sheet to add a signature and another to remove one. The list comes in from the
 * caller, which this code never changes itself: a removal goes to the server and names the
 * signatures query as touched. Both sheets are drawn after the choice between list and banner, so
 * an open one stays mounted when the first signature arrives or the last one goes.
 */
import { StyleSheet, View } from 'react-native';
import { documents } from '@/client/endpoints/documents';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { IconBadge } from '@/ui/Icon';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { goneFrom } from '@/ui/schoolLists';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { dotted, humanise } from '@/ui/words';
import { signaturesQuery, type OfficeSignature } from './documents';
import { SignaturePicture } from './SignaturePicture';
import { SignatureSheet } from './SignatureSheet';

/** Of a picture in the list, and of the place of one that is missing. */
const WIDTH = 56;

/** Who signs the school's papers, one for each office. */
export function Signatures({ items }: { items: OfficeSignature[] }) {
  const adding = useSheet();
  // Opened with the signature of the tapped row, which `show` hands on to the sheet, so nothing
  // has to be looked up in `items` again.
  const removing = useSheet<OfficeSignature>();
  return (
    <>
      {items.length ? (
        <Section
          title="Signatures"
          footer="One per office. Tap one to remove it."
          action={{ label: 'Add', onPress: () => adding.open() }}
        >
          {items.map(signature => {
            // `||` lets an empty title fall back to the role as a missing one does. With no title
            // and no picture, a row for PRINCIPAL gets the role in words and "no image yet"; with
            // a picture, the second part is `false`.
            const { id, role, holderName, holderTitle, imageUrl, isActive } = signature;
            return (
              <Row
                key={id}
                leading={
                  imageUrl ? (
                    <SignaturePicture uri={imageUrl} width={WIDTH} height={32} />
                  ) : (
                    <View style={styles.noPicture}>
                      <IconBadge icon="pencil" hue="slate" size={30} />
                    </View>
                  )
                }
                title={holderName}
                detail={dotted(holderTitle || humanise(role), !imageUrl && 'no image yet')}
                note={<Pill label={humanise(role)} tone={isActive ? 'positive' : 'neutral'} />}
                onPress={() => removing.open(signature)}
              />
            );
          })}
        </Section>
      ) : (
        <>
          <Banner
            tone="caution"
            title="No signatures yet"
            detail="A document that requires one cannot be issued until it is here. A letter printed over an empty space looks signed and is not."
          />
          <Button variant="tinted" icon="plus" label="Add a signature" onPress={adding.open} />
        </>
      )}
      {adding.show((_, close) => (
        <SignatureSheet present={items} onClose={close} />
      ))}
      {removing.show((signature, close) => (
        <RemoveSheet signature={signature} onClose={close} />
      ))}
    </>
  );
}

type RemoveSheetProps = { signature: OfficeSignature; onClose: () => void };

function RemoveSheet({ signature: { id, role, holderName }, onClose }: RemoveSheetProps) {
  // The id comes in through `run`, while the role is taken from the props, for the reason sent
  // along. `touches` names the signatures alone: the letterhead and the document types share the
  // 'documents' prefix but do not change with a removal.
  const remove = useChange(
    (signature: string) => documents.removeSignature(signature, `Removing the ${humanise(role)} signature`),
    {
      lookUp: goneFrom(signaturesQuery),
      touches: [signaturesQuery.queryKey],
      done: 'Removed',
      failed: 'Nothing changed',
      onDone: onClose,
    },
  );
  return (
    <Sheet
      onClose={onClose}
      title={`Remove ${holderName}'s signature`}
      subtitle="Documents that need this office cannot be issued until another is added."
      footer={
        <Button variant="destructive" label="Remove" busy={remove.busy} onPress={() => remove.run(id)} />
      }
    />
  );
}

/**
 * As wide as a picture, so that the names stand in one line down the list whether or not a row has
 * its picture.
 */
const styles = StyleSheet.create({ noPicture: { width: WIDTH, alignItems: 'center' } });
