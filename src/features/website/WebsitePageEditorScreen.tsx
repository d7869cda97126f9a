import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { cms, type PageBlock, type PageRevision, type SitePage } from '@/client/endpoints/cms';
import { fieldProblems } from '@/client/fieldProblems';
import { useCan } from '@/shell/access';
import { useSignedIn } from '@/shell/session';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { confirm } from '@/ui/confirm';
import { formatDateTime } from '@/ui/dates';
import { Field } from '@/ui/Field';
import { Fields } from '@/ui/Fields';
import { Reading } from '@/ui/Reading';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { Row } from '@/ui/Row';
import { goneFrom } from '@/ui/schoolLists';
import { Screen, type ScreenProps } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { SwitchRow } from '@/ui/SwitchRow';
import { Text } from '@/ui/Text';
import { TickBar } from '@/ui/TickBar';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useHeldPage } from '@/ui/useHeldPage';
import { useOpenLink } from '@/ui/useOpenLink';
import { useReadAtOpening } from '@/ui/useReadAtOpening';
import { useSheet } from '@/ui/useSheet';
import { dotted } from '@/ui/words';
import { MediaField } from './MediaField';
import { PageBlocks } from './PageBlocks';
import { pagesQuery } from './pages';
import { siteAddress } from './siteAddress';
import { StatusPill } from './StatusPill';
import { useDeleted } from './useDeleted';
import { useRefreshPublicSite } from './useRefreshPublicSite';
import { bodyOf, refusedBlock, useWorkingCopy } from './workingCopy';

/** Writes a page of the website, publishes it and brings earlier versions back. */
export function WebsitePageEditorScreen({ id }: { id: string }) {
  const page = useQuery(useReadAtOpening({ queryKey: ['cms', 'page', id], queryFn: () => cms.page(id) }));
  if (page.data) return <PageEditor page={page.data} shows={[page]} />;
  return (
    <Screen title="Page" shows={[page]}>
      <Reading of={page} failed="Not found" />
    </Screen>
  );
}

const UNSAVED = 'Unsaved changes. Publishing does not save the draft for you — save, then publish.';

/**
 * Every change ends with another version of the page at the school, with which the editor begins anew. Until that is
 * there nothing can be written, or it would be lost.
 */
const another = { touches: [['cms']], waits: true };

type Publication = {
  note: string;
  /** The versions that were there when somebody began to publish: another one is theirs. */
  known: PageRevision[];
  close: () => void;
};

function PageEditor({ page, shows }: { page: SitePage } & Pick<ScreenProps, 'shows'>) {
  const { id, title, slug, isHome, revisions } = page;
  const isLive = page.status === 'PUBLISHED';
  const mayDelete = useCan()('cms:delete') && !isLive && !isHome;
  const address = siteAddress(useSignedIn().snapshot.school?.slug, slug);
  const openLink = useOpenLink();
  const refreshPublicSite = useRefreshPublicSite();
  const copy = useWorkingCopy(page);
  const { draft, isUnsaved, edit, markSaved } = copy;
  const { isDeleted, leave } = useDeleted();
  useHeldPage(isUnsaved && !isDeleted);
  const publishing = useSheet<PageRevision[]>();
  const deleting = useSheet();

  /** The blocks as the school was sent them last: one that it refused is marked until somebody changes it. */
  const [sent, setSent] = useState(draft.blocks);
  const save = useChange(
    async () => {
      setSent(draft.blocks);
      await cms.updatePage(id, bodyOf(draft, page));
      await refreshPublicSite();
    },
    {
      waits: true,
      // Where it failed, another version of the page would take the place of what is written.
      touches: (_, wentThrough) => (wentThrough ? [['cms']] : []),
      done: 'Saved as a draft',
      failed: 'Not saved',
      onDone: markSaved,
    },
  );
  const publish = useChange(({ note }: Publication) => cms.setPageStatus(id, { status: 'PUBLISHED', note }), {
    ...another,
    lookUp: async ({ known }) =>
      (await cms.page(id)).revisions.find(now => known.every(before => before.id !== now.id)),
    done: 'Published',
    failed: 'Not published',
    onDone: (_, { close }) => {
      markSaved();
      close();
    },
  });
  const takeOff = useChange(() => cms.setPageStatus(id, { status: 'DRAFT' }), {
    ...another,
    lookUp: async () => (await cms.page(id)).status === 'DRAFT',
    done: 'Taken off the site',
    failed: 'Nothing changed',
    onDone: () => copy.expect('own'),
  });
  const restore = useChange(({ id: revisionId }: PageRevision) => cms.restoreRevision(id, revisionId), {
    ...another,
    done: ['Restored as a draft', 'Look it over, then publish.'],
    failed: 'Not restored',
    onDone: () => copy.expect('restored'),
  });
  const remove = useChange((reason: string) => cms.removePage(id, reason), {
    lookUp: () => goneFrom(pagesQuery)(id),
    touches: [['cms']],
    leave,
  });
  const isLocked = save.busy || publish.busy || takeOff.busy || restore.busy;
  /** Before another version takes the place of what is written here. */
  const givingUp = async (step: () => void) => {
    if (!isUnsaved || (await confirm('Give up what you have written?', 'Give it up', 'Keep it'))) step();
  };
  const editBlocks = (change: (blocks: readonly PageBlock[]) => readonly PageBlock[]) =>
    edit(now => ({ blocks: change(now.blocks) }));
  const problems = fieldProblems(save.failure);
  const refused = refusedBlock(save.failure);

  return (
    <>
      <Screen
        title={title}
        shows={shows}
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
                Keyboard.dismiss();
                save.run();
              }}
            />
            <Button
              compact
              label={isLive ? 'Publish changes' : 'Publish'}
              disabled={!draft.blocks.length || isUnsaved || isLocked}
              onPress={() => publishing.open(revisions)}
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
            action={{ label: 'Take theirs', onPress: () => givingUp(copy.beginAnew) }}
          />
        )}
        {mayDelete && <Button compact variant="outline" label="Delete" onPress={() => deleting.open()} />}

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

          <PageBlocks
            blocks={draft.blocks}
            refused={refused === undefined ? undefined : sent[refused]}
            change={editBlocks}
          />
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
                    onPress={() => givingUp(() => restore.run(revision))}
                  />
                }
              />
            ))}
          </Section>
        )}
      </Screen>

      {publishing.show((known, close) => (
        <PublishSheet
          onClose={close}
          busy={publish.busy}
          onPublish={note => publish.run({ note, known, close })}
        />
      ))}
      {deleting.show((_, close) => (
        <ReasonSheet
          onClose={close}
          title={`Delete “${title}”`}
          description="It is not on the website. Deleting it takes it off the page list, and any menu link to it stays hidden from visitors; the record is kept for the audit trail."
          confirmLabel="Delete the page"
          destructive
          placeholder="An old draft of the admissions page, replaced"
          onConfirm={remove.send}
        />
      ))}
    </>
  );
}

type PublishSheetProps = { onClose: () => void; busy: boolean; onPublish: (note: string) => void };

function PublishSheet({ onClose, busy, onPublish }: PublishSheetProps) {
  const [note, setNote] = useState('');
  return (
    <Sheet
      onClose={onClose}
      title="Publish this page"
      subtitle="The page becomes visible to anyone on the internet, and the current version is kept so you can put it back."
      footer={<Button label="Publish" busy={busy} onPress={() => onPublish(note)} />}
    >
      <Field
        label="What changed"
        hint="Optional — shown in the version history."
        placeholder="Updated the term dates"
        value={note}
        onChangeText={setNote}
      />
    </Sheet>
  );
}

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
