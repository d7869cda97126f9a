/*
 * Draws the assets side of the store screen: a row of three figures and the list beneath it. Both
 * parts are fed by the caller from the same query and fetch nothing themselves. The figures take
 * the bare data, which may not be there yet, while the list takes the whole reading state and
 * leaves loading, failure and emptiness to Reading. Pressing a row hands the asset back to the
 * caller.
 */
import { Avatar } from '@/ui/Avatar';
import { LongList } from '@/ui/LongList';
import { formatBirr } from '@/ui/money';
import { Pill } from '@/ui/Pill';
import { Reading, type ReadingState } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';
import { dotted, humanise, inOnePiece } from '@/ui/words';
import { toneOf, type Asset, type Assets } from './asset';

/**
 * Before the first answer the empty object makes every figure undefined instead of throwing. The
 * total comes ready from the answer, but the other two are counted from the items, so they cover
 * just what the current search returned.
 */
export function AssetFigures({ assets }: { assets?: Assets }) {
  const { items, totalCost } = assets ?? {};
  return (
    <StatRow>
      <Stat icon="buildings" hue="indigo" label="Assets" value={items?.length} />
      <Stat icon="money" hue="green" label="Bought for" value={formatBirr(totalCost)} />
      <Stat
        icon="settings"
        hue="amber"
        label="Under repair"
        value={items?.filter(({ status }) => status === 'UNDER_REPAIR').length}
      />
    </StatRow>
  );
}

type AssetListProps = { assets: ReadingState<Assets>; onOpen: (asset: Asset) => void };

export const AssetList = ({ assets, onOpen }: AssetListProps) => (
  <Reading
    of={assets}
    strict
    empty={{
      icon: 'buildings',
      title: 'No assets recorded',
      detail:
        'An asset gets a tag when you add it. What it cost and what it is worth now are kept apart, so depreciation never rewrites the purchase price.',
    }}
  >
    {({ items }) => (
      <Section footer="Tap an asset to report a fault or record a service.">
        <LongList items={items}>
          {asset => (
            <Row
              sentences
              leading={<Avatar name={asset.name} uri={asset.photoUrl} size={40} />}
              title={asset.name}
              detail={describe(asset)}
              note={<Pill label={humanise(asset.status)} tone={toneOf(asset)} />}
              onPress={() => onOpen(asset)}
            />
          )}
        </LongList>
      </Section>
    )}
  </Reading>
);

/**
 * Gives two lines: what the asset is and where, then its money and condition. Each part of the
 * second line goes through inOnePiece before the join, which leaves the dots between them outside
 * it. Being a const, this must not be called while the module loads; the rows call it at render
 * time.
 */
const describe = ({ assetTag, category, location, cost, currentValue, condition }: Asset) =>
  [
    dotted(assetTag, category, location),
    [`Cost ${formatBirr(cost)}`, `worth ${formatBirr(currentValue)}`, humanise(condition).toLowerCase()]
      .map(inOnePiece)
      .join(' · '),
  ].join('\n');
