import type { Name } from './names';

/** Every account of the demo school has this password. */
export const DEMO_PASSWORD = 'Selam-2026';

/** What the school knows of everybody: pupils, guardians and staff. */
export interface Person {
  id: string;
  firstName: string;
  middleName: string;
  lastName: string;
  amharicName: string;
  gender: 'MALE' | 'FEMALE';
}

export const makePerson = (
  id: string,
  gender: Person['gender'],
  first: Name,
  father: Name,
  grandfather: Name,
): Person => ({
  id,
  firstName: first[0],
  middleName: father[0],
  lastName: grandfather[0],
  amharicName: `${first[1]} ${father[1]} ${grandfather[1]}`,
  gender,
});

export const pick = (names: readonly Name[], number: number): Name => names[number % names.length];

export const phoneOf = (number: number) => `+2519${String(11_000_000 + number).padStart(8, '0')}`;

export const fullName = (of: Person) => [of.firstName, of.middleName, of.lastName].filter(Boolean).join(' ');
