/*
 * Lists the pages of the website and creates new ones. `pagesQuery` feeds the rows and also tells
 * the sheet whether a first page is being made. `NewPageSheet` keeps its own fields, derives the
 * address from the title and creates the page without blocks. It then leads to the editor, the
 * same place a tapped row goes to, where blocks are added and the page is published.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useState } from 'react';
import { path } from '@/client/adapter';
import { cms } from '@/client/endpoints/cms';
import { fieldProblems } from '@/client/fieldProblems';
import { Button } from '@/ui/Button';
import { formatDate } from '@/ui/dates';
import { Fab } from '@/ui/Fab';
import { Field } from '@/ui/Field';
import { formatNumber } from '@/ui/numbers';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { SwitchField } from '@/ui/SwitchRow';
import { Text } from '@/ui/Text';
import { useSave } from '@/ui/useSave';
import { useSheet } from '@/ui/useSheet';
import { pagesQuery } from './pages';
import { addressFrom, addressSoFar } from './slugify';
import { StatusPill } from './StatusPill';

/** All pages of the website. */
export function WebsitePagesScreen() {
  const pages = useQuery(pagesQuery);
  const adding = useSheet();
  // `otherwise` words the statuses that the pill does not name itself: `ARCHIVED` becomes
  // “Archived”, another one “Draft”. The home page is marked twice, by its icon and by “· home”
  // after the title.
  return (
    <>
      <Screen title="Pages" shows={[pages]} gap="lg">
        <Text variant="footnote" tone="secondary">
          Everything on the school’s website that is not news, an event or a photograph.
        </Text>
        <Reading
          of={pages}
          empty={{
            icon: 'doc',
            title: 'No pages yet',
            detail: 'Start with a home page. Everything else — about, admissions, contact — can follow.',
          }}
        >
          {({ items }) => (
            <Section>
              {items.map(({ id, title, slug, status, isHome, viewCount, updatedAt }) => (
                <Row
                  key={id}
                  icon={isHome ? 'home' : 'doc'}
                  hue="cyan"
                  title={title + (isHome ? ' · home' : '')}
                  detail={`/${slug} · ${formatNumber(viewCount)} views · changed ${formatDate(updatedAt)}`}
                  accessory={
                    <StatusPill status={status} otherwise={status === 'ARCHIVED' ? 'Archived' : 'Draft'} />
                  }
                  onPress={() => router.push(path('/website/pages', id))}
                />
              ))}
            </Section>
          )}
        </Reading>
      </Screen>
      <Fab icon="plus" label="New page" onPress={() => adding.open()} />
      {adding.show((_, close) => (
        <NewPageSheet isFirst={!pages.data?.items.length} onClose={close} />
      ))}
    </>
  );
}

/**
 * `as const` keeps the values as literals, and the type of `template` is taken from them. A layout
 * added here is thereby accepted by the state and offered in the field at once.
 */
const LAYOUTS = [
  { value: 'STANDARD', label: 'Standard page' },
  { value: 'LANDING', label: 'Landing page' },
  { value: 'CONTACT', label: 'Contact page' },
  { value: 'GALLERY', label: 'Gallery' },
] as const;

/**
 * Used for the address derived from the title, for the one typed by hand and for the one sent.
 * With differing limits the address could be cut once more on sending and differ from what the
 * field showed.
 */
const LONGEST_ADDRESS = 60;

type NewPageSheetProps = {
  /** The site has no page yet. */
  isFirst: boolean;
  onClose: () => void;
};

function NewPageSheet({ isFirst, onClose }: NewPageSheetProps) {
  // The fields live in the sheet, so what has been typed lasts as long as the sheet is mounted.
  const [title, setTitle] = useState('');
  const [slug, setSlug] = useState('');
  const [template, setTemplate] = useState<(typeof LAYOUTS)[number]['value']>('STANDARD');
  // `isFirst` counts at the first render alone, since `useState` ignores later initial values. A
  // list that is read again while the sheet is open does not turn the switch somebody has set.
  const [isHome, setHome] = useState(isFirst);
  // `touches` names the prefix `['cms']`, wider than the list itself: by React Query's matching it
  // also covers `['cms', 'page', id]`, under which the editor reads a page.
  const create = useSave({
    list: pagesQuery,
    // An emptied address falls back to the title: “About us” with nothing in the address field is
    // sent as the address made from “About us”. One typed by hand goes through `addressFrom` here
    // as well, because until now it has just passed `addressSoFar`, which serves text still being
    // typed.
    body: () => ({ title, slug: addressFrom(slug || title, LONGEST_ADDRESS), template, isHome }),
    // A new page starts with an empty list of blocks. The list is added here and not in `body`, so
    // the update below does not send one and cannot empty a page that has blocks by then.
    add: (sent): Promise<{ id: string }> => cms.createPage({ ...sent, blocks: [] }),
    update: (id, sent) => cms.updatePage(id, sent).then(() => ({ id })),
    // Compares addresses, not titles. `sent.slug` is the finished address from `body`, not the raw
    // text of the field.
    isIt: (added, sent) => added.slug === sent.slug,
    touches: [['cms']],
    done: ['Page created', 'Add some blocks and publish it when you are ready.'],
    failed: 'Not created',
    onDone: onClose,
    leave: ({ id }) => router.push(path('/website/pages', id)),
  });
  const problems = fieldProblems(create.failure);
  // The button counts the trimmed title and wants two characters: “ A ” leaves one and stays
  // disabled.
  return (
    <Sheet
      onClose={onClose}
      title="New page"
      footer={
        <Button label="Create" disabled={title.trim().length < 2} busy={create.busy} onPress={create.run} />
      }
    >
      <Field
        required
        label="Page title"
        placeholder="About us"
        problem={problems.title}
        value={title}
        onChangeText={text => {
          setTitle(text);
          // The address follows the title with each keystroke, and this also replaces one typed by
          // hand. To choose a different address, the title has to be finished first.
          setSlug(addressFrom(text, LONGEST_ADDRESS));
        }}
      />
      <Field
        label="Address"
        hint="Where the page lives on the website."
        placeholder="about-us"
        verbatim
        problem={problems.slug}
        value={slug}
        onChangeText={text => setSlug(addressSoFar(text, LONGEST_ADDRESS))}
      />
      <SelectField label="Layout" options={LAYOUTS} value={template} onChange={setTemplate} />
      <SwitchField
        title="Make this the home page"
        detail="The page served at the top of the site. Only one may be."
        value={isHome}
        onChange={setHome}
      />
    </Sheet>
  );
}
