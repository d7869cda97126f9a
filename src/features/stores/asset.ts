import type { Form } from '@/client/adapter';
import { operations } from '@/client/endpoints/operations';
import { choicesOf } from '@/ui/lists';
import type { Tone } from '@/ui/tone';

export type Condition = NonNullable<Form<'createAsset'>['condition']>;
export type MaintenanceKind = NonNullable<Form<'assetMaintenance'>['kind']>;

/** Something that the school owns. What it cost never changes; what it is worth does. */
export interface Asset {
  id: string;
  name: string;
  /** The school gives it when the asset is added. */
  assetTag: string;
  category?: string | null;
  location?: string | null;
  photoUrl?: string | null;
  cost: string;
  currentValue: string;
  condition: Condition;
  status: string;
  purchasedOn?: string | null;
}

/** A fault, a repair or a service. */
export interface Maintenance {
  id: string;
  kind: MaintenanceKind;
  description: string;
  reportedOn: string;
  completedOn?: string | null;
  cost: string;
  status: string;
}

export interface Assets {
  items: Asset[];
  totalCost: string;
}

export const assetsQuery = (search = '') => ({
  queryKey: ['operations', 'assets', search],
  queryFn: () => operations.assets<Assets>({ search: search || undefined }),
});

/** One asset, with what was done to it. */
export const assetQuery = (id: string) => ({
  queryKey: ['operations', 'asset', id],
  queryFn: async () => {
    const { maintenance, ...asset } = await operations.asset<Asset & { maintenance: Maintenance[] }>(id);
    return { asset, items: maintenance };
  },
});

const CONDITION_TONES: Record<Condition, Tone> = {
  NEW: 'positive',
  GOOD: 'positive',
  FAIR: 'accent',
  POOR: 'caution',
  UNSERVICEABLE: 'critical',
};
const STATUS_TONES: Partial<Record<string, Tone>> = {
  IN_USE: 'positive',
  IN_STORE: 'neutral',
  UNDER_REPAIR: 'caution',
  DISPOSED: 'neutral',
  LOST: 'critical',
};

export const toneOf = ({ status, condition }: Asset): Tone =>
  STATUS_TONES[status] ?? CONDITION_TONES[condition] ?? 'neutral';

export const CONDITIONS = choicesOf(Object.keys(CONDITION_TONES) as Condition[]);
