/*
 * Makes the content that a demo school's public website starts with. The factory handed to
 * `perSchool` first keeps the pictures in the school's files, then calls one make function for
 * each kind of content and returns the results together. Records point at one another by ids that
 * are worked out again from a name or slug through `idOf`, not looked up, so both sides must spell
 * that name alike. Times are counted from the school's own `now`, which keeps the content recent
 * whatever the date.
 */
import type { Form } from '@/client/adapter';
import type {
  AlbumSummary,
  ContactMessage,
  SiteContentStatus,
  SitePage,
  SiteSettings,
} from '@/client/endpoints/cms';
import type { School } from '../area';
import { filesOf } from './files';
import { idOf } from './ids';
import { ago, daysAfter } from './moments';
import { phoneOf } from './people';
import { perSchool } from './perSchool';
import { PICTURES } from './pictures';

/** A picture of the library by its file name. */
export const pictureId = (name: string) => idOf('picture', `${name}.svg`);

/**
 * Each run of other characters becomes a single hyphen, so "Parents’ evening" gives
 * "parents-evening": the apostrophe and the space count as one run. Lowering the case comes first,
 * because the pattern would replace capitals too.
 */
const slugOf = (title: string) => title.toLowerCase().replace(/[^a-z0-9]+/g, '-');

/**
 * A version carries the title, summary and blocks of its time. The slug, the hero picture and the
 * other fields of the page are not kept with it.
 */
type Revision = SitePage['revisions'][number] & {
  /** What was published then. */
  content: Pick<SitePage, 'title' | 'summary' | 'blocks'>;
};
/**
 * The field is omitted before it is added again, so that its type is replaced and not merged. A
 * stored page still fits wherever a `SitePage` is asked for, since a `Revision` has everything
 * that the plain entry has.
 */
export type StoredPage = Omit<SitePage, 'revisions'> & { revisions: Revision[] };

/**
 * Works in two steps: the pages are built without versions, then the published ones receive their
 * first.
 */
const makePages = ({ now }: School): StoredPage[] => {
  // Fills in what a page leaves out. `own` is spread last and so wins over the defaults. The empty
  // `revisions` is made anew in each call, which matters because the loop below pushes into it;
  // one shared array would mix the versions of different pages.
  const page = (own: Pick<StoredPage, 'slug' | 'title' | 'blocks'> & Partial<StoredPage>): StoredPage => ({
    id: idOf('page', own.slug),
    status: 'PUBLISHED',
    isHome: false,
    viewCount: 0,
    updatedAt: ago(now(), '12d 16:10'),
    summary: null,
    metaTitle: null,
    metaDescription: null,
    heroFileId: null,
    noIndex: false,
    revisions: [],
    ...own,
  });
  const pages = [
    page({
      slug: 'home',
      title: 'Selam Academy',
      isHome: true,
      viewCount: 8412,
      summary: 'A school in Addis Ababa for children from grade 1 to 12.',
      heroFileId: pictureId('school-gate'),
      blocks: [
        {
          type: 'hero',
          heading: 'Learning in peace',
          subheading: 'From the first letters to the national examination, on two campuses in Addis Ababa.',
          imageFileId: pictureId('school-gate'),
          actions: [
            { label: 'Apply for a place', href: '/apply' },
            { label: 'Visit us', href: '/contact' },
          ],
        },
        {
          type: 'stats',
          heading: 'The school today',
          items: [
            { value: '560', label: 'Pupils' },
            { value: '49', label: 'Staff' },
          ],
        },
        { type: 'news', heading: 'What is new', limit: 3 },
      ],
    }),
    page({
      slug: 'about-us',
      title: 'About us',
      viewCount: 1207,
      blocks: [
        {
          type: 'text',
          heading: 'How we began',
          body: 'Selam Academy opened with forty children in two rooms.\n\nToday it teaches on two campuses.',
        },
        {
          type: 'people',
          heading: 'Who leads the school',
          items: [{ name: 'Hanna Bekele', role: 'Principal', bio: 'She taught physics for eleven years.' }],
        },
      ],
    }),
    page({ slug: 'admissions', title: 'Admissions', status: 'DRAFT', blocks: [] }),
    page({ slug: 'old-timetable', title: 'Timetable of last year', status: 'ARCHIVED', blocks: [] }),
  ];
  // `revisions` is the very array that the page holds, so pushing to it changes the page.
  for (const { slug, status, title, summary, blocks, updatedAt, revisions } of pages) {
    // The draft "admissions" and the archived "old-timetable" keep an empty list.
    if (status !== 'PUBLISHED') continue;
    // The content is cloned deeply: without that, a later change to the page's blocks would also
    // alter what this version says was published. Its time is the page's own `updatedAt`.
    revisions.push({
      id: idOf('page version', `${slug} 1`),
      version: 1,
      createdAt: updatedAt,
      authorName: 'Communications',
      note: 'First version',
      content: structuredClone({ title, summary, blocks }),
    });
  }
  return pages;
};

/**
 * Needs at least one campus, because the contact details are read from the first in the records.
 */
const makeSettings = ({ records }: School): SiteSettings => ({
  id: idOf('site', records.school.slug),
  isPublished: true,
  siteTitle: records.school.name,
  tagline: 'Learning in peace',
  heroFileId: pictureId('school-gate'),
  logoFileId: pictureId('school-gate'),
  intro: null,
  primaryColor: '#155a46',
  colorScheme: 'LIGHT',
  showAdmissions: true,
  contactEmail: records.campuses[0].email,
  contactPhone: records.campuses[0].phone,
  contactAddress: records.campuses[0].address,
});

/**
 * `itemCount` is left out because the items themselves are held here; a stored number would have
 * to be kept in step with them.
 */
type StoredAlbum = Omit<AlbumSummary, 'itemCount'> & {
  slug: string;
  description: string | null;
  items: { id: string; fileId: string | null; caption: string | null }[];
};

/**
 * The first picture of an album is its cover and the one item with a caption, since index 0 is
 * falsy. A picture may stand in two albums, as "parents-evening" does: both items share the
 * `fileId`, but their own ids differ because the album's title is part of them.
 */
const makeAlbums = (): StoredAlbum[] =>
  (
    [
      ['Science fair', 'PUBLISHED', ['science-fair', 'reading-corner', 'parents-evening']],
      ['Tree planting in Entoto', 'PUBLISHED', ['tree-planting', 'flag-day']],
      ['Graduation', 'DRAFT', ['graduation', 'choir', 'parents-evening', 'piassa-campus']],
    ] as const
  ).map(([title, status, pictures]) => ({
    ...{ id: idOf('album', title), title, status, description: null },
    slug: slugOf(title),
    coverFileId: pictureId(pictures[0]),
    items: pictures.map((name, index) => ({
      id: idOf('photograph', `${title} ${name}`),
      fileId: pictureId(name),
      caption: index ? null : `${title}: the pupils before the main building`,
    })),
  }));

export interface StoredPost {
  id: string;
  title: string;
  slug: string;
  excerpt: string | null;
  /**
   * Taken from the form that creates a post, so a category added there is accepted here as well.
   */
  category: Form<'createSitePost'>['category'];
  status: SiteContentStatus;
  publishedAt: string | null;
  viewCount: number;
  blocks: SitePage['blocks'];
}

/**
 * A post without a time stays at null, as `&&` passes the null through, and has no views. The
 * others count up by their index: 130 for the first and 130 + 211 = 341 for the second.
 */
const makePosts = ({ now }: School): StoredPost[] =>
  (
    [
      ['Grade 8 wins the science fair', 'ACHIEVEMENT', 'PUBLISHED', '6d 15:20'],
      ['Registration for the second term', 'ANNOUNCEMENT', 'PUBLISHED', '20d 08:30'],
      ['A morning in the new library', 'BLOG', 'DRAFT', null],
    ] as const
  ).map(([title, category, status, publishedAt], index) => ({
    ...{ id: idOf('post', title), title, category, status, excerpt: null },
    slug: slugOf(title),
    publishedAt: publishedAt && ago(now(), publishedAt),
    viewCount: publishedAt ? 130 + index * 211 : 0,
    blocks: [
      { type: 'text', heading: 'In short', body: `${title}. More about it stands on the notice board.` },
      { type: 'news', limit: 3 },
    ],
  }));

/**
 * The registrations live inside their event and not in a list of their own. The slug may be null
 * here, unlike that of a post.
 */
export interface StoredEvent {
  id: string;
  title: string;
  slug: string | null;
  description: string | null;
  location: string | null;
  category: Form<'createSiteEvent'>['category'];
  status: SiteContentStatus;
  startsAt: string;
  endsAt: string | null;
  allowsRegistration: boolean;
  capacity: number | null;
  registrations: {
    id: string;
    name: string;
    phone: string;
    email: string | null;
    partySize: number;
    status: string;
  }[];
}

const makeEvents = ({ now }: School): StoredEvent[] => {
  // Reads the time as local time at three hours ahead of UTC, whatever zone the machine is in:
  // "09:00" becomes 06:00 UTC on the same date. `toISOString` throws if the pieces do not form a
  // valid date.
  const at = (days: number, time: string) =>
    new Date(`${daysAfter(now(), days)}T${time}:00+03:00`).toISOString();
  // The same pattern as `page`: id and slug follow from the title, and `own` comes last to
  // override any default.
  const event = (own: Pick<StoredEvent, 'title' | 'startsAt'> & Partial<StoredEvent>): StoredEvent => ({
    ...{ id: idOf('event', own.title), slug: slugOf(own.title), category: 'OTHER', status: 'PUBLISHED' },
    ...{ description: null, location: null, endsAt: null, allowsRegistration: false, capacity: null },
    registrations: [],
    ...own,
  });
  // In the open day's registrations the party size is the index plus one, so the two that stand
  // bring 1 + 2 = 3 people and the cancelled one would have brought 3 more.
  return [
    event({
      title: 'Open day on the Bole campus',
      startsAt: at(11, '09:00'),
      endsAt: at(11, '13:00'),
      location: 'Bole campus, main hall',
      category: 'ADMISSION',
      allowsRegistration: true,
      capacity: 60,
      registrations: ['Meseret Alemu', 'Dawit Tolosa', 'Hirut Girma'].map((name, index) => ({
        ...{ id: idOf('registration', name), name, phone: phoneOf(7000 + index), email: null },
        ...{ partySize: index + 1, status: index < 2 ? 'REGISTERED' : 'CANCELLED' },
      })),
    }),
    event({ title: 'Parents’ evening', startsAt: at(18, '17:30'), category: 'MEETING', status: 'DRAFT' }),
  ];
};

/**
 * `Required` makes each remaining field of the form compulsory. The three that are omitted come
 * back as nullable, so a link without a page, an address or a parent says so with null.
 */
export type StoredLink = Omit<Required<Form<'menuItem'>>, 'pageId' | 'externalUrl' | 'parentId'> & {
  id: string;
  pageId: string | null;
  externalUrl: string | null;
  parentId: string | null;
};

/**
 * `sortOrder` runs through both places together: the header has 0 to 3 and the footer 4 and 5. Ids
 * come from the labels, so no two links may share one.
 */
const makeMenu = (): StoredLink[] =>
  (
    [
      ['HEADER', 'Home', 'home'],
      ['HEADER', 'About us', 'about-us'],
      ['HEADER', 'Admissions', 'admissions'],
      ['HEADER', 'News', '/news'],
      ['FOOTER', 'Contact', '/contact'],
      ['FOOTER', 'Ministry of Education', 'https://moe.example'],
    ] as const
  ).map(([location, label, target], sortOrder) => {
    // A target that starts with a slash or contains a colon is an address; anything else is the
    // slug of a page. So "/news" fills `externalUrl` and "about-us" fills `pageId`, and exactly
    // one of the two is set. A slug must match one in `makePages`, as nothing checks it here.
    const isAddress = /^\/|:/.test(target);
    return {
      ...{ id: idOf('link', label), location, label, sortOrder, parentId: null, isVisible: true },
      pageId: isAddress ? null : idOf('page', target),
      externalUrl: isAddress ? target : null,
      opensInNewTab: target.startsWith('https'),
    };
  });

/**
 * The two senders also stand first in the open day's registrations, in the same order, so 7000
 * plus the index gives them the same phone numbers there and here.
 */
const makeMessages = ({ now }: School): ContactMessage[] =>
  (
    [
      ['Meseret Alemu', 'Is there a place in grade 3?', 'ADMISSION', 'NEW', '1d 19:12', null],
      [
        'Dawit Tolosa',
        'Fees & discount for the second child?',
        'FINANCE',
        'READ',
        '4d 10:40',
        'dawit@mail.example',
      ],
    ] as const
  ).map(([name, subject, topic, status, at, email], index) => ({
    ...{ id: idOf('contact message', name), name, subject, topic, status, email },
    phone: phoneOf(7000 + index),
    message: `Good day. I write to you about this: ${subject} Please ring me in the afternoon.`,
    createdAt: ago(now(), at),
  }));

/** The school's public website as its office keeps it. */
export const websiteOf = perSchool(school => {
  const files = filesOf(school);
  // The id is made from the picture's name just as `pictureId` makes it. If the two differed,
  // covers and hero pictures would point at files that do not exist.
  for (const { name, content } of PICTURES) {
    files.keep(name, content, { id: idOf('picture', name), purpose: 'website' });
  }
  return {
    settings: makeSettings(school),
    pages: makePages(school),
    albums: makeAlbums(),
    posts: makePosts(school),
    events: makeEvents(school),
    menu: makeMenu(),
    messages: makeMessages(school),
  };
});
