/** People, accounts and classes as screens name them. */
import { NOTHING } from '@/ui/words';

export const fullName = (person: {
  firstName?: string | null;
  middleName?: string | null;
  lastName?: string | null;
}) => [person.firstName, person.middleName, person.lastName].filter(Boolean).join(' ');

/** A person by the first and the last of their names. */
export const nameOf = ({ firstName, lastName }: { firstName: string; lastName: string }) =>
  `${firstName} ${lastName}`.trim();

let alphabet: Intl.Collator | undefined;

/** The order of names. `localeCompare` would look up the rules of the language for each pair anew. */
export const compareNames = (a: string, b: string) => (alphabet ??= new Intl.Collator()).compare(a, b);

export const firstName = (fullName: string) => fullName.trim().split(/\s+/)[0] ?? '';

/** Grade and section as one label, the grade said once: "Grade 9" and "9B" or "Grade 9 B". */
export function classLabel(grade?: string | null, section?: string | null): string {
  if (!section) return grade || NOTHING;
  if (!grade || section.toLowerCase().startsWith(grade.toLowerCase())) return section;
  return `${grade} ${section}`;
}

export interface LoginRecord {
  hasLogin: boolean;
  active: boolean;
  lastSignedInAt?: string | null;
}

export function loginStatusLine(
  login: LoginRecord | null | undefined,
  writeInstant: (instant: string) => string,
): string {
  if (!login?.hasLogin) return 'No login yet';
  if (!login.active) return 'Login switched off';
  return login.lastSignedInAt
    ? `Signed in ${writeInstant(login.lastSignedInAt)}`
    : 'Login issued, not used yet';
}
