/*
 * Makes the starting content of the service's website: page texts, articles, showcased schools,
 * questions and visitors' messages. Two small helpers fill in what articles and messages have in
 * common, and each entry overrides what differs. Times are counted back from the given moment, and
 * every call builds new objects.
 */
import type {
  MarketingFaq,
  MarketingMessage,
  MarketingPost,
  MarketingShowcase,
} from '@/client/endpoints/siteAdmin';
import { idOf } from './ids';
import { ago } from './moments';

/** What stands on the service's own website, and what its visitors have written. */
export function makeSite(now: Date) {
  // Texts are kept by language code, and an empty object means that nothing has been written in
  // any language yet. The sections differ in shape, so their values are typed as unknown and
  // readers must check them.
  const content: Record<string, unknown> = {
    brand: {
      name: 'Vorl Rured',
      tagline: { en: 'One school, one place', am: 'አንድ ትምህርት ቤት፣ አንድ ቦታ' },
    },
    home: {
      heroTitle: { en: 'Know every pupil, lose no paper' },
      heroBody: {},
      showStats: true,
    },
    contact: { email: 'hello@vorl-rured.example', phone: '+251 911 20 30 40', address: {}, hours: {} },
  };

  // An article is a published PRODUCT one unless its entry says otherwise. Id and slug come from
  // the same word, so slugs must be unique. The days only set the date: 9 gives "9d 10:30".
  const article = (slug: string, days: number, rest: Partial<MarketingPost>): MarketingPost => ({
    id: idOf('article', slug),
    slug,
    category: 'PRODUCT',
    title: {},
    summary: {},
    body: {},
    status: 'PUBLISHED',
    updatedAt: ago(now, `${days}d 10:30`),
    ...rest,
  });
  // Listed newest first, at 2, 9 and 30 days. The entries differ on purpose in what they fill in:
  // one is a draft with nothing but a title, and one has an Oromo title beside the English.
  const posts = [
    article('report-cards-in-four-languages', 2, {
      title: { en: 'Report cards in four languages', am: 'የውጤት ካርድ በአራት ቋንቋዎች' },
      summary: {
        en: 'A family reads the card in the language it speaks at home.',
        am: 'ቤተሰብ ካርዱን በቤቱ ቋንቋ ያነባል።',
      },
      body: {
        en: 'From this term on, every report card is printed in the language that the family has chosen.\n\nNothing has to be switched on.',
      },
    }),
    article('new-year-training', 9, {
      category: 'EVENTS',
      title: { en: 'Training before the new year' },
      status: 'DRAFT',
    }),
    article('tana-primary-joins', 30, {
      category: 'SCHOOLS',
      title: { en: 'Tana Primary School joins', om: 'Mana Barumsaa Xaanaa' },
      body: { en: 'Four hundred pupils by the lake now have their registers on the phone.' },
    }),
  ];

  // One entry is complete and visible, the other hidden with no quote and null for the person
  // quoted and the number of pupils, so both shapes occur. The gap between the sort orders 0 and
  // 10 leaves room to place another in between.
  const showcase: MarketingShowcase[] = [
    {
      id: idOf('showcase', 'selam'),
      schoolName: 'Selam Academy',
      city: 'Addis Ababa',
      quote: { en: 'Registers are done before the first lesson ends.' },
      quoteBy: 'Meron Elias, owner',
      pupils: 640,
      isVisible: true,
      sortOrder: 0,
    },
    {
      id: idOf('showcase', 'walia'),
      schoolName: 'Walia International School',
      city: 'Hawassa',
      quote: {},
      quoteBy: null,
      pupils: null,
      isVisible: false,
      sortOrder: 10,
    },
  ];

  // One question is shown and one hidden; the hidden one is in English only.
  const faqs: MarketingFaq[] = [
    {
      id: idOf('faq', 1),
      category: 'PRICING',
      question: { en: 'Do we pay for each pupil?', am: 'ክፍያው በተማሪ ነው?' },
      answer: { en: 'Yes, once a term, for the pupils who are enrolled on its first day.' },
      isVisible: true,
      sortOrder: 0,
    },
    {
      id: idOf('faq', 2),
      category: 'SECURITY',
      question: { en: 'Who can see our records?' },
      answer: { en: 'Your own people, each what their role needs.' },
      isVisible: false,
      sortOrder: 5,
    },
  ];

  // The text has no default, so the type demands it with every message, while topic, locale and
  // status fall back to an unread English one. The id comes from the sender's name, so a second
  // message under the same name would need another key.
  const message = (
    name: string,
    sent: string,
    rest: Partial<MarketingMessage> & Pick<MarketingMessage, 'message'>,
  ): MarketingMessage => ({
    id: idOf('website message', name),
    name,
    topic: 'OTHER',
    locale: 'en',
    status: 'NEW',
    createdAt: sent,
    ...rest,
  });
  // Newest first, from 50 minutes to 20 days, with each of the statuses NEW, ANSWERED and
  // ARCHIVED. Some senders leave only a phone number or only an email address, so neither can be
  // relied on.
  const messages = [
    message('Aster Wolde', ago(now, '50m'), {
      schoolName: 'Blue Nile School',
      email: 'aster@bluenile.example',
      phone: '+251 911 55 66 77',
      topic: 'DEMO',
      message:
        'We are 900 pupils on two campuses and would like to see the gate and the fees in use. Could somebody come on a Thursday afternoon, after four?',
    }),
    message('ከበደ ታደሰ', ago(now, '1d 16:10'), {
      phone: '+251 912 33 44 55',
      topic: 'PRICING',
      locale: 'am',
      message: 'ለአንድ ተማሪ ስንት ነው? የመንግሥት ትምህርት ቤቶች ቅናሽ አላቸው?',
    }),
    message('Lensa Gemechu', ago(now, '4d 09:05'), {
      email: 'lensa@adama.example',
      topic: 'SUPPORT',
      status: 'ANSWERED',
      note: 'Sent her the guide for owners.',
      message: 'I cannot find where the school’s stamp is changed.',
    }),
    message('Samuel Bekele', ago(now, '20d 11:00'), {
      email: 'samuel@print.example',
      status: 'ARCHIVED',
      message: 'We print school bags at a good price.',
    }),
  ];
  // Articles leave here as posts; nothing is sorted or filtered, so drafts and hidden entries are
  // included.
  return { content, posts, showcase, faqs, messages };
}
