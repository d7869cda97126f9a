/*
 * Edits one page of the website: its texts, search settings and blocks, its publication and its
 * earlier versions. The outer component reads the page and hands it to `PageEditor` once it is
 * there. From then on `useWorkingCopy` holds the draft that the fields show and `edit` changes,
 * while `usePageDesk` supplies the actions on that draft and the sheets they open. Saving and
 * publishing are separate steps in that order: a draft with unsaved changes cannot be published.
 * `isLocked` closes fields and buttons together while the desk is at work.
 */
import { useQuery, type UseQueryResult } from '@tanstack/react-query';
import { Keyboard, StyleSheet, View } from 'react-native';
import { cms, type PageBlock, type SitePage } from '@/client/endpoints/cms';
import { fieldProblems } from '@/client/fieldProblems';
import { useCan } from '@/shell/access';
import { useSignedIn } from '@/shell/session';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { formatDateTime } from '@/ui/dates';
import { Field } from '@/ui/Field';
import { Fields } from '@/ui/Fields';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { SwitchRow } from '@/ui/SwitchRow';
import { Text } from '@/ui/Text';
import { TickBar } from '@/ui/TickBar';
import { space } from '@/ui/tokens';
import { useOpenLink } from '@/ui/useOpenLink';
import { useReadAtOpening } from '@/ui/useReadAtOpening';
import { dotted } from '@/ui/words';
import { MediaField } from './MediaField';
import { PageBlocks } from './PageBlocks';
import { siteAddress } from './siteAddress';
import { StatusPill } from './StatusPill';
import { usePageDesk } from './usePageDesk';
import { useWorkingCopy } from './workingCopy';

/** Writes a page of the website, publishes it and brings earlier versions back. */
export function WebsitePageEditorScreen({ id }: { id: string }) {
  // The id is part of the key, so the pages are cached apart and one is not shown under another's
  // address.
  const page = useQuery(useReadAtOpening({ queryKey: ['cms', 'page', id], queryFn: () => cms.page(id) }));
  // Asks for data, not for success. React Query keeps the last data when a later reading fails, so
  // the editor stays mounted and what has been typed is not lost; `reading` is passed on so that
  // the screen can still show how the query stands.
  if (page.data) return <PageEditor page={page.data} reading={page} />;
  return (
    <Screen title="Page" shows={[page]}>
      <Reading of={page} failed="Not found" />
    </Screen>
  );
}

/**
 * Handed to the `TickBar` as long as `isUnsaved` holds, the same condition that disables the
 * publish button, so the reason stands next to it.
 */
const UNSAVED = 'Unsaved changes. Publishing does not save the draft for you — save, then publish.';

/**
 * A component of its own because its hooks need a page that has been read, and hooks may not be
 * called after an early return that is sometimes taken.
 */
function PageEditor({ page, reading }: { page: SitePage; reading: UseQueryResult<SitePage> }) {
  // These come from the page as the school holds it, not from the draft. The heading therefore
  // keeps the saved title while another is being typed into the field.
  const { title, slug, isHome, revisions } = page;
  const isLive = page.status === 'PUBLISHED';
  // A page can be deleted when it is neither published nor the home page; a live one has to be
  // taken off the site first. `useCan()` stands at the front because a hook has to run at each
  // render, and behind `&&` it could be skipped.
  const mayDelete = useCan()('cms:delete') && !isLive && !isHome;
  // The school may be absent from the session, in which case its slug is passed as `undefined`.
  // “View” needs both a live page and an address that is not empty.
  const address = siteAddress(useSignedIn().snapshot.school?.slug, slug);
  const openLink = useOpenLink();
  const copy = useWorkingCopy(page);
  const { draft, isUnsaved, edit } = copy;
  // Gets the whole working copy, not just the draft, since its actions also deal with the copy
  // itself: “Take theirs”, offered when `copy.isOvertaken`, gives up the user's words for those of
  // somebody else.
  const { desk, sheets } = usePageDesk(page, reading, copy);
  const { save, takeOff, isLocked } = desk;
  // Works on the blocks of the moment, `now.blocks`, instead of `draft.blocks` from this render.
  // Two changes in quick succession thus build on each other; with the rendered blocks the second
  // would undo the first.
  const editBlocks = (change: (blocks: readonly PageBlock[]) => readonly PageBlock[]) =>
    edit(now => ({ blocks: change(now.blocks) }));
  // Derived from the last failed save; title and summary show theirs at the field. What was
  // refused among the blocks reaches `PageBlocks` separately, as `desk.refused`.
  const problems = fieldProblems(save.failure);

  // “Save draft” needs a change and no lock. While it is saving it is not disabled but busy, so
  // its progress stays visible even if the lock holds; “Take off the site” follows the same
  // pattern. “Publish” needs at least one block, nothing unsaved and no lock: a page with three
  // blocks and one altered word has to be saved first. The section of earlier versions is left out
  // as long as there are none.
  return (
    <>
      <Screen
        title={title}
        shows={[reading]}
        contentStyle={styles.page}
        // In reach from every block of a long page, and where the warning moves nothing that somebody types into.
        footer={
          <TickBar label={isUnsaved ? UNSAVED : undefined}>
            <Button
              compact
              variant="tinted"
              label="Save draft"
              disabled={!save.busy && (!isUnsaved || isLocked)}
              busy={save.busy}
              onPress={() => {
                // Gives up the focus before the save starts, so that no field still has the
                // keyboard while the request is under way.
                Keyboard.dismiss();
                save.run();
              }}
            />
            <Button
              compact
              label={isLive ? 'Publish changes' : 'Publish'}
              disabled={!draft.blocks.length || isUnsaved || isLocked}
              onPress={desk.publish}
            />
          </TickBar>
        }
      >
        <View style={styles.status}>
          <StatusPill status={page.status} otherwise="Draft" />
          <Text variant="footnote" tone="secondary" style={styles.address}>
            {`/${slug}${isHome ? ' · home page' : ''}`}
          </Text>
          {isLive && !!address && (
            <Button
              compact
              variant="plain"
              icon="external"
              label="View"
              onPress={() => openLink(address, 'View')}
            />
          )}
        </View>
        {isLive && (
          <Button
            compact
            variant="outline"
            label="Take off the site"
            busy={takeOff.busy}
            disabled={isLocked && !takeOff.busy}
            onPress={takeOff.run}
          />
        )}
        {copy.isOvertaken && (
          <Banner
            tone="caution"
            title="Somebody else has changed this page"
            detail="Saving puts your words in place of theirs."
            action={{ label: 'Take theirs', onPress: desk.takeTheirs }}
          />
        )}
        {mayDelete && <Button compact variant="outline" label="Delete" onPress={desk.remove} />}

        <Fields closed={isLocked} style={styles.written}>
          <Card style={styles.card}>
            <Text variant="headline" role="heading">
              About this page
            </Text>
            <Field
              label="Title"
              problem={problems.title}
              value={draft.title}
              onChangeText={text => edit({ title: text })}
            />
            <Field
              multiline
              label="Summary"
              style={styles.summary}
              hint="Optional — used on cards and in search results."
              problem={problems.summary}
              value={draft.summary}
              onChangeText={summary => edit({ summary })}
            />
          </Card>

          <Card style={styles.card}>
            <Text variant="headline" role="heading">
              How this page appears elsewhere
            </Text>
            <Text variant="footnote" tone="secondary">
              In a search result, and when somebody shares the link on Telegram or Facebook.
            </Text>
            <Field
              label="Search title"
              hint="Optional. Left empty, the page title is used. Around 60 characters."
              maxLength={200}
              placeholder={draft.title}
              value={draft.metaTitle}
              onChangeText={metaTitle => edit({ metaTitle })}
            />
            <Field
              multiline
              label="Search description"
              hint={`Optional. Left empty, the summary is used. Around 155 characters — currently ${draft.metaDescription.length}.`}
              maxLength={320}
              placeholder={draft.summary}
              value={draft.metaDescription}
              onChangeText={metaDescription => edit({ metaDescription })}
            />
            <MediaField
              label="Sharing picture"
              hint="Shown when the link is pasted into Telegram, Facebook or a message. Also the page’s header picture if it has a banner without one."
              value={draft.heroFileId}
              onChange={heroFileId => edit({ heroFileId })}
            />
            <View style={styles.switch}>
              <SwitchRow
                title="Keep this page out of search engines"
                detail="The page stays published and anyone with the link can read it. It just will not be indexed, and it is left out of the sitemap."
                value={draft.noIndex}
                onChange={noIndex => edit({ noIndex })}
              />
            </View>
          </Card>

          <PageBlocks blocks={draft.blocks} refused={desk.refused} change={editBlocks} />
        </Fields>

        {revisions.length > 0 && (
          <Section title="Earlier versions" footer="Written each time the page is published.">
            {revisions.map(revision => (
              <Row
                key={revision.id}
                icon="clock"
                hue="slate"
                title={`Version ${revision.version}`}
                detail={dotted(formatDateTime(revision.createdAt), revision.authorName, revision.note)}
                accessory={
                  <Button
                    compact
                    variant="plain"
                    label="Restore"
                    disabled={isLocked}
                    onPress={() => desk.restore(revision)}
                  />
                }
              />
            ))}
          </Section>
        )}
      </Screen>

      {sheets}
    </>
  );
}

/**
 * `minHeight` keeps the status line at 44 or more when the “View” button is absent, so the content
 * below moves less when a page goes live. `flex: 1` on the address pushes that button to the far
 * end.
 */
const styles = StyleSheet.create({
  page: { gap: space.lg },
  status: { flexDirection: 'row', alignItems: 'center', gap: space.sm, minHeight: 44 },
  address: { flex: 1 },
  written: { gap: space.lg },
  card: { gap: space.md },
  summary: { minHeight: 74 },
  // The row brings its own sides.
  switch: { marginHorizontal: -space.lg, marginBottom: -space.lg },
});
