/*
 * Edits the filters of the trail without holding any state of its own. The values come in through
 * filters, each field reports only its own key, and the caller merges that and hands the result
 * back, which is why Done merely closes the sheet. Clearing reports a whole set of usual filters
 * instead, with the dates counted from today.
 */
import type { audit } from '@/client/endpoints/audit';
import { localDate } from '@/device/clock';
import { Button } from '@/ui/Button';
import { DateField } from '@/ui/DateField';
import { plural } from '@/ui/numbers';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { humanise } from '@/ui/words';
import { OUTCOMES, usualFilters, type TrailFilters } from './trail';

/**
 * The two dates bound each other: with From on 10 May, To has 10 May as its minimum. A date that
 * is taken away is reported as an empty text, which also lifts the bound from the other field.
 */
type FilterSheetProps = {
  /**
   * The filters in effect, not just the picked ones, so each field has a value to show.
   */
  filters: TrailFilters;
  /** Takes effect at once. */
  onChange: (changed: Partial<TrailFilters>) => void;
  /**
   * Undefined until loaded. The list then offers only "Anybody".
   */
  actors?: Awaited<ReturnType<typeof audit.actors>>['items'];
  /**
   * Typed by what the endpoint returns, so a change there shows up here when compiling.
   */
  facets?: Awaited<ReturnType<typeof audit.facets>>;
  onClose: () => void;
};

/** Narrows the trail. */
export const FilterSheet = ({
  filters,
  onChange,
  actors = [],
  facets = { modules: [], actions: [] },
  onClose,
}: FilterSheetProps) => (
  <Sheet onClose={onClose} title="Filter the trail" footer={<Button label="Done" onPress={onClose} />}>
    <SelectField
      label="Person"
      options={[
        { value: '', label: 'Anybody' },
        ...actors.map(({ id, name, events }) => ({
          value: id,
          label: name,
          detail: plural(events, 'event'),
        })),
      ]}
      value={filters.actorId}
      onChange={actorId => onChange({ actorId })}
    />
    <SelectField
      label="Area"
      options={[
        { value: '', label: 'Anywhere' },
        ...facets.modules.map(({ value, events }) => ({
          value,
          label: humanise(value),
          detail: plural(events, 'event'),
        })),
      ]}
      value={filters.module}
      onChange={module => onChange({ module })}
    />
    <SelectField
      label="Action"
      options={[
        { value: '', label: 'Any action' },
        ...facets.actions.map(({ value }) => ({ value, label: humanise(value) })),
      ]}
      value={filters.action}
      onChange={action => onChange({ action })}
    />
    <SelectField
      label="Outcome"
      options={OUTCOMES}
      value={filters.outcome}
      onChange={outcome => onChange({ outcome })}
    />
    <DateField
      label="From"
      clearable
      maximum={filters.to || undefined}
      value={filters.from}
      onChange={from => onChange({ from: from ?? '' })}
    />
    <DateField
      label="To"
      clearable
      minimum={filters.from || undefined}
      value={filters.to}
      onChange={to => onChange({ to: to ?? '' })}
    />
    <Button variant="plain" label="Clear filters" onPress={() => onChange(usualFilters(localDate()))} />
  </Sheet>
);
