import {
  operations,
  type ClubActivity,
  type ClubCategory,
  type ClubRole,
} from '@/client/endpoints/operations';
import { choicesOf } from '@/ui/lists';
import { plural } from '@/ui/numbers';
import { dotted } from '@/ui/words';

/** A club as the desk lists it. */
export interface ListedClub {
  id: string;
  name: string;
  category: ClubCategory;
  description: string | null;
  meetingSchedule: string | null;
  meetingPlace: string | null;
  memberCount: number;
  /** None where the club has no limit; 0 when it is full. */
  placesLeft: number | null;
  /** In Birr. */
  feePerTerm: string;
  isActive: boolean;
}

export interface Club extends ListedClub {
  /** A leaving certificate quotes it, so it never changes. */
  code: string;
  capacity: number | null;
  /** The account of whoever runs it. */
  supervisorUserId: string | null;
  memberships: Member[];
  activities: ClubActivity[];
}

export interface Member {
  id: string;
  student: { id: string; firstName: string; lastName: string; studentNumber: string };
  role: ClubRole;
  joinedOn: string;
}

export const CATEGORIES: readonly { value: ClubCategory; label: string }[] = [
  { value: 'ACADEMIC', label: 'Academic' },
  { value: 'SPORT', label: 'Sport' },
  { value: 'ARTS', label: 'Arts' },
  { value: 'SERVICE', label: 'Service' },
  { value: 'TECHNOLOGY', label: 'Technology' },
  { value: 'LANGUAGE', label: 'Language' },
  { value: 'OTHER', label: 'Something else' },
];

const ROLES: readonly ClubRole[] = ['MEMBER', 'PRESIDENT', 'SECRETARY', 'TREASURER', 'CAPTAIN'];
export const ROLE_OPTIONS = choicesOf(ROLES);

/** When and where a club meets. */
export const meetingLine = ({ meetingSchedule, meetingPlace }: ListedClub) =>
  dotted(meetingSchedule || 'No set time', meetingPlace);

export const placesLine = (places: number) => plural(places, 'place left', 'places left');

export const CLUBS = ['operations', 'clubs'];
/** The clubs of one kind, or all of them. */
export const clubsQuery = (category = '') => ({
  queryKey: [...CLUBS, category],
  queryFn: () => operations.clubs<{ items: ListedClub[] }>({ category: category || undefined }),
});
/** Who is in a club. */
export const membersQuery = (clubId: string) => ({
  queryKey: ['operations', 'club', clubId, 'members'],
  queryFn: async () => (await operations.club<Club>(clubId)).memberships,
});
export const touchedBy = (clubId: string) => [CLUBS, ['operations', 'club', clubId]];
