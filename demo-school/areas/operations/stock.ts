import { randomUUID } from 'node:crypto';
import type { Form } from '@/client/adapter';
import { createInventoryItemSchema, stockMovementSchema } from '@/schemas';
import { fields, find, matches, refuse, type Area } from '../../area';
import { idOf } from '../../data/ids';
import { daysAfter } from '../../data/moments';

type Kind = Form<'stockMovement'>['kind'];

interface Item {
  id: string;
  name: string;
  sku: string;
  category: string | null;
  unit: NonNullable<Form<'createInventoryItem'>['unit']>;
  quantity: number;
  reorderLevel: number;
  unitCost: string;
  storeLocation: string | null;
}

interface Movement {
  id: string;
  itemId: string;
  kind: Kind;
  quantity: number;
  reason: string;
  issuedTo: string | null;
  movedOn: string;
  balanceAfter: number;
}

const TAKES_OUT: readonly Kind[] = ['OUT', 'WRITE_OFF', 'TRANSFER'];

const ITEMS: readonly [
  sku: string,
  name: string,
  string | null,
  Item['unit'],
  number,
  number,
  string,
  string,
][] = [
  ['CHK-W', 'Chalk, white', 'Stationery', 'BOX', 14, 20, '85', 'Main store, shelf 2'],
  ['CHK-C', 'Chalk, coloured', 'Stationery', 'BOX', 9, 4, '110', 'Main store, shelf 2'],
  ['EXB-80', 'Exercise books, 80 page', 'Stationery', 'PIECE', 1240, 300, '32.50', 'Main store'],
  ['PAP-A4', 'Paper, A4', 'Stationery', 'REAM', 46, 15, '640', 'Copy room'],
  ['SOAP', 'Liquid soap', 'Cleaning', 'LITRE', 6, 10, '145', 'Yard store'],
  ['TEFF', 'Teff flour for the kitchen', 'Kitchen', 'KILOGRAM', 180, 100, '118.75', 'Kitchen'],
  ['BALL-5', 'Footballs, size 5', null, 'PIECE', 7, 0, '900', 'Sports room'],
];

/** The store: what is in it, and how it came and went. */
const stock: Area = ({ now, get, post }) => {
  const items: Item[] = [];
  /** The newest first. */
  const movements: Movement[] = [];

  const move = (
    item: Item,
    {
      kind,
      quantity,
      reason,
      issuedTo = null,
    }: Pick<Movement, 'kind' | 'quantity' | 'reason'> & {
      issuedTo?: string | null;
    },
    daysAgo = 0,
  ) => {
    if (TAKES_OUT.includes(kind) && quantity > item.quantity) {
      refuse('CONFLICT', `There are only ${item.quantity}.`);
    }
    // A recount says how many there are.
    if (kind === 'ADJUSTMENT') item.quantity = quantity;
    else item.quantity += TAKES_OUT.includes(kind) ? -quantity : quantity;
    movements.unshift({
      id: randomUUID(),
      itemId: item.id,
      kind,
      quantity,
      reason,
      issuedTo,
      movedOn: daysAfter(now(), -daysAgo),
      balanceAfter: item.quantity,
    });
  };

  for (const [sku, name, category, unit, quantity, reorderLevel, unitCost, storeLocation] of ITEMS) {
    const item: Item = {
      id: idOf('stock', sku),
      name,
      sku,
      category,
      unit,
      quantity: 0,
      reorderLevel,
      unitCost,
      storeLocation,
    };
    items.push(item);
    move(item, { kind: 'IN', quantity: quantity + 6, reason: 'Opening count' }, 80);
    move(item, { kind: 'OUT', quantity: 5, reason: 'For the new term', issuedTo: 'Grade 5 classroom' }, 20);
    move(item, { kind: 'WRITE_OFF', quantity: 1, reason: 'Got wet in the rain' }, 3);
  }

  const worth = ({ quantity, unitCost }: Item) => quantity * Number(unitCost);
  const isLow = ({ quantity, reorderLevel }: Item) => quantity <= reorderLevel;
  const describe = (item: Item) => ({ ...item, value: worth(item).toFixed(2), needsReorder: isLow(item) });

  get('/operations/stock', { query: fields('search', 'lowOnly'), can: 'inventory:view' }, ({ query }) => ({
    items: items
      .filter(item => matches(query.search, item.name, item.sku))
      .filter(item => query.lowOnly !== 'true' || isLow(item))
      .map(describe),
    lowCount: items.filter(isLow).length,
    totalValue: items.reduce((sum, item) => sum + worth(item), 0).toFixed(2),
  }));
  get('/operations/stock/:id', { can: 'inventory:view' }, ({ params }) => {
    const item = find(items, params.id, 'item');
    return { ...describe(item), movements: movements.filter(({ itemId }) => itemId === item.id) };
  });
  post(
    '/operations/stock',
    { can: 'inventory:create', body: createInventoryItemSchema },
    ({
      body: { name, sku, category = null, unit, reorderLevel, unitCost, storeLocation = null, ...body },
    }) => {
      if (items.some(item => item.sku === sku)) refuse('CONFLICT', `${sku} is another item’s code.`);
      const item = {
        id: randomUUID(),
        name,
        sku,
        category,
        unit,
        quantity: 0,
        reorderLevel,
        unitCost,
        storeLocation,
      };
      items.push(item);
      if (body.openingQuantity) {
        move(item, { kind: 'IN', quantity: body.openingQuantity, reason: 'Opening count' });
      }
      return describe(item);
    },
  );
  post(
    '/operations/stock/:id/movements',
    { can: 'inventory:update', body: stockMovementSchema },
    ({ params, body }) => move(find(items, params.id, 'item'), body),
  );
};

export default stock;
