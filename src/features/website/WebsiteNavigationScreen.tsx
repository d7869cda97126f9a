/*
 * Arranges the links of the website's three menus: adding, moving, showing or hiding, editing and
 * removing them. `menuQuery` delivers the links of all places in one list, and `linksAt` picks out
 * those of each card. Moving, hiding and removing go through changes that touch that same query,
 * while adding and editing happen in `MenuItemSheet`. Moving and hiding share a lock, because
 * several of these actions send a link's position along and must not start from an outdated one.
 */
import { useQuery } from '@tanstack/react-query';
import { StyleSheet, View } from 'react-native';
import { cms } from '@/client/endpoints/cms';
import type { SITE_MENU_LOCATIONS } from '@/schemas/website';
import { useCan } from '@/shell/access';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { goneFrom, oneOf } from '@/ui/schoolLists';
import { Screen } from '@/ui/Screen';
import { Text } from '@/ui/Text';
import { space, usePalette } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { MenuItemSheet, menuQuery, type MenuItem, type MenuPlace } from './MenuItemSheet';
import { bodyOf, endOf, linksAt, moved } from './menu';

/**
 * The cards appear in this order. `at` is typed by the schema's list of locations, so a misspelt
 * one does not compile; it both selects the links of a card and becomes the `location` of a link
 * added there.
 */
const LOCATIONS: readonly { at: (typeof SITE_MENU_LOCATIONS)[number]; title: string; hint: string }[] = [
  {
    at: 'HEADER',
    title: 'Top of every page',
    hint: 'The main menu. Keep it short; five or six links.',
  },
  {
    at: 'FOOTER',
    title: 'Foot of every page',
    hint: 'Policies, contact, the things people look for last.',
  },
  { at: 'QUICK_LINKS', title: 'Quick links', hint: 'Shortcuts shown on the home page.' },
];

/** The links of the website, in the order in which visitors see them. */
export function WebsiteNavigationScreen() {
  const menu = useQuery(menuQuery);
  const can = useCan();
  // Covers adding, moving, hiding and editing. Removing asks for `cms:delete` on its own, so
  // somebody may have either right without the other, and a link without buttons is simply read.
  const mayChange = can('cms:update');
  const adding = useSheet<MenuPlace>();
  const editing = useSheet<MenuItem>(oneOf(menu));
  const removing = useSheet<MenuItem>();

  // Shared by the three changes below, since each of them alters the one list that the cards are
  // drawn from.
  const touches = [menuQuery.queryKey];
  // Receives the ids with their new `sortOrder`, as worked out by `moved` from the links of one
  // menu. There is no `done` message: the link seen in its new place says enough, and just a
  // failure is reported.
  const reorder = useChange((items: { id: string; sortOrder: number }[]) => cms.reorderMenu(items), {
    touches,
    waits: true,
    failed: 'Order not saved',
  });
  const turn = useChange(
    async (item: MenuItem) => {
      // The whole link is sent, so it has to be the one that the school holds now.
      const now = (await oneOf(menu)(item)) ?? item;
      // The order of the spread matters: `isVisible` has to come after `bodyOf(now)` to override
      // it. It is the opposite of what the pressed row showed, not of `now`: if the button said
      // “Hide” and somebody else has hidden the link meanwhile, `false` is sent and it stays
      // hidden, as the button promised. Where the fresh look finds nothing, the link from the
      // screen is used.
      await cms.updateMenuItem(item.id, { ...bodyOf(now), isVisible: !item.isVisible });
    },
    { touches, waits: true, failed: 'Not changed' },
  );
  // Showing and editing send a link's place, too: the one that it has once it stopped moving.
  const isChanging = reorder.busy || turn.busy;
  // Not part of `isChanging`: a removal sends an id and a reason but no position, so it need not
  // wait for a move to end. `about` ties the change to the link's id, which keeps the removal of
  // one link distinct from that of another.
  const remove = useChange(
    ({ id, reason }: { id: string; reason: string }) => cms.removeMenuItem(id, reason),
    { about: ({ id }) => id, lookUp: goneFrom(menuQuery), touches, done: 'Link removed' },
  );

  // The sheets open over whichever menu was used. For a new link `place` says where it goes; an
  // existing one is passed as both `item` and `place`, since it carries its own location and
  // order. `removing` hands over the `id` for the request and the `label` for the title.
  return (
    <Screen title="Menus" shows={[menu]} gap="lg">
      <Text variant="footnote" tone="secondary">
        The links at the top and foot of the school’s website, in the order visitors see them.
      </Text>
      <Reading of={menu}>
        {({ items }) =>
          LOCATIONS.map(({ at, title, hint }) => {
            // Positions count within one menu, not within `items`. In a menu of three the arrows
            // ask for a step of −1 or 1 from place 0, 1 or 2; “↑” is off at 0 and “↓” at 2, so
            // `moved` is not asked to leave the list. With a single link 0 is also the last place,
            // and both are off. `endOf(links)` gives an added link its order behind these.
            const links = linksAt(items, at);
            return (
              <Card key={at} style={styles.card}>
                <View style={styles.header}>
                  <View style={styles.title}>
                    <Text variant="headline" role="heading">
                      {title}
                    </Text>
                    <Text variant="footnote" tone="secondary">
                      {hint}
                    </Text>
                  </View>
                  {mayChange && (
                    <Button
                      compact
                      variant="tinted"
                      icon="plus"
                      label="Add"
                      onPress={() => adding.open({ location: at, sortOrder: endOf(links) })}
                    />
                  )}
                </View>
                {!links.length && <Text tone="secondary">No links here.</Text>}
                {links.map((item, place) => (
                  <MenuLink key={item.id} item={item}>
                    {mayChange && (
                      <>
                        <Step
                          label="↑"
                          disabled={place === 0 || isChanging}
                          onPress={() => reorder.run(moved(links, place, -1))}
                        />
                        <Step
                          label="↓"
                          disabled={place === links.length - 1 || isChanging}
                          onPress={() => reorder.run(moved(links, place, 1))}
                        />
                        <Step
                          label={item.isVisible ? 'Hide' : 'Show'}
                          disabled={isChanging}
                          onPress={() => turn.run(item)}
                        />
                        <Step label="Edit" disabled={isChanging} onPress={() => editing.open(item)} />
                      </>
                    )}
                    {can('cms:delete') && <Step label="Remove" onPress={() => removing.open(item)} />}
                  </MenuLink>
                ))}
              </Card>
            );
          })
        }
      </Reading>
      {adding.show((place, close) => (
        <MenuItemSheet place={place} onClose={close} />
      ))}
      {editing.show((item, close) => (
        <MenuItemSheet item={item} place={item} onClose={close} />
      ))}
      {removing.show(({ id, label }, close) => (
        <ReasonSheet
          onClose={close}
          title={`Remove “${label}”`}
          description="The link comes off the website straight away. The page it pointed to is not touched."
          confirmLabel="Remove it"
          destructive
          placeholder="The admissions page is linked from the header now"
          onConfirm={reason => remove.send({ id, reason })}
        />
      ))}
    </Screen>
  );
}

/**
 * Draws one link; the buttons come in as `children`, so rights and changes stay with the screen.
 * An arrow before the label marks a link that has a parent. A page takes precedence over an
 * external address: the slug `admissions` with `opensInNewTab` reads “/admissions · opens in a new
 * tab”. The pills are independent, so a hidden link to an unpublished page shows both.
 */
function MenuLink({ item, children }: { item: MenuItem; children: React.ReactNode }) {
  // Read while rendering, as the style sheet below is built once when the module loads and could
  // not follow a change of palette.
  const { separator } = usePalette();
  const { label, parentId, isVisible, page, externalUrl, opensInNewTab } = item;
  return (
    <View style={[styles.link, { borderTopColor: separator }]}>
      <View style={styles.name}>
        <Text style={styles.label}>{(parentId ? '↳ ' : '') + label}</Text>
        {!isVisible && <Pill label="Hidden" />}
        {page && page.status !== 'PUBLISHED' && <Pill tone="caution" label="Page not published" />}
      </View>
      <Text variant="footnote" tone="secondary">
        {(page ? `/${page.slug}` : (externalUrl ?? '')) + (opensInNewTab ? ' · opens in a new tab' : '')}
      </Text>
      <View style={styles.steps}>{children}</View>
    </View>
  );
}

type StepProps = { label: string; disabled?: boolean; onPress: () => void };

/**
 * The props are spread last and would win over the look set here, but `StepProps` lets in neither
 * `variant` nor `style`.
 */
const Step = (step: StepProps) => <Button compact variant="plain" style={styles.step} {...step} />;

/**
 * The negative margin of `steps` equals the side padding of a `step`, so the first label lines up
 * with the text above it. The minimum width of 44 gives the single-character arrows room for a
 * finger.
 */
const styles = StyleSheet.create({
  card: { gap: space.md },
  header: { flexDirection: 'row', alignItems: 'flex-start', gap: space.md },
  title: { flex: 1, gap: 2 },
  link: { gap: 2, paddingTop: space.md, borderTopWidth: StyleSheet.hairlineWidth },
  name: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.sm },
  label: { maxWidth: '100%' },
  steps: { flexDirection: 'row', flexWrap: 'wrap', marginHorizontal: -space.sm },
  step: { minWidth: 44, paddingHorizontal: space.sm },
});
