/*
 * Draws the entry to the website section out of six queries that run side by side. The settings
 * carry the body: Reading hands them to it, and the other five results fill in their own numbers
 * and rows as they arrive. Taps lead on to the other website screens, except for two things that
 * are done here in sheets: the words that introduce the school, and the switch in LiveState, which
 * asks for a reason before it sends the site live or down.
 */
import { useQuery } from '@tanstack/react-query';
import { router, type Href } from 'expo-router';
import { cms, type SiteContentStatus, type SiteSettings } from '@/client/endpoints/cms';
import { useSignedIn } from '@/shell/session';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Reading } from '@/ui/Reading';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Stat, StatRow, type StatProps } from '@/ui/Stat';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { useOpenLink } from '@/ui/useOpenLink';
import { useSheet } from '@/ui/useSheet';
import { albumsQuery } from './albums';
import { pagesQuery } from './pages';
import { postsQuery } from './PostSheet';
import { siteAddress } from './siteAddress';
import { SiteSettingsSheet } from './SiteSettingsSheet';
import { StatusPill } from './StatusPill';

/**
 * The least that publishedOf and counted need of a list, so that pages, posts and albums all fit,
 * whatever else their items hold.
 */
interface Listed {
  items: { status: SiteContentStatus }[];
}

/**
 * Looks only at the items it is given: PUBLISHED, DRAFT and PUBLISHED give 2, an empty list gives
 * 0.
 */
const publishedOf = ({ items }: Listed) => items.filter(({ status }) => status === 'PUBLISHED').length;

/** The school's public website: whether it is live, what is on it, and the way to all of it. */
export function WebsiteScreen() {
  // React Query matches keys by how they begin, so the ['cms'] that the change in LiveState
  // touches takes in this key and the others written out here.
  const settings = useQuery({ queryKey: ['cms', 'settings'], queryFn: cms.settings });
  const pages = useQuery(pagesQuery);
  const posts = useQuery(postsQuery);
  const messages = useQuery({
    queryKey: ['cms', 'messages', ''],
    // Wrapped in a function because React Query calls it with a context object, which would
    // otherwise reach cms.messages as its first argument.
    queryFn: () => cms.messages(),
  });
  const albums = useQuery(albumsQuery);
  // One picture is enough to ask for, as the tile shows the total and not the items. The key has
  // to differ from the ['cms', 'media', 'map'] of useMediaMap, which asks for 100: under one key
  // either answer would be taken for the other.
  const pictures = useQuery({ queryKey: ['cms', 'media', 'count'], queryFn: () => cms.media({ limit: 1 }) });
  // Opened by the last row under "More" with the settings drawn there, but shown next to Reading
  // and not within it, so its place does not hang on what Reading draws.
  const introducing = useSheet<SiteSettings>(cms.settings);

  // Empty while the pages are still being read as well as when there are none. That is why the
  // section below asks for pages.data before it says "No pages yet", and why hasHome counts as
  // true until the pages are there: the caution about a missing home page would otherwise appear
  // for a moment on every slow start.
  const listed = pages.data?.items ?? [];
  // Undefined until the messages are there, which gives the neutral tone, as 0 does; with 3 the
  // tile says "3 unread" and turns to caution.
  const unread = messages.data?.unread;
  // Gives props to spread, so that a Stat, a Row and the action of a Section all take their way on
  // alike. It pushes, which leaves this screen underneath to come back to.
  const goesTo = (path: Href) => ({ onPress: () => router.push(path) });
  // Leaves both values undefined until the list is there, so that loading is not taken for an
  // empty list. Five items of which three are published give 5 and "3 published"; an empty list
  // gives 0 and "0 published".
  const counted = (list: Listed | undefined): Pick<StatProps, 'value' | 'detail'> => ({
    value: list?.items.length,
    detail: list && `${publishedOf(list)} published`,
  });

  // A home page counts for hasHome only if it is published; one in draft still brings the caution.
  // The list at the end stops at six rows: of eight pages the last two are reached through
  // "Manage".
  return (
    <Screen title="Website" shows={[settings, pages, posts, messages, albums, pictures]}>
      <Text tone="secondary">The school’s public site — what a family sees before they ever sign in.</Text>
      <Reading of={settings}>
        {site => (
          <>
            <LiveState
              isLive={site.isPublished}
              hasHome={!pages.data || listed.some(({ status, isHome }) => status === 'PUBLISHED' && isHome)}
            />
            <Section plain>
              <StatRow>
                <Stat
                  label="Pages"
                  icon="doc"
                  hue="cyan"
                  {...counted(pages.data)}
                  {...goesTo('/website/pages')}
                />
                <Stat
                  label="News"
                  icon="news"
                  hue="indigo"
                  {...counted(posts.data)}
                  {...goesTo('/website/news')}
                />
              </StatRow>
              <StatRow>
                <Stat
                  label="Messages"
                  icon="mail"
                  hue="green"
                  value={messages.data?.items.length}
                  detail={messages.data && `${unread} unread`}
                  tone={unread ? 'caution' : 'neutral'}
                  {...goesTo('/website/messages')}
                />
                <Stat
                  label="Events"
                  icon="calendar"
                  hue="orange"
                  value="—"
                  detail="Manage"
                  {...goesTo('/website/events')}
                />
              </StatRow>
              <StatRow>
                <Stat
                  label="Albums"
                  icon="image"
                  hue="pink"
                  {...counted(albums.data)}
                  {...goesTo('/website/gallery')}
                />
                <Stat
                  label="Pictures"
                  icon="photo"
                  hue="violet"
                  value={pictures.data?.total}
                  detail="Library"
                  {...goesTo('/website/media')}
                />
              </StatRow>
            </Section>

            <Section title="More">
              <Row
                icon="menu"
                hue="slate"
                title="Menus"
                detail="Header and footer links"
                {...goesTo('/website/navigation')}
              />
              <Row
                icon="palette"
                hue="pink"
                title="Appearance"
                detail="Logo, pictures and search"
                {...goesTo('/website/appearance')}
              />
              <Row
                icon="link"
                hue="blue"
                title="Address"
                detail="Your own domain"
                {...goesTo('/website/domain')}
              />
              <Row
                icon="pencil"
                hue="cyan"
                title="How the site introduces the school"
                detail="Title, tagline, colour and contact details"
                onPress={() => introducing.open(site)}
              />
            </Section>

            {pages.data && (
              <Section title="Pages" action={{ label: 'Manage', ...goesTo('/website/pages') }}>
                {listed.slice(0, 6).map(({ id, title, slug, status, isHome }) => (
                  <Row
                    key={id}
                    title={title + (isHome ? ' · home' : '')}
                    detail={`/${slug}`}
                    accessory={<StatusPill status={status} otherwise="Draft" />}
                    {...goesTo(`/website/pages/${id}`)}
                  />
                ))}
                {!listed.length && (
                  <Row
                    title="No pages yet"
                    detail="Create the home page to get started."
                    {...goesTo('/website/pages')}
                  />
                )}
              </Section>
            )}
          </>
        )}
      </Reading>
      {introducing.show((site, close) => (
        <SiteSettingsSheet settings={site} onClose={close} />
      ))}
    </Screen>
  );
}

/** What taking the site live or down says, by whether it is live. */
const SWITCH = {
  toLive: {
    title: 'Take the site live',
    description:
      'Everything you have published becomes visible to anyone on the internet, including search engines.',
    confirmLabel: 'Take it live',
    done: 'The site is live',
  },
  toDown: {
    title: 'Take the site down',
    description: 'The public site will stop answering. Nothing is deleted — you can put it back at any time.',
    confirmLabel: 'Take it down',
    done: 'The site is down',
  },
};

/**
 * Says how the site stands and offers the opposite. A missing home page changes only the tone and
 * the words of the banner while the site is down; it does not hold the button back.
 */
function LiveState({ isLive, hasHome }: { isLive: boolean; hasHome: boolean }) {
  const openLink = useOpenLink();
  // Without a school there is no address, and the banner then leaves out both the address and
  // "View the site".
  const address = siteAddress(useSignedIn().snapshot.school?.slug);
  // Holds the state that is wanted, not the present one: the button opens it with !isLive, so
  // false is a proper value here and means taking the site down.
  const switching = useSheet<boolean>();
  const publish = useChange(
    ({ live, reason }: { live: boolean; reason: string }) => cms.publishSite(live, reason),
    {
      // Reads the settings from the school instead of the query above, whose data can be older
      // than the change. The answer is yes once isPublished equals what was asked for: for live =
      // false, a site that is not published.
      lookUp: async ({ live }) => (await cms.settings()).isPublished === live,
      touches: [['cms']],
      // Goes by the state that was sent, because isLive can still be the old one or already the
      // new one by the time this is said.
      done: (_, { live }) => (live ? SWITCH.toLive : SWITCH.toDown).done,
    },
  );
  return (
    <>
      {isLive ? (
        <Banner
          tone="positive"
          icon="globe"
          title="The site is live"
          detail={address}
          action={
            address
              ? { label: 'View the site', onPress: () => openLink(address, 'View the site') }
              : undefined
          }
        />
      ) : (
        <Banner
          tone={hasHome ? 'accent' : 'caution'}
          icon="globe"
          title="The site is not live yet"
          detail={
            hasHome
              ? 'Nothing you publish here is visible to the public until you take it live.'
              : 'Publish a home page before taking the site live — otherwise the front door leads nowhere.'
          }
        />
      )}
      <Button
        icon="globe"
        variant={isLive ? 'outline' : 'filled'}
        label={(isLive ? SWITCH.toDown : SWITCH.toLive).title}
        onPress={() => switching.open(!isLive)}
      />
      {switching.show((live, close) => {
        // The words, the destructive mark and the request all follow this one value. Taken from
        // isLive, they could turn round under an open sheet when the settings are read again.
        const { title, description, confirmLabel } = live ? SWITCH.toLive : SWITCH.toDown;
        return (
          <ReasonSheet
            onClose={close}
            title={title}
            description={description}
            confirmLabel={confirmLabel}
            destructive={!live}
            onConfirm={reason => publish.send({ live, reason })}
          />
        );
      })}
    </>
  );
}
