/*
 * Keeps the register of former pupils and the gifts they make. Both lists live in memory, are
 * seeded at setup, and take new entries at the front. People come in by hand or by importing the
 * graduates of a finished school year, and gifts point to them by id. Totals are added up from the
 * gifts on each request, with pledges kept apart from money received.
 */
import { randomUUID } from 'node:crypto';
import type { Form } from '@/client/adapter';
import { alumniDonationSchema, createAlumniSchema } from '@/schemas';
import { fields, find, matches, type Area } from '../../area';
import { filesOf } from '../../data/files';
import { idOf } from '../../data/ids';
import { daysAfter } from '../../data/moments';
import { BOYS, GIRLS } from '../../data/names';
import { phoneOf, pick } from '../../data/people';

interface Alumnus {
  id: string;
  /** The pupil they were; none for those whom somebody added by hand. */
  pupilId: string | null;
  firstName: string;
  lastName: string;
  graduationYear: number;
  photoUrl: string | null;
  city: string | null;
  university: string | null;
  occupation: string | null;
  employer: string | null;
  email: string | null;
  phone: string | null;
  consentToContact: boolean;
  willingToMentor: boolean;
}

interface Gift {
  id: string;
  alumniId: string;
  /**
   * A number in text form; sums turn it into a number and give back two decimals.
   */
  amount: string;
  purpose: string | null;
  method: NonNullable<Form<'alumniDonation'>['method']>;
  /**
   * A promise, counted in the total pledged and left out of what a person has given.
   */
  isPledge: boolean;
  isAnonymous: boolean;
  receivedOn: string;
}

/**
 * Spread over the seeded people in turn, so each entry replaces only the fields it names. The
 * empty one leaves its people without any details.
 */
const LIVES: readonly Partial<Alumnus>[] = [
  { city: 'Addis Ababa', occupation: 'Civil engineer', employer: 'City roads authority' },
  { city: 'Hawassa', university: 'Hawassa University' },
  { city: 'Nairobi', occupation: 'Nurse', university: 'Jimma University' },
  {},
  { city: 'Bahir Dar', occupation: 'Teacher', employer: 'Tana secondary school' },
];

/** Those who have left, and what they give. */
const alumni: Area = school => {
  const { records, now, get, post } = school;
  const thisYear = now().getUTCFullYear();
  // The blank person that every new one starts from, so that unknown fields are null rather than
  // absent.
  const nobody = {
    pupilId: null,
    photoUrl: null,
    city: null,
    university: null,
    occupation: null,
    employer: null,
    email: null,
    phone: null,
    consentToContact: false,
    willingToMentor: false,
  };
  // All values follow from the place, so the details repeat in fixed patterns. Place 4 takes a
  // boy's name, graduated five years ago, has a phone but no email, would mentor, and gets the
  // teacher's details from LIVES. The order of the spreads matters: blanks first, LIVES last.
  const people: Alumnus[] = Array.from({ length: 34 }, (_, place) => ({
    ...nobody,
    id: idOf('alumnus', place + 1),
    firstName: pick(place % 2 ? GIRLS : BOYS, place * 3 + 1)[0],
    lastName: pick(BOYS, place * 7 + 2)[0],
    graduationYear: thisYear - 1 - (place % 5),
    phone: place % 4 === 3 ? null : phoneOf(8000 + place),
    email: place % 3 ? null : `alumnus${place + 1}@mail.example`,
    consentToContact: place % 3 === 0,
    willingToMentor: place % 4 === 0,
    ...LIVES[place % LIVES.length],
  }));
  /** The newest first. */
  const gifts: Gift[] = [];
  // Appends, unlike the route for donations, so the calls below have to run from the newest gift
  // to the oldest. The place is an index into the seeded people and holds only until somebody is
  // added at the front.
  const give = (place: number, amount: string, daysAgo: number, more: Partial<Gift> = {}) =>
    gifts.push({
      id: randomUUID(),
      alumniId: people[place].id,
      amount,
      purpose: null,
      method: 'BANK',
      isPledge: false,
      isAnonymous: false,
      receivedOn: daysAfter(now(), -daysAgo),
      ...more,
    });
  give(0, '15000', 6, { purpose: 'Library books' });
  give(4, '50000', 12, { purpose: 'A new roof for the workshop', method: 'PLEDGE', isPledge: true });
  give(9, '2500', 31, { isAnonymous: true, method: 'MOBILE_MONEY' });

  const sumOf = (some: readonly Gift[]) =>
    some.reduce((sum, { amount }) => sum + Number(amount), 0).toFixed(2);
  // Swaps the two names for a full one and adds what the person has given. Whoever has only
  // pledged, like the person at place 4, shows 0.00.
  const describe = ({ firstName, lastName, ...person }: Alumnus) => ({
    ...person,
    fullName: `${firstName} ${lastName}`,
    totalGiven: sumOf(gifts.filter(gift => gift.alumniId === person.id && !gift.isPledge)),
  });

  // The search and the year narrow the items only; byYear counts everybody, so the choice of years
  // stays whole. For the 34 seeded people it gives 7 in each of the four latest years and 6 in the
  // earliest.
  get(
    '/operations/alumni',
    { query: fields('graduationYear', 'search'), can: 'alumni:view' },
    ({ query }) => ({
      items: people
        .filter(
          ({ graduationYear }) => !query.graduationYear || graduationYear === Number(query.graduationYear),
        )
        .filter(person =>
          matches(query.search, person.firstName, person.lastName, person.employer, person.university),
        )
        .map(describe),
      byYear: Object.fromEntries(
        [...new Set(people.map(({ graduationYear }) => graduationYear))].map(year => [
          year,
          people.filter(({ graduationYear }) => graduationYear === year).length,
        ]),
      ),
    }),
  );
  post(
    '/operations/alumni',
    { can: 'alumni:create', body: createAlumniSchema },
    ({ body: { photoFileId, firstName, lastName, graduationYear, ...body } }) => {
      const files = filesOf(school);
      // Added at the front, which the return below depends on when it describes the first person.
      // Fields left out of the form are stored as null.
      people.unshift({
        ...nobody,
        id: randomUUID(),
        firstName,
        lastName,
        graduationYear,
        photoUrl: photoFileId ? files.addressOf(files.find(photoFileId)) : null,
        city: body.city ?? null,
        university: body.university ?? null,
        occupation: body.occupation ?? null,
        employer: body.employer ?? null,
        email: body.email ?? null,
        phone: body.phone ?? null,
        consentToContact: body.consentToContact,
        willingToMentor: body.willingToMentor,
      });
      return describe(people[0]);
    },
  );

  post('/operations/alumni/import/:id', { can: 'alumni:create' }, ({ params }) => {
    const year = find(records.years, params.id, 'school year');
    // Who has graduated so far did so at the end of the last year that is over.
    const graduates =
      year.status === 'COMPLETED' ? records.pupils.filter(({ status }) => status === 'GRADUATED') : [];
    // Makes the import repeatable: a pupil already in the register is skipped. People added by
    // hand have no pupilId and so never count as a match.
    const fresh = graduates.filter(({ id }) => !people.some(({ pupilId }) => pupilId === id));
    // The graduation year is the first four characters of the day the school year ends, so
    // 2025-07-04 gives 2025.
    people.unshift(
      ...fresh.map(({ id, firstName, lastName }) => ({
        ...nobody,
        id: randomUUID(),
        pupilId: id,
        firstName,
        lastName,
        graduationYear: Number(year.endsOn.slice(0, 4)),
      })),
    );
    // With 30 graduates of whom 12 were there already, 18 are created and 12 skipped. A year that
    // is not over gives three zeros.
    return { created: fresh.length, skipped: graduates.length - fresh.length, total: graduates.length };
  });

  get('/operations/alumni-giving', { can: 'alumni:view' }, () => {
    const pledged = gifts.filter(({ isPledge }) => isPledge);
    const received = gifts.filter(({ isPledge }) => !isPledge);
    // The seeded gifts give 17500.00 received and 50000.00 pledged. The donor count takes in those
    // who only pledged, and somebody who gives twice counts once.
    return {
      items: gifts.map(({ alumniId, ...gift }) => {
        const { firstName, lastName } = find(people, alumniId);
        return { ...gift, alumni: { firstName, lastName } };
      }),
      totalReceived: sumOf(received),
      totalPledged: sumOf(pledged),
      donorCount: new Set(gifts.map(({ alumniId }) => alumniId)).size,
    };
  });
  post(
    '/operations/alumni-donations',
    { can: 'alumni:update', body: alumniDonationSchema },
    ({ body: { alumniId, amount, purpose = null, method, isPledge, isAnonymous, receivedOn } }) => {
      // The list follows the order of entry, so a gift entered late stands first whatever day it
      // was received. Looking the person up keeps gifts from pointing to nobody, which the giving
      // route relies on for the names.
      gifts.unshift({
        id: randomUUID(),
        alumniId: find(people, alumniId, 'person').id,
        amount,
        purpose,
        method,
        isPledge,
        isAnonymous,
        receivedOn,
      });
    },
  );
};

export default alumni;
