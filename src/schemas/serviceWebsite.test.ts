/*
 * Checks the website schemas with pairs of input and expected result, the result being either a
 * value or a list of complaints. Most attention goes to what happens to empty text: it may vanish,
 * turn into null or count as missing, depending on the field.
 */
import {
  localizedSchema,
  marketingContactSchema,
  marketingContentSchemas,
  marketingPostSchema,
  marketingTeamMemberSchema,
} from './serviceWebsite';
import { reads } from './testing';

// Trimming comes before counting, so 400 letters between two spaces still fit. An unknown language
// is reported on the object itself, hence the empty path before the colon.
reads('a text in several languages', localizedSchema(), [
  [undefined, {}],
  [{ am: ` ${'ሀ'.repeat(400)} ` }, { am: 'ሀ'.repeat(400) }],
  [{ am: 'ሀ'.repeat(401) }, ['am: Too big: expected string to have <=400 characters']],
  [{ amh: 'ሰላም' }, [': Unrecognized key: "amh"']],
]);

// Only a truly empty text counts as absent. Three spaces go on to the e-mail check and fail there.
reads('the contact details', marketingContentSchemas.contact, [
  [
    { email: '', mapUrl: '', x: ' https://a.example ' },
    { x: 'https://a.example', address: {}, hours: {} },
  ],
  [
    { email: '   ', mapUrl: 'javascript:alert(1)', fax: '1' },
    ['email: Invalid email address', 'mapUrl: Invalid URL', ': Unrecognized key: "fax"'],
  ],
]);

/**
 * Two dashes in a row are refused here, though the slug of a school allows them.
 */
const SLUG = ['slug: Use lowercase letters, numbers and dashes'];
reads('the address of an article', marketingPostSchema, [
  [
    { slug: 'Open-Day' },
    { slug: 'open-day', category: 'PRODUCT', title: {}, summary: {}, body: {}, status: 'DRAFT' },
  ],
  [{ slug: 'open--day' }, SLUG],
  [{ slug: 'open-' }, SLUG],
]);

const member = { slug: 'hana', name: 'Hana' };
/**
 * Holds the defaults only. Optional fields without one, such as sinceYear, must not appear in the
 * result.
 */
const filled = {
  ...member,
  team: 'PRODUCT',
  role: {},
  headline: {},
  bio: {},
  quote: {},
  skills: [],
  highlights: [],
  links: {},
  isVisible: true,
  sortOrder: 0,
};
// Three cases must stay apart: no photoUrl leaves the key out, an empty one gives null, and a
// filled one is kept.
reads('the photo of a person', marketingTeamMemberSchema, [
  [member, filled],
  [
    { ...member, photoUrl: '' },
    { ...filled, photoUrl: null },
  ],
  [
    { ...member, photoUrl: 'site:hana-2' },
    { ...filled, photoUrl: 'site:hana-2' },
  ],
  [{ ...member, photoUrl: 'http://a.example/hana.jpg' }, ['photoUrl: Use an https:// link']],
]);

const message = { name: 'Hana', message: 'How much is it for 300 pupils?' };
const sent = { ...message, topic: 'OTHER', locale: 'en' };
/**
 * A phone of one space is trimmed to nothing, so it must count as missing just like an absent one.
 */
const NOBODY = ['email: Give an email or a phone number so we can answer'];
reads('a message of a visitor', marketingContactSchema, [
  [
    { ...message, email: '', phone: '0912' },
    { ...sent, phone: '0912' },
  ],
  [
    { ...message, email: 'Hana@school.example' },
    { ...sent, email: 'hana@school.example' },
  ],
  [{ ...message, email: '', phone: ' ' }, NOBODY],
  [message, NOBODY],
]);
