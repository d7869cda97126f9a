/*
 * Adds a link to the website's menu or edits one. The fields start from `item`, or blank without
 * it, and from then on live in the sheet's own state. On each render they are gathered into
 * `body`, which both decides whether the button can be pressed and is what gets sent. When the
 * save is done the sheet closes through `onClose`; if it fails, the problems found in the failure
 * appear at the label and the address.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { cms } from '@/client/endpoints/cms';
import { fieldProblems } from '@/client/fieldProblems';
import type { SITE_MENU_LOCATIONS } from '@/schemas/website';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { SwitchField } from '@/ui/SwitchRow';
import { useSave } from '@/ui/useSave';
import { pagesQuery } from './pages';

/** A link of the website. It leads to one of the school's pages or to an address, never to both. */
export interface MenuItem {
  id: string;
  location: (typeof SITE_MENU_LOCATIONS)[number];
  label: string;
  /**
   * The sheet sends null for this or for `externalUrl`, depending on the chosen target.
   */
  pageId: string | null;
  page: { slug: string; status: string } | null;
  externalUrl: string | null;
  /** The link under which it stands. */
  parentId: string | null;
  sortOrder: number;
  opensInNewTab: boolean;
  isVisible: boolean;
}

/**
 * Key and reading are kept together because the sheet needs both: the whole as the list its link
 * belongs to, the key alone for what a save touches.
 */
export const menuQuery = { queryKey: ['cms', 'menu'], queryFn: () => cms.menu<{ items: MenuItem[] }>() };

/** Where a new link is to stand. */
export type MenuPlace = Pick<MenuItem, 'location' | 'sortOrder'>;

const TARGETS = [
  { value: 'page', label: 'One of the school’s pages' },
  { value: 'address', label: 'Another address' },
] as const;

type MenuItemSheetProps = {
  /** None for a new one. */
  item?: MenuItem;
  /**
   * Counts for an edited link too: `location` and `sortOrder` are sent from here and not from
   * `item`, so a link that is to stay where it is needs its own place passed in.
   */
  place: MenuPlace;
  onClose: () => void;
};

export function MenuItemSheet({ item, place, onClose }: MenuItemSheetProps) {
  const [label, setLabel] = useState(item?.label ?? '');
  // An item without an address opens as a page link, even if its `pageId` is null. Then a page has
  // to be chosen before it can be saved.
  const [target, setTarget] = useState<(typeof TARGETS)[number]['value']>(
    item?.externalUrl ? 'address' : 'page',
  );
  // Page and address are kept side by side, so switching the target back and forth loses neither;
  // `body` sends the selected one.
  const [pageId, setPageId] = useState(item?.pageId ?? null);
  const [address, setAddress] = useState(item?.externalUrl ?? '');
  const [opensInNewTab, setOpensInNewTab] = useState(item?.opensInNewTab ?? false);
  const pages = useQuery(pagesQuery);
  // Empty until the pages have arrived. Unpublished pages can be chosen as well and are told apart
  // by their detail.
  const choices = (pages.data?.items ?? []).map(({ id, title, slug, status }) => ({
    value: id,
    label: title,
    detail: status === 'PUBLISHED' ? `/${slug}` : 'Not published',
  }));

  // Trimming turns a label or an address of mere spaces into an empty one, which keeps the button
  // disabled. `parentId` and `isVisible` have no field here and are carried over from the item, so
  // editing a hidden link leaves it hidden. A new link is visible and stands under no other.
  const body = {
    location: place.location,
    label: label.trim(),
    pageId: target === 'page' ? pageId : null,
    externalUrl: target === 'address' ? address.trim() : null,
    parentId: item?.parentId ?? null,
    sortOrder: place.sortOrder,
    opensInNewTab,
    isVisible: item?.isVisible ?? true,
  };
  const save = useSave({
    list: menuQuery,
    id: item?.id,
    body: () => body,
    add: cms.addMenuItem,
    update: cms.updateMenuItem,
    // The sheet knows no id for a new link, so these four values identify it. They are compared
    // with what was sent, not with what was typed: "News " goes out as "News" and is recognised as
    // that.
    isIt: (added, sent) =>
      added.location === sent.location &&
      added.label === sent.label &&
      added.pageId === sent.pageId &&
      added.externalUrl === sent.externalUrl,
    touches: [menuQuery.queryKey],
    done: [item ? 'Link saved' : 'Link added', 'The website shows it straight away.'],
    failed: 'Not saved',
    onDone: onClose,
  });
  const problems = fieldProblems(save.failure);

  return (
    <Sheet
      onClose={onClose}
      title={item ? `Edit “${item.label}”` : 'Add a link'}
      footer={
        <Button
          label={item ? 'Save' : 'Add it'}
          disabled={!body.label || !(body.pageId || body.externalUrl)}
          busy={save.busy}
          onPress={save.run}
        />
      }
    >
      <Field
        required
        label="Label"
        maxLength={80}
        placeholder="Admissions"
        problem={problems.label}
        value={label}
        onChangeText={setLabel}
      />
      <SelectField label="Goes to" options={TARGETS} value={target} onChange={setTarget} />
      {target === 'page' ? (
        <SelectField
          required
          label="Page"
          placeholder="Choose…"
          options={choices}
          value={pageId}
          onChange={setPageId}
        />
      ) : (
        <Field
          required
          label="Address"
          hint="A full address, or a path on this site such as /news."
          placeholder="https://"
          verbatim
          keyboardType="url"
          problem={problems.externalUrl}
          value={address}
          onChangeText={setAddress}
        />
      )}
      <SwitchField title="Open in a new tab" value={opensInNewTab} onChange={setOpensInNewTab} />
    </Sheet>
  );
}
