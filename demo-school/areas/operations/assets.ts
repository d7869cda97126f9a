/*
 * Keeps the list of what the school owns, with the repairs and other work done on it. Seeded and
 * newly entered assets pass through the same function, which gives them their tag and id.
 * Maintenance entries are held in a list of their own and point to an asset, and recording one
 * also sets that asset's status. The current value is not stored but worked out from cost, age and
 * yearly loss whenever an asset is shown.
 */
import { randomUUID } from 'node:crypto';
import type { Form } from '@/client/adapter';
import { assetMaintenanceSchema, createAssetSchema } from '@/schemas';
import { fields, find, matches, nextNumber, type Area } from '../../area';
import { filesOf } from '../../data/files';
import { idOf } from '../../data/ids';
import { daysAfter } from '../../data/moments';

interface Asset {
  id: string;
  name: string;
  assetTag: string;
  category: string | null;
  location: string | null;
  photoUrl: string | null;
  cost: string;
  /**
   * The share of the original cost lost each year, from 0 for things that keep their value.
   */
  depreciationPercent: number;
  condition: NonNullable<Form<'createAsset'>['condition']>;
  status: NonNullable<Form<'updateAsset'>['status']>;
  /**
   * Null when the day is not known, and then no value is taken off.
   */
  purchasedOn: string | null;
}

/**
 * Fields the form may leave out are required here, so a stored entry has them all.
 */
type Maintenance = Required<Pick<Form<'assetMaintenance'>, 'kind' | 'status' | 'description' | 'cost'>> & {
  id: string;
  assetId: string;
  reportedOn: string;
  /**
   * Null as long as the work is not finished.
   */
  completedOn: string | null;
  vendor: string | null;
};

/** What the school owns, and what was done to it. */
const assets: Area = school => {
  const { now, get, post } = school;
  const all: Asset[] = [];
  /** The newest first. */
  const maintenance: Maintenance[] = [];

  // The next tag is worked out from those in use, and the id from the tag. What the caller passes
  // is spread last, so it can replace the starting status, as the seeded projector does.
  const add = (asset: Omit<Asset, 'id' | 'assetTag' | 'status'> & Partial<Asset>) => {
    const tags = all.map(({ assetTag }) => assetTag);
    const assetTag = nextNumber('AST', tags);
    all.push({ id: idOf('asset', assetTag), assetTag, status: 'IN_USE', ...asset });
    return all.at(-1)!;
  };
  // The age is in days before now, and null stands for an unknown day of purchase.
  const own = (
    name: string,
    category: string | null,
    location: string | null,
    cost: string,
    age: number | null,
    more: Partial<Asset> = {},
  ) =>
    add({
      name,
      category,
      location,
      photoUrl: null,
      cost,
      depreciationPercent: 20,
      condition: 'GOOD',
      purchasedOn: age === null ? null : daysAfter(now(), -age),
      ...more,
    });
  // Its status is set by hand to agree with the unfinished repair below, because the seeded
  // entries do not go through the route that would set it.
  const projector = own('Projector, staff room', 'ICT', 'Staff room', '48000', 800, {
    status: 'UNDER_REPAIR',
    condition: 'FAIR',
  });
  own('Photocopier', 'ICT', 'Copy room', '215000', 420);
  own('Microscopes, set of twelve', 'Laboratory', 'Biology laboratory', '96000', 1500, { condition: 'POOR' });
  own('Water tank, 5,000 litres', null, 'Yard', '61500', null, { depreciationPercent: 0 });
  own('Football goals', 'Sports', null, '18000', 90, { condition: 'NEW', status: 'IN_STORE' });
  const repaired = { assetId: projector.id, kind: 'REPAIR', vendor: null } as const;
  // Listed from newest to oldest, the order that the route keeps by adding at the front.
  maintenance.push(
    {
      ...repaired,
      id: randomUUID(),
      description: 'The lamp goes out after ten minutes.',
      cost: '0',
      reportedOn: daysAfter(now(), -4),
      completedOn: null,
      status: 'IN_PROGRESS',
    },
    {
      ...repaired,
      id: randomUUID(),
      description: 'New fan',
      cost: '2400',
      reportedOn: daysAfter(now(), -200),
      completedOn: daysAfter(now(), -190),
      status: 'COMPLETED',
    },
  );

  const YEAR = 365 * 24 * 3_600_000;
  const describe = (asset: Asset) => {
    const { cost, depreciationPercent, purchasedOn } = asset;
    // Age in years of 365 days, as a fraction. A purchase date in the future counts as 0, so the
    // value cannot rise above the cost.
    const years = purchasedOn ? Math.max(0, now().getTime() - Date.parse(purchasedOn)) / YEAR : 0;
    // Takes the same share of the cost off each year. Something bought for 48000 at 20 percent is
    // worth 48000 * 0.6 = 28800.00 after two years and nothing after five; the inner limit stops
    // it from going below zero.
    return {
      ...asset,
      currentValue: (Number(cost) * Math.max(0, 1 - (years * depreciationPercent) / 100)).toFixed(2),
    };
  };

  // The total adds up what was paid for all assets, whatever the search and without any loss of
  // value: 438500.00 for the seeded ones.
  get('/operations/assets', { query: fields('search'), can: 'inventory:view' }, ({ query }) => ({
    items: all.filter(({ name, assetTag }) => matches(query.search, name, assetTag)).map(describe),
    totalCost: all.reduce((sum, { cost }) => sum + Number(cost), 0).toFixed(2),
  }));
  get('/operations/assets/:id', { can: 'inventory:view' }, ({ params }) => {
    const asset = find(all, params.id, 'asset');
    return { ...describe(asset), maintenance: maintenance.filter(({ assetId }) => assetId === asset.id) };
  });
  post(
    '/operations/assets',
    { can: 'inventory:create', body: createAssetSchema },
    ({ body: { name, category = null, location = null, cost, depreciationPercent, condition, ...body } }) => {
      const files = filesOf(school);
      // The new asset starts out as IN_USE, since the form's fields passed on here do not include
      // a status.
      return describe(
        add({
          name,
          category,
          location,
          photoUrl: body.photoFileId ? files.addressOf(files.find(body.photoFileId)) : null,
          cost,
          depreciationPercent,
          condition,
          purchasedOn: body.purchasedOn ?? null,
        }),
      );
    },
  );
  post(
    '/operations/assets/:id/maintenance',
    { can: 'inventory:update', body: assetMaintenanceSchema },
    ({ params, body: { completedOn = null, vendor = null, ...body } }) => {
      // Looked up before anything is stored, so an entry always belongs to an existing asset.
      const asset = find(all, params.id, 'asset');
      maintenance.unshift({ ...body, completedOn, vendor, id: randomUUID(), assetId: asset.id });
      // The entry just made decides: finished work puts the asset in use, and any other status
      // puts it under repair.
      asset.status = body.status === 'COMPLETED' ? 'IN_USE' : 'UNDER_REPAIR';
    },
  );
};

export default assets;
