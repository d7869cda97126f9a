/*
 * A sheet with the form for adding or editing one event of the website. The presence of an event
 * decides between the two: its id goes to useSave along with both the create and the update call,
 * and changes the title and the closing message. formOf turns the event into form values, and body
 * turns them back into what is sent. When a save fails, fieldProblems turns the failure into
 * messages shown at the individual fields, and when it succeeds the sheet closes.
 */
import { useState } from 'react';
import { cms, type SiteContentStatus } from '@/client/endpoints/cms';
import { fieldProblems } from '@/client/fieldProblems';
import { SITE_EVENT_CATEGORIES } from '@/schemas/website';
import { Button } from '@/ui/Button';
import { DateTimeField } from '@/ui/DateTimeField';
import { Field } from '@/ui/Field';
import { readCount } from '@/ui/figure';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { SwitchField } from '@/ui/SwitchRow';
import { useForm } from '@/ui/useForm';
import { useSave } from '@/ui/useSave';
import { missingOf, StillMissing } from '@/ui/StillMissing';
import { humanise } from '@/ui/words';
import { fixedSlug } from './slugify';

/**
 * Derived from the list of categories, so a category added there becomes valid here and, through
 * KINDS, appears in the choice without further changes.
 */
type EventKind = (typeof SITE_EVENT_CATEGORIES)[number];

/** Something that the public is invited to. */
export interface SiteEvent {
  id: string;
  title: string;
  /** Its address below the site's. */
  slug: string | null;
  description?: string | null;
  location?: string | null;
  category: EventKind;
  status: SiteContentStatus;
  startsAt: string;
  endsAt: string | null;
  /** Families can sign up on the website. */
  allowsRegistration: boolean;
  /** How many places there are; null for no limit. */
  capacity: number | null;
  registeredCount: number;
}

/**
 * The key begins with 'cms', the same prefix that the save below names in touches.
 */
export const eventsQuery = {
  queryKey: ['cms', 'events'],
  queryFn: () => cms.events<{ items: SiteEvent[] }>(),
};

const KINDS = SITE_EVENT_CATEGORIES.map(value => ({
  value,
  label: value === 'ADMISSION' ? 'Admissions' : humanise(value),
}));

/**
 * Gives each field a value it can show: missing text becomes an empty string, while missing dates
 * stay null. The capacity is edited as text, so 40 becomes "40" and no limit becomes a blank
 * field.
 */
const formOf = (event?: SiteEvent) => ({
  title: event?.title ?? '',
  startsAt: event?.startsAt ?? null,
  endsAt: event?.endsAt ?? null,
  location: event?.location ?? '',
  category: event?.category ?? ('OTHER' as EventKind),
  description: event?.description ?? '',
  allowsRegistration: event?.allowsRegistration ?? false,
  places: event?.capacity ? String(event.capacity) : '',
});

type EventSheetProps = {
  /** None to add one. */
  event?: SiteEvent;
  onClose: () => void;
};

export function EventSheet({ event, onClose }: EventSheetProps) {
  const [form, set] = useForm(() => formOf(event));
  /** A second attempt gives the event the same address, by which it is found when the first one had arrived. */
  const [openedAt] = useState(Date.now);
  const id = event?.id;
  // An event that has an address keeps it even when its title changes, so links to it go on
  // working. Otherwise the address is made from the title and the moment the sheet was opened,
  // which stays the same across renders because Date.now is passed to useState as an initialiser
  // and runs only once.
  const slug = event?.slug || fixedSlug(form.title, 'event', openedAt);
  const { title, startsAt, endsAt, location, category, description, allowsRegistration, places } = form;

  const save = useSave({
    list: eventsQuery,
    id,
    // The start comes in as an argument because the form's own may be null; the parameter hides
    // that one and is known to be a string. The capacity is sent only while registration is
    // allowed: blank places give null, for no limit, and "40" goes through readCount. With
    // registration off the key is left out altogether.
    body: (startsAt: string) => ({
      ...{ title, slug, startsAt, category, allowsRegistration, description, location, endsAt },
      ...(allowsRegistration && { capacity: places.trim() ? readCount(places) : null }),
    }),
    add: cms.createEvent,
    update: cms.updateEvent,
    // The address is what tells an added event from the others, which is why it must not change
    // between two attempts.
    isIt: (added, sent) => added.slug === sent.slug,
    touches: [['cms']],
    done: id ? 'Saved' : ['Added as a draft', 'Publish it when you are ready.'],
    failed: 'Not saved',
    onDone: onClose,
  });
  // The messages go by the names that are sent, so the one for capacity is shown at the Places
  // field.
  const problems = fieldProblems(save.failure);

  // Save needs a start and at least three characters in the title, not counting spaces around it:
  // " ab " is still too short. The start is tested again in onPress because the disabled prop does
  // not narrow its type, and save.run takes a string.
  return (
    <Sheet
      onClose={onClose}
      title={id ? 'Edit the event' : 'Add an event'}
      footer={
        <>
          <StillMissing fields={missingOf({ 'What is it': title, Starts: startsAt ?? '' })} />
          <Button
            label="Save"
            disabled={title.trim().length < 3 || !startsAt}
            busy={save.busy}
            onPress={() => startsAt && save.run(startsAt)}
          />
        </>
      }
    >
      <Field
        required
        label="What is it"
        atLeast={3}
        problem={problems.title}
        value={title}
        onChangeText={text => set({ title: text })}
      />
      <DateTimeField
        required
        label="Starts"
        problem={problems.startsAt}
        value={startsAt}
        onChange={moment => set({ startsAt: moment })}
      />
      <DateTimeField
        label="Ends"
        problem={problems.endsAt}
        value={endsAt}
        onChange={moment => set({ endsAt: moment })}
      />
      <Field
        label="Where"
        hint="Optional."
        problem={problems.location}
        value={location}
        onChangeText={text => set({ location: text })}
      />
      <SelectField label="Kind" options={KINDS} value={category} onChange={kind => set({ category: kind })} />
      <Field
        multiline
        label="Description"
        hint="Optional."
        problem={problems.description}
        value={description}
        onChangeText={text => set({ description: text })}
      />
      <SwitchField
        title="People can register"
        detail="Families sign up from the website."
        value={allowsRegistration}
        onChange={can => set({ allowsRegistration: can })}
      />
      {allowsRegistration && (
        <Field
          label="Places"
          hint="Leave blank for no limit."
          figure="count"
          problem={problems.capacity}
          value={places}
          onChangeText={text => set({ places: text })}
        />
      )}
    </Sheet>
  );
}
