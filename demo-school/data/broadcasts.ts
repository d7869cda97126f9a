/*
 * Supplies the email broadcasts of the demo platform and works out who receives them. The
 * subscribers are made first and passed on, since the newsletter's readers are drawn from them. An
 * audience becomes readers through readersOf, and recipientsFrom then reduces those to one queued
 * recipient per email address. Where an address occurs twice, the last reader's details are kept
 * in the first one's place.
 */
import type {
  Audience,
  BroadcastRecipient,
  EmailBroadcast,
  Subscriber,
  SubscriberStatus,
} from '@/client/endpoints/emailAdmin';
import type { School } from '../area';
import { idOf } from './ids';
import { ago } from './moments';
import { platformSchoolsOf } from './platformSchools';

interface Reader {
  email: string;
  name: string | null;
  locale: string;
}

/** A broadcast with everybody it was counted for. */
export type StoredBroadcast = Omit<EmailBroadcast, 'total' | 'sent' | 'failed' | 'skipped' | 'queued'> & {
  /**
   * Holds each recipient's own status, from which the totals left out above can be counted.
   */
  recipients: BroadcastRecipient[];
};

const SUBSCRIBERS: readonly (readonly [name: string, locale: string, status: SubscriberStatus])[] = [
  ['Mekdes Alemu', 'am', 'SUBSCRIBED'],
  ['Tolera Dida', 'om', 'SUBSCRIBED'],
  ['Haben Kidane', 'ti', 'SUBSCRIBED'],
  ['Eleni Worku', 'en', 'PENDING'],
  ['Yared Assefa', 'en', 'UNSUBSCRIBED'],
];
/** So many more have left only their address. */
const OTHERS = 27;

/**
 * Anyone not PENDING is given a confirmation five minutes after signing up, including the person
 * who has since unsubscribed.
 */
export function makeSubscribers(now: Date): Subscriber[] {
  const subscriber = (
    email: string,
    days: number,
    rest: Pick<Subscriber, 'locale' | 'status'> & Partial<Subscriber>,
  ): Subscriber => ({
    id: idOf('subscriber', email),
    email,
    source: 'WEBSITE',
    createdAt: ago(now, `${days}d 12:15`),
    confirmedAt: rest.status === 'PENDING' ? null : ago(now, `${days}d 12:20`),
    ...rest,
  });
  // The address is the first name in lower case, and the id is made from the address, so first
  // names in the list must differ. Named subscribers joined 1 to 5 days ago, the imported ones 10
  // to 36.
  return [
    ...SUBSCRIBERS.map(([name, locale, status], index) =>
      subscriber(`${name.split(' ')[0].toLowerCase()}@mail.example`, index + 1, { name, locale, status }),
    ),
    ...Array.from({ length: OTHERS }, (_, index) =>
      subscriber(`reader${index + 1}@mail.example`, index + 10, {
        locale: 'en',
        status: 'SUBSCRIBED',
        source: 'IMPORT',
      }),
    ),
  ];
}

const LEADERS = ['SCHOOL_OWNER', 'SCHOOL_ADMIN', 'PRINCIPAL'];

/** Whom a group of readers holds. All of them but the newsletter's belong to a school. */
export function readersOf(
  school: School,
  subscribers: readonly Subscriber[],
  audience: Audience,
  schoolIds: readonly string[],
): Reader[] {
  // The newsletter ignores schoolIds, and people who are PENDING or UNSUBSCRIBED are left out.
  if (audience === 'NEWSLETTER') {
    return subscribers
      .filter(({ status }) => status === 'SUBSCRIBED')
      .map(({ email, name = null, locale }) => ({ email, name, locale }));
  }
  const { accounts, school: own } = school.records;
  // An empty schoolIds means every school, not none.
  const schools = platformSchoolsOf(school).filter(({ id }) => !schoolIds.length || schoolIds.includes(id));
  // One role of parent, student or tutor is enough to stop an account from counting as staff, even
  // if it also teaches. For the remaining audiences the final S is dropped to get the role, so
  // PARENTS looks for PARENT.
  const isWanted = ({ roles }: { roles: string[] }) => {
    const isStaff = !roles.some(role => ['PARENT', 'STUDENT', 'TUTOR'].includes(role));
    if (audience === 'SCHOOL_LEADERS') return roles.some(role => LEADERS.includes(role));
    return audience === 'STAFF' ? isStaff : roles.includes(audience.replace(/S$/, ''));
  };
  // Other schools are reached only through their contact person, and only for SCHOOL_LEADERS. The
  // own school is excluded because its leaders come from its accounts.
  const others = audience === 'SCHOOL_LEADERS' ? schools.filter(({ slug }) => slug !== own.slug) : [];
  // The own accounts count only if the school passed the filter above; platform users are never
  // among them.
  return [
    ...(schools.some(({ slug }) => slug === own.slug) ? accounts : [])
      .filter(account => !account.isPlatformUser && isWanted(account))
      .map(({ email, displayName, locale }) => ({ email, name: displayName, locale: locale ?? 'en' })),
    ...others.map(({ contactEmail, contactName }) => ({
      email: contactEmail ?? '',
      name: contactName,
      locale: 'en',
    })),
  ];
}

/** Whoever is in several groups gets one copy. */
export const recipientsFrom = (readers: readonly Reader[]): BroadcastRecipient[] =>
  [...new Map(readers.map(reader => [reader.email, reader])).values()].map(reader => ({
    id: idOf('recipient', reader.email),
    status: 'QUEUED',
    ...reader,
  }));

export function makeBroadcasts(school: School, subscribers: readonly Subscriber[]): StoredBroadcast[] {
  const now = school.now();
  // The id comes from the subject given here, so a translated subject in rest does not change it.
  const broadcast = (subject: string, rest: Partial<StoredBroadcast>): StoredBroadcast => ({
    id: idOf('broadcast', subject),
    subject: { en: subject },
    preheader: {},
    body: { en: `Hello {{name}},\n\n${subject}.` },
    buttonLabel: {},
    audience: ['NEWSLETTER'],
    schoolIds: [],
    status: 'DRAFT',
    updatedAt: ago(now, '1d 15:00'),
    recipients: [],
    ...rest,
  });
  // The sent newsletter has 30 recipients: 3 named subscribers and 27 imported ones. Index 2, the
  // last of the named, failed and index 7 was skipped, which leaves 28 sent. The scheduled one
  // goes out exactly 48 hours from now.
  return [
    broadcast('Report cards in four languages', {
      subject: { en: 'Report cards in four languages', am: 'የውጤት ካርድ በአራት ቋንቋዎች' },
      audience: ['SCHOOL_LEADERS', 'STAFF'],
    }),
    broadcast('Training before the new year', {
      status: 'SCHEDULED',
      scheduledAt: new Date(now.getTime() + 2 * 24 * 60 * 60_000).toISOString(),
    }),
    broadcast('The newsletter of November', {
      status: 'SENT',
      startedAt: ago(now, '6d 09:00'),
      recipients: recipientsFrom(readersOf(school, subscribers, 'NEWSLETTER', [])).map((reader, index) => ({
        ...reader,
        status: index === 2 ? 'FAILED' : index === 7 ? 'SKIPPED' : 'SENT',
        error: index === 2 ? 'The mailbox is full.' : undefined,
      })),
    }),
  ];
}
