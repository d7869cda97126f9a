import type { Form } from '@/client/adapter';
import { operations } from '@/client/endpoints/operations';
import { humanise } from '@/ui/words';

export type MovementKind = Form<'stockMovement'>['kind'];
export type Unit = NonNullable<Form<'createInventoryItem'>['unit']>;

/** A line of the store. Its quantity is what its movements add up to. */
export interface StockItem {
  id: string;
  name: string;
  sku: string;
  category?: string | null;
  unit: Unit;
  quantity: number;
  reorderLevel: number;
  /** In Birr, as all amounts here. */
  unitCost: string;
  value?: string | null;
  storeLocation?: string | null;
  needsReorder: boolean;
}

export interface StockMovement {
  id: string;
  kind: MovementKind;
  quantity: number;
  reason: string;
  issuedTo?: string | null;
  movedOn: string;
  balanceAfter: number;
}

export interface Stock {
  items: StockItem[];
  lowCount: number;
  totalValue: string;
}

/** What every change at this desk touches. */
export const OPERATIONS = ['operations'];

export const stockQuery = (search = '', lowOnly = false) => ({
  queryKey: ['operations', 'stock', search, lowOnly],
  queryFn: () =>
    operations.stock<Stock>({ search: search || undefined, lowOnly: lowOnly ? 'true' : undefined }),
});

/** The movements of one item, the newest first, with its balance as of now. */
export const movementsQuery = (itemId: string) => ({
  queryKey: ['operations', 'stock-item', itemId],
  queryFn: async () => {
    const { quantity, movements } = await operations.stockItem<StockItem & { movements: StockMovement[] }>(
      itemId,
    );
    return { quantity, items: movements };
  },
});

export const MOVEMENTS: readonly {
  value: MovementKind;
  label: string;
  detail: string;
  /** It can take out no more than there is. */
  takesOut?: true;
}[] = [
  { value: 'IN', label: 'In', detail: 'A delivery or a return' },
  { value: 'OUT', label: 'Out', detail: 'Issued', takesOut: true },
  { value: 'ADJUSTMENT', label: 'Adjustment', detail: 'A recount' },
  { value: 'WRITE_OFF', label: 'Write-off', detail: 'Damaged or expired', takesOut: true },
  { value: 'TRANSFER', label: 'Transfer', detail: 'To another store', takesOut: true },
];

export const UNITS = (['PIECE', 'BOX', 'PACKET', 'REAM', 'LITRE', 'KILOGRAM', 'METRE'] satisfies Unit[]).map(
  value => ({ value, label: value === 'BOX' ? 'Boxes' : `${humanise(value)}s` }),
);

/** "12 piece" */
export const countLine = (quantity: number, unit: Unit) => `${quantity} ${humanise(unit).toLowerCase()}`;
