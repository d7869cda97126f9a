/*
 * Puts the store and the assets behind one switch, with a shared search bar and a button for
 * adding. The typed text becomes a delayed search term that goes into the query of the visible
 * tab, and the answer feeds both the figures and the list. Pressing a row or the button opens one
 * of the sheets held at the bottom, and each sheet is handed what it was opened with.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { Fab } from '@/ui/Fab';
import { Screen } from '@/ui/Screen';
import { SearchBar } from '@/ui/SearchBar';
import { Segmented } from '@/ui/Segmented';
import { Text } from '@/ui/Text';
import { useDebounced } from '@/ui/useDebounced';
import { useSheet } from '@/ui/useSheet';
import { AddAssetSheet } from './AddAssetSheet';
import { AddItemSheet } from './AddItemSheet';
import { assetsQuery, type Asset } from './asset';
import { AssetFigures, AssetList } from './AssetList';
import { AssetSheet } from './AssetSheet';
import { MoveStockSheet } from './MoveStockSheet';
import { stockQuery, type StockItem } from './stock';
import { StockFigures, StockFilter, StockList } from './StockList';

/**
 * Also what the adding sheet is opened with, so the same word picks the form.
 */
type Tab = 'stock' | 'assets';

/** The store keeper's desk: what is used up, and what the school owns. */
export function StoresScreen() {
  const [tab, setTab] = useState<Tab>('stock');
  // The raw text drives the field at once, while the queries wait for the delayed term below. Both
  // tabs share it, so a search stays when the tab changes.
  const [typed, setTyped] = useState('');
  // Trimmed before the delay, so a space typed after 'chalk' leaves the term as it was.
  const search = useDebounced(typed.trim());
  // Kept here and not in the filter, which disappears with the stock tab; the choice is still
  // there on coming back.
  const [lowOnly, setLowOnly] = useState(false);
  const inStore = tab === 'stock';
  // While another search is read the page stays as it is: the field would move under the thumb.
  const staying = { placeholderData: keepPreviousData };
  // Enabled just for the visible tab, so typing under Assets does not send stock requests as well.
  // Data already read stays available while a query is disabled.
  const stock = useQuery({ ...stockQuery(search, lowOnly), ...staying, enabled: inStore });
  const assets = useQuery({ ...assetsQuery(search), ...staying, enabled: !inStore });
  // Opened with the tab at the moment of the press, and that value, not the current tab, decides
  // which form is shown.
  const adding = useSheet<Tab>();
  const moving = useSheet<StockItem>();
  const looking = useSheet<Asset>();

  return (
    <>
      <Screen title="Store and assets" shows={[stock, assets]} gap="lg">
        <Text variant="footnote" tone="secondary">
          What the school keeps, what it owns, and what needs ordering.
        </Text>
        <Segmented
          options={[
            { value: 'stock', label: 'Store' },
            { value: 'assets', label: 'Assets' },
          ]}
          value={tab}
          onChange={setTab}
        />
        {inStore ? (
          <StockFigures stock={stock.data} onLow={() => setLowOnly(true)} />
        ) : (
          <AssetFigures assets={assets.data} />
        )}
        <SearchBar
          value={typed}
          onChangeText={setTyped}
          placeholder={inStore ? 'Item or code' : 'Asset or tag'}
        />
        {inStore ? (
          <>
            <StockFilter lowOnly={lowOnly} onChange={setLowOnly} />
            <StockList stock={stock} onOpen={moving.open} />
          </>
        ) : (
          <AssetList assets={assets} onOpen={looking.open} />
        )}
      </Screen>
      <Fab label={inStore ? 'Add an item' : 'Add an asset'} onPress={() => adding.open(tab)} />
      {adding.show((kind, close) =>
        kind === 'stock' ? <AddItemSheet onClose={close} /> : <AddAssetSheet onClose={close} />,
      )}
      {moving.show((item, close) => (
        <MoveStockSheet item={item} onClose={close} />
      ))}
      {looking.show((asset, close) => (
        <AssetSheet listed={asset} onClose={close} />
      ))}
    </>
  );
}
