import type { AlbumSummary, SitePage, SiteSettings } from '@/client/endpoints/cms';
import type { School } from '../area';
import { filesOf } from './files';
import { idOf } from './ids';
import { ago } from './moments';
import { phoneOf } from './people';
import { perSchool } from './perSchool';
import { PICTURES } from './pictures';

/** A picture of the library by its file name. */
export const pictureId = (name: string) => idOf('picture', `${name}.svg`);

type Revision = SitePage['revisions'][number] & {
  /** What was published then. */
  content: Pick<SitePage, 'title' | 'summary' | 'blocks'>;
};
export type StoredPage = Omit<SitePage, 'revisions'> & { revisions: Revision[] };

const makePages = ({ now }: School): StoredPage[] => {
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
  for (const { slug, status, title, summary, blocks, updatedAt, revisions } of pages) {
    if (status !== 'PUBLISHED') continue;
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

const makeSettings = ({ records }: School): SiteSettings => ({
  id: idOf('site', records.school.slug),
  isPublished: true,
  siteTitle: records.school.name,
  tagline: 'Learning in peace',
  intro: null,
  primaryColor: '#155a46',
  colorScheme: 'LIGHT',
  showAdmissions: true,
  contactEmail: records.campuses[0].email,
  contactPhone: records.campuses[0].phone,
  contactAddress: records.campuses[0].address,
});

const makeAlbums = (): AlbumSummary[] =>
  (
    [
      ['Science fair', 'science-fair', 'PUBLISHED', 14],
      ['Tree planting in Entoto', 'tree-planting', 'PUBLISHED', 9],
      ['Graduation', 'graduation', 'DRAFT', 31],
    ] as const
  ).map(([title, cover, status, itemCount]) => ({
    ...{ id: idOf('album', title), title, status, itemCount },
    coverFileId: pictureId(cover),
  }));

const makePosts = ({ now }: School) =>
  (
    [
      ['Grade 8 wins the science fair', 'ACHIEVEMENT', 'PUBLISHED', '6d 15:20'],
      ['Registration for the second term', 'ANNOUNCEMENT', 'PUBLISHED', '20d 08:30'],
      ['A morning in the new library', 'BLOG', 'DRAFT', null],
    ] as const
  ).map(([title, category, status, publishedAt], index) => ({
    ...{ id: idOf('post', title), title, category, status, excerpt: null },
    slug: title.toLowerCase().replaceAll(' ', '-'),
    publishedAt: publishedAt && ago(now(), publishedAt),
    viewCount: publishedAt ? 130 + index * 211 : 0,
  }));

const makeMessages = ({ now }: School) =>
  (
    [
      ['Meseret Alemu', 'A place in grade 3', 'ADMISSION', 'NEW', '1d 19:12'],
      ['Dawit Tolosa', 'Fees for the second child', 'FINANCE', 'READ', '4d 10:40'],
    ] as const
  ).map(([name, subject, topic, status, at], index) => ({
    ...{ id: idOf('contact message', name), name, subject, topic, status },
    email: null,
    phone: phoneOf(7000 + index),
    message: `Good day. I have a question: ${subject.toLowerCase()}. Please ring me in the afternoon.`,
    createdAt: ago(now(), at),
  }));

/** The school's public website as its office keeps it. */
export const websiteOf = perSchool(school => {
  const files = filesOf(school);
  for (const { name, content } of PICTURES) {
    files.keep(name, content, { id: idOf('picture', name), purpose: 'website' });
  }
  return {
    settings: makeSettings(school),
    pages: makePages(school),
    albums: makeAlbums(),
    posts: makePosts(school),
    messages: makeMessages(school),
  };
});
