/*
 * Edits the blocks a page consists of: a card for each in page order, and a sheet in which the
 * type of a new one is chosen. The blocks themselves are held by the caller. Cards and sheet alike
 * alter them through `change`, which is given a function from the old list to the new one. The
 * albums are read here and handed to the cards as choices.
 */
import { useQuery } from '@tanstack/react-query';
import { View } from 'react-native';
import type { PageBlock } from '@/client/endpoints/cms';
import { Button } from '@/ui/Button';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useSheet } from '@/ui/useSheet';
import { albumsQuery } from './albums';
import { BlockCard } from './BlockCard';
import { BLOCK_LABELS, BLOCK_TYPES, newBlock } from './blocks';

/**
 * `refused` is compared by identity, so it must be the very object that stands in `blocks`; an
 * equal copy marks no card.
 */
type PageBlocksProps = {
  blocks: readonly PageBlock[];
  /** The one that the school did not take. */
  refused?: PageBlock;
  /**
   * Takes a function instead of a finished list, so that a change can build on the blocks of the
   * moment and not on those of the last render. The list is readonly, so the function returns a
   * new one.
   */
  change: (write: (blocks: readonly PageBlock[]) => readonly PageBlock[]) => void;
};

/** What a page is made of, from top to bottom. */
export function PageBlocks({ blocks, refused, change }: PageBlocksProps) {
  const adding = useSheet();
  const albums = useQuery(albumsQuery);
  // Empty until the albums have been read, so a card can be on screen before it has any to offer.
  const choices = (albums.data?.items ?? []).map(({ id, title }) => ({ value: id, label: title }));
  return (
    <>
      <View style={{ gap: 2, paddingHorizontal: space.xs, marginTop: space.md }}>
        <Text variant="title3" role="heading">
          Blocks
        </Text>
        <Text variant="footnote" tone="secondary">
          The page, top to bottom. Each block is a section of the finished page.
        </Text>
      </View>
      {!blocks.length && (
        <StateView
          icon="layers"
          title="An empty page"
          detail="Add a banner to start, then whatever else the page needs."
        />
      )}
      {blocks.map((block, place) => (
        <BlockCard
          key={place}
          block={block}
          place={place}
          isLast={place === blocks.length - 1}
          albums={choices}
          isRefused={block === refused}
          change={change}
        />
      ))}
      <Button variant="tinted" icon="plus" label="Add a block" onPress={() => adding.open()} />
      {adding.show((_, close) => (
        <Sheet onClose={close} title="Add a block">
          <Section>
            {BLOCK_TYPES.map(type => (
              <Row
                key={type}
                icon="layers"
                hue="cyan"
                title={BLOCK_LABELS[type]}
                onPress={() => {
                  // The new block goes to the end: after 3 blocks it stands at place 3, and the
                  // card before it stops being the last.
                  change(now => [...now, newBlock(type)]);
                  close();
                }}
              />
            ))}
          </Section>
        </Sheet>
      ))}
    </>
  );
}
