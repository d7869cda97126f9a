import type { AlbumSummary, SitePage, SiteSettings } from '@/client/endpoints/cms';
import type { School } from '../area';
import { filesOf } from './files';
import { idOf } from './ids';
import { ago } from './moments';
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
  pages
    .filter(({ status }) => status === 'PUBLISHED')
    .forEach(published => publish(published, '12d 16:10', 'First version'));
  return pages;

  function publish({ revisions, title, summary, blocks, slug }: StoredPage, at: '12d 16:10', note: string) {
    revisions.push({
      id: idOf('page version', `${slug} 1`),
      version: 1,
      createdAt: ago(now(), at),
      authorName: 'Communications',
      note,
      content: structuredClone({ title, summary, blocks }),
    });
  }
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

/** The school's public website as its office keeps it. */
export const websiteOf = perSchool(school => {
  const files = filesOf(school);
  for (const { name, content } of PICTURES) {
    files.keep(name, content, { id: idOf('picture', name), purpose: 'website' });
  }
  return { settings: makeSettings(school), pages: makePages(school), albums: makeAlbums() };
});
