import type { AppKey } from '@/i18n/catalogues';

/** The groups of people one may write to, in the order in which they are offered. */
export const GROUPS = {
  DEPARTMENT: 'messages.department',
  STAFF: 'messages.staff',
  FAMILY: 'messages.families',
  CLASSMATE: 'messages.classmates',
} as const satisfies Record<string, AppKey>;

export interface Correspondent {
  userId: string;
  name: string;
  role: string;
  group: keyof typeof GROUPS;
}

const MOST_IN_A_GROUP = 25;

/** Who is offered, group by group; a group without anybody is left out. */
export function offered(people: readonly Correspondent[], chosen: readonly Correspondent[]) {
  const taken = new Set(chosen.map(({ userId }) => userId));
  const free = people.filter(({ userId }) => !taken.has(userId));
  return (Object.keys(GROUPS) as Correspondent['group'][])
    .map(group => ({
      heading: GROUPS[group],
      people: free.filter(person => person.group === group).slice(0, MOST_IN_A_GROUP),
    }))
    .filter(group => group.people.length > 0);
}

/** Pupils write to each other alone, without anybody else in the conversation. */
export const withRecipient = (chosen: readonly Correspondent[], person: Correspondent): Correspondent[] =>
  [...chosen, person].some(({ group }) => group === 'CLASSMATE') ? [person] : [...chosen, person];
