/*
 * Makes up the list of schools that the operators of the service work with: the demo school, four
 * in other stages, and one open school for each town. One helper fills in an entry from a few
 * facts and another a domain, both with defaults. The list is built once for each school's records
 * and then kept, so later callers get the same array and see changes made to its entries. Its
 * counts and dates stay as they were when it was first asked for.
 */
import type { PlatformSchool } from '@/client/endpoints/platform';
import type { DomainStatus } from '@/domain';
import { idOf } from './ids';
import { ago, daysAfter } from './moments';
import { perSchool } from './perSchool';

export interface SchoolDomain {
  id: string;
  hostname: string;
  status: DomainStatus;
  isPrimary: boolean;
  addedByPlatform: boolean;
  lastError: string | null;
  lastCheckedAt: string | null;
}

/** Towns whose schools are open, so that the list is as long as a real one. */
const TOWNS =
  'Adama Jimma Mekelle Dessie Harar Dilla Asosa Gambela Jijiga Semera Axum Adigrat Bishoftu Ziway Nekemte Metu Goba Hosaena Sodo Arba Shashemene Woldia Lalibela Ambo Bonga';

export type Entry = PlatformSchool & { domains: SchoolDomain[] };

/** Every school of the service as its operators know it; the demo school itself comes first. */
export const platformSchoolsOf = perSchool<Entry[]>(({ records, now }) => {
  // Takes an age in days instead of dates, so the entries stay equally old whenever the demo runs.
  const school = (
    name: string,
    status: string,
    city: string,
    region: string,
    contactName: string,
    [branches, users]: [number, number],
    days: number,
  ): Entry => {
    // The first word must differ between schools, since the id and the mail address are made from
    // it too: "Walia International School" becomes "walia".
    const slug = name.split(' ')[0].toLowerCase();
    // A suspended school has been open before, so it too gets an onboarding date, five days after
    // its creation: 700 days ago and 695 days ago.
    const isOpen = ['ACTIVE', 'SUSPENDED'].includes(status);
    return {
      id: idOf('school', slug),
      name,
      slug,
      status,
      schoolType: 'PRIVATE',
      city,
      region,
      contactName,
      contactEmail: `office@${slug}.example`,
      createdAt: `${daysAfter(now(), -days)}T08:00:00.000Z`,
      onboardedAt: isOpen ? `${daysAfter(now(), 5 - days)}T08:00:00.000Z` : null,
      lastActivityAt: isOpen ? ago(now(), '25m') : null,
      _count: { branches, users },
      domains: [],
    };
  };
  const people = records.accounts.filter(({ isPlatformUser }) => !isPlatformUser).length;
  // The defaults describe a domain that waits for its check; rest is spread last so that it can
  // replace them.
  const domain = (hostname: string, rest: Partial<SchoolDomain>): SchoolDomain => ({
    id: idOf('domain', hostname),
    hostname,
    status: 'PENDING',
    isPrimary: false,
    addedByPlatform: false,
    lastError: null,
    lastCheckedAt: ago(now(), '3d 09:05'),
    ...rest,
  });

  const own = school(
    'Selam Academy',
    'ACTIVE',
    'Addis Ababa',
    'ADDIS_ABABA',
    'Meron Elias',
    [records.campuses.length, people],
    400,
  );
  // Every entry starts without domains, so those of the demo school are added afterwards.
  own.domains.push(
    domain('www.selam.edu.et', { status: 'ACTIVE', isPrimary: true }),
    domain('selamacademy.com', {
      status: 'FAILED',
      addedByPlatform: true,
      lastError: 'The confirmation record was not found.',
    }),
  );
  // Town entries vary with their index: Harar, at 4, gets 1 + 4 % 3 = 2 branches, 348 users and an
  // age of 94 days.
  return [
    own,
    school('Abay Secondary School', 'PENDING', 'Bahir Dar', 'AMHARA', 'Getachew Tadesse', [1, 0], 2),
    school('Tana Primary School', 'PROVISIONING', 'Gondar', 'AMHARA', 'Hiwot Bekele', [1, 1], 6),
    school('Walia International School', 'SUSPENDED', 'Hawassa', 'SIDAMA', 'Dawit Haile', [2, 640], 700),
    school('Entoto Kindergarten', 'REJECTED', 'Addis Ababa', 'ADDIS_ABABA', 'Rahel Girma', [1, 0], 40),
    ...TOWNS.split(' ').map((town, index) =>
      school(
        `${town} Academy`,
        'ACTIVE',
        town,
        '',
        'Abebe Lema',
        [1 + (index % 3), 200 + index * 37],
        90 + index,
      ),
    ),
  ];
});
