/*
 * Draws the stock side of the store screen: the figures with a reorder banner, the filter and the
 * list of items. All three are told what to show by the caller and report presses back, keeping no
 * state of their own. Pressing the reorder figure and choosing the second chip are two ways for
 * the caller to arrive at the same filter. Which items are low is read from the data and not
 * decided here.
 */
import { Banner } from '@/ui/Banner';
import { ChipPick } from '@/ui/Chip';
import { LongList } from '@/ui/LongList';
import { formatBirr } from '@/ui/money';
import { plural } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { Reading, type ReadingState } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';
import { dotted, inOnePiece } from '@/ui/words';
import { countLine, type Stock, type StockItem } from './stock';

/**
 * Takes stock that may still be undefined; the figures are then blank, the tone is neutral and
 * there is no banner.
 */
export function StockFigures({ stock, onLow }: { stock?: Stock; onLow: () => void }) {
  // The low count and the total value come ready with the answer, whereas the number of items is
  // the length of the list received. The double negation further down matters at zero: a bare 0
  // before && would itself be rendered.
  const { items, lowCount, totalValue } = stock ?? {};
  return (
    <>
      <StatRow>
        <Stat icon="box" hue="orange" label="Items" value={items?.length} />
        <Stat
          icon="warning"
          tone={lowCount ? 'caution' : 'neutral'}
          label="To reorder"
          value={lowCount}
          onPress={onLow}
        />
        <Stat icon="money" hue="green" label="Stock value" value={formatBirr(totalValue)} />
      </StatRow>
      {!!lowCount && (
        <Banner
          tone="caution"
          title={`${plural(lowCount, 'item')} to reorder`}
          detail="At or below the level you said to reorder at."
        />
      )}
    </>
  );
}

type StockFilterProps = { lowOnly: boolean; onChange: (lowOnly: boolean) => void };

/**
 * The chips work with words and the caller with a boolean, so the two are translated in both
 * directions here: true selects 'low', and choosing 'all' reports false.
 */
export const StockFilter = ({ lowOnly, onChange }: StockFilterProps) => (
  <ChipPick
    options={[
      { value: 'all', label: 'Everything' },
      { value: 'low', label: 'Only what needs ordering' },
    ]}
    value={lowOnly ? 'low' : 'all'}
    onChange={chosen => onChange(chosen === 'low')}
  />
);

type StockListProps = { stock: ReadingState<Stock>; onOpen: (item: StockItem) => void };

/**
 * The amber hue and the pill both follow needsReorder on the item, so they cannot contradict each
 * other.
 */
export const StockList = ({ stock, onOpen }: StockListProps) => (
  <Reading
    of={stock}
    strict
    empty={{
      icon: 'box',
      title: 'Nothing in the store',
      detail:
        'Add an item with its opening count. From then on the quantity only moves through recorded movements, each with a reason.',
    }}
  >
    {({ items }) => (
      <Section footer="Tap an item to record stock coming in or going out.">
        <LongList items={items}>
          {item => (
            <Row
              sentences
              icon="box"
              hue={item.needsReorder ? 'amber' : 'orange'}
              title={item.name}
              detail={describe(item)}
              value={countLine(item.quantity, item.unit)}
              note={item.needsReorder && <Pill tone="caution" label="Order more" />}
              onPress={() => onOpen(item)}
            />
          )}
        </LongList>
      </Section>
    )}
  </Reading>
);

/**
 * Two lines: code, kind and reorder level, then worth and place. A value of 0 is kept, since ??
 * falls back just on null or undefined. Without a value, 12 pieces at '45.50' give 12 × 45.5 =
 * 546, with Number() turning a cost that arrives as text into a figure.
 */
const describe = ({ sku, category, reorderLevel, value, quantity, unitCost, storeLocation }: StockItem) =>
  [
    [sku, category, inOnePiece(`reorder at ${reorderLevel}`)],
    [formatBirr(value ?? quantity * Number(unitCost)), storeLocation],
  ]
    .map(parts => dotted(...parts))
    .join('\n');
