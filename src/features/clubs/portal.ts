/*
 * Describes clubs as families see them and turns the raw values of those answers into something to
 * show. Statuses and kinds arrive as plain strings, so applicationStanding and postKind look them
 * up in fixed tables and fall back when a value is not listed. nextByClub reduces a list of
 * activities to the next one for each club, and useFeeText words the fee. Labels are translation
 * keys rather than finished text.
 */
import type { ClubActivity, ClubRole } from '@/client/endpoints/operations';
import { useI18n } from '@/i18n/app';
import type { IconName } from '@/ui/Icon';
import { isZero, money } from '@/ui/money';
import type { HueName } from '@/ui/tokens';

/** What a club posts, with its pictures. */
export interface Post extends ClubActivity {
  clubId: string;
  /**
   * PostCard draws the thumbnail and passes url on when the picture is tapped.
   */
  photos: { id: string; url: string; thumbnailUrl: string }[];
}

/** A club as families read of it. */
export interface FamilyClub {
  id: string;
  name: string;
  category: string;
  description: string | null;
  meetingSchedule: string | null;
  meetingPlace: string | null;
  /** None where the club has no limit. */
  capacity?: number | null;
  memberCount: number;
  /** In Birr. */
  feePerTerm: string;
  isFull: boolean;
  logoUrl?: string | null;
  supervisorName: string | null;
  questionCount: number;
}

export interface ChildClubs {
  memberships: {
    id: string;
    role: ClubRole;
    club: Pick<FamilyClub, 'id' | 'name' | 'meetingSchedule' | 'meetingPlace'>;
  }[];
  /** Of the clubs that the child is in. */
  activities: Post[];
  available: FamilyClub[];
  applications: {
    id: string;
    clubId: string;
    club: { name: string };
    status: string;
    createdAt: string;
    /** What the club wrote with its decision. */
    decisionNote: string | null;
  }[];
}

/**
 * One club as it concerns one child; membership and application are null where the child has none.
 */
export interface ChildClub {
  club: FamilyClub;
  membership: { role: ClubRole } | null;
  application: { status: string } | null;
  upcoming: Post[];
  past: Post[];
}

const APPLICATIONS = {
  PENDING: { label: 'clubs.waiting', tone: 'caution' },
  ACCEPTED: { label: 'clubs.accepted', tone: 'positive' },
  DECLINED: { label: 'clubs.declined', tone: 'critical' },
  WITHDRAWN: { label: 'clubs.withdrawn', tone: 'neutral' },
} as const;
/**
 * The cast only satisfies the compiler: a status outside the table gives undefined at run time,
 * and the fallback catches it. It reads as waiting, but in a neutral tone where PENDING has
 * caution.
 */
export const applicationStanding = (status: string) =>
  APPLICATIONS[status as keyof typeof APPLICATIONS] ?? ({ label: 'clubs.waiting', tone: 'neutral' } as const);

/**
 * The satisfies clause checks icon and hue names against the design system, while as const keeps
 * the labels as exact keys for t.
 */
const KINDS = {
  MEETING: { label: 'club.kindMeeting', icon: 'people', hue: 'blue' },
  COMPETITION: { label: 'club.kindCompetition', icon: 'medal', hue: 'orange' },
  TRIP: { label: 'club.kindTrip', icon: 'bus', hue: 'green' },
  PERFORMANCE: { label: 'club.kindPerformance', icon: 'star', hue: 'pink' },
  SERVICE: { label: 'club.kindService', icon: 'heart', hue: 'rose' },
  TRAINING: { label: 'club.kindTraining', icon: 'bolt', hue: 'indigo' },
} as const satisfies Record<string, { label: string; icon: IconName; hue: HueName }>;
/**
 * An unlisted kind is labelled as a meeting but keeps a calendar icon, unlike a real MEETING with
 * its people.
 */
export const postKind = (kind: string) =>
  KINDS[kind as keyof typeof KINDS] ??
  ({ label: 'club.kindMeeting', icon: 'calendar', hue: 'blue' } as const);

/** The first thing that each club has planned from a day on. */
export function nextByClub<Planned extends Pick<Post, 'clubId' | 'heldOn'>>(
  activities: readonly Planned[],
  today: string,
): Map<string, Planned> {
  const next = new Map<string, Planned>();
  // Days are compared as text, which is right only if both sides are written year first with
  // leading zeros; today must be such a ten-character day. An activity on that very day still
  // counts. The filter makes a new array, so the sort leaves the caller's list alone.
  const toCome = activities
    .filter(({ heldOn }) => heldOn.slice(0, 10) >= today)
    .sort((a, b) => (a.heldOn < b.heldOn ? -1 : a.heldOn > b.heldOn ? 1 : 0));
  for (const activity of toCome) {
    // The list runs from the earliest on, so the first entry met for a club is its next one. With
    // today the 10th, activities on the 9th, 20th and 12th leave the 12th. On a tie the one that
    // came first in the input wins.
    if (!next.has(activity.clubId)) next.set(activity.clubId, activity);
  }
  // A club with nothing to come has no entry.
  return next;
}

/** What a club costs, in words. */
export function useFeeText() {
  // The hook returns a function, so one call at the top of a component can word the fees of a
  // whole list, where a hook could not be called in a loop.
  const { t } = useI18n();
  return ({ feePerTerm }: Pick<FamilyClub, 'feePerTerm'>) =>
    isZero(feePerTerm) ? t('clubs.free') : t('clubs.perTerm', { amount: money(feePerTerm) });
}
