/*
 * Checks the website schemas with pairs of input and exact result. The cases concentrate on values
 * that parsing rewrites, such as blank settings, pasted domains and slugs, and on links and
 * combinations that must be refused. Small base objects are spread into each case, so only the
 * field under test differs.
 */
import { reads } from './testing';
import {
  addDomainSchema,
  blocksSchema,
  createSiteEventSchema,
  createSitePageSchema,
  menuItemSchema,
  siteSettingsSchema,
  updateSitePageSchema,
} from './website';

const ID = '7d9f3c1a-52b4-4e0f-9a6d-0c8b1e2f3a4d';

// Blank text becomes null for the tagline, but is an error for the title, which cannot be cleared.
// The short colour #abc fails because six digits are required.
reads('the settings', siteSettingsSchema, [
  [{}, {}],
  [
    { tagline: '   ', facebookUrl: '', logoFileId: null, contactEmail: ' Office@School.example ' },
    { tagline: null, facebookUrl: null, logoFileId: null, contactEmail: 'office@school.example' },
  ],
  [
    { siteTitle: ' ', primaryColor: '#abc', facebookUrl: 'javascript:alert(1)' },
    [
      'siteTitle: Too small: expected string to have >=1 characters',
      'primaryColor: Use a colour such as #0B5FFF',
      'facebookUrl: Invalid URL',
    ],
  ],
]);

// The long address has 318 characters. It would shrink to a short host name, yet it is refused
// because its length is checked first, and only that issue is reported.
reads('a domain', addDomainSchema, [
  [{ hostname: ' https://Www.School.edu.et:443/about?x ' }, { hostname: 'www.school.edu.et' }],
  [{ hostname: `https://school.et/${'a'.repeat(300)}` }, ['hostname: That domain name is too long.']],
  [{ hostname: 'school' }, ['hostname: Enter a full domain name, such as yourschool.edu.et.']],
]);

const page = { slug: 'About-Us', title: 'About us' };
const WORDS = ['slug: Use lower-case words separated by hyphens, such as about-us'];
// Capitals in a slug are lowered, not refused. The empty slug draws the same message as the
// misplaced hyphens. The tuple type is spelled out because TypeScript would otherwise infer a
// plain array, which `reads` does not accept.
reads('a page', createSitePageSchema, [
  [
    page,
    {
      slug: 'about-us',
      title: 'About us',
      template: 'STANDARD',
      blocks: [],
      noIndex: false,
      isHome: false,
      sortOrder: 0,
    },
  ],
  ...['', 'about--us', '-about', 'about-'].map((slug): [object, string[]] => [{ ...page, slug }, WORDS]),
]);
reads('a changed page', updateSitePageSchema, [[{ title: 'About' }, { title: 'About' }]]);

const action = (href: string) => ({ type: 'cta', heading: 'Join us', action: { label: 'Apply', href } });
// An unknown key such as colour is dropped, while an unknown block type is refused. The mixed case
// of 'JavaScript:' shows that the link check ignores case.
reads('the blocks of a page', blocksSchema, [
  [
    [
      { type: 'hero', heading: 'Welcome' },
      { type: 'news' },
      { type: 'text', body: '', colour: 'red' },
      action('/apply'),
    ],
    [
      { type: 'hero', heading: 'Welcome', actions: [] },
      { type: 'news', limit: 3 },
      { type: 'text', body: '' },
      action('/apply'),
    ],
  ],
  [
    [{ type: 'video' }, { type: 'stats', items: [] }, action('JavaScript:alert(1)')],
    [
      "0.type: Invalid discriminator value. Expected 'hero' | 'text' | 'stats' | 'cards' | 'gallery' | 'cta' | 'faq' | 'people' | 'news' | 'events' | 'contact'",
      '1.items: Too small: expected array to have >=1 items',
      '2.action.href: That link cannot be opened',
    ],
  ],
]);

/**
 * 08:00 at +03:00 is 05:00 UTC, so the first end time below equals the start and passes, and 04:59
 * UTC is a minute too early.
 */
const party = { slug: 'party', title: 'Party', startsAt: '2026-09-15T08:00:00+03:00' };
const added = { isAllDay: false, category: 'OTHER', allowsRegistration: false };
reads('an event', createSiteEventSchema, [
  [
    { ...party, endsAt: '2026-09-15T05:00:00Z' },
    { ...party, ...added, endsAt: '2026-09-15T05:00:00Z' },
  ],
  [{ ...party, endsAt: '2026-09-15T04:59:00Z' }, ['endsAt: An event cannot end before it starts']],
  [
    { ...party, slug: '', title: 'የወላጆች ቀን' },
    { ...party, ...added, slug: null, title: 'የወላጆች ቀን' },
  ],
]);

const entry = { label: 'News' };
const ONE = ['pageId: A menu entry points at a page or at an address — one of the two'];
// The cases are an address alone, both targets, and neither; a null page counts like a missing
// one.
reads('a menu entry', menuItemSchema, [
  [
    { ...entry, pageId: null, externalUrl: '/news' },
    {
      ...entry,
      pageId: null,
      externalUrl: '/news',
      location: 'HEADER',
      sortOrder: 0,
      opensInNewTab: false,
      isVisible: true,
    },
  ],
  [{ ...entry, pageId: ID, externalUrl: '/news' }, ONE],
  [entry, ONE],
]);
