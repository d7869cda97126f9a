import type { Form } from '@/client/adapter';
import { operations } from '@/client/endpoints/operations';
import { dotted } from '@/ui/words';

/** A former pupil. */
export interface Alumnus {
  id: string;
  fullName: string;
  graduationYear: number;
  photoUrl?: string | null;
  city?: string | null;
  university?: string | null;
  occupation?: string | null;
  employer?: string | null;
  email?: string | null;
  phone?: string | null;
  /** They have said that the school may write to them or ring them. */
  consentToContact: boolean;
  willingToMentor: boolean;
  /** In Birr. */
  totalGiven?: string | null;
}

export interface Register {
  items: Alumnus[];
  /** How many left in which year. */
  byYear: Record<string, number>;
}

export type GiftMethod = NonNullable<Form<'alumniDonation'>['method']>;

export interface Gift {
  id: string;
  alumni?: { firstName: string; lastName: string } | null;
  amount: string;
  purpose?: string | null;
  method: GiftMethod;
  /** Promised, not yet received. */
  isPledge: boolean;
  isAnonymous: boolean;
  receivedOn: string;
}

export interface Giving {
  items: Gift[];
  totalReceived: string;
  totalPledged: string;
  donorCount: number;
}

/** What every change at this desk touches. */
export const OPERATIONS = ['operations'];

export const registerQuery = (search = '', graduationYear = '') => ({
  queryKey: ['operations', 'alumni', search, graduationYear],
  queryFn: () => operations.alumni<Register>({ search: search || undefined, graduationYear }),
});
export const givingQuery = {
  queryKey: ['operations', 'alumni', 'giving'],
  queryFn: () => operations.giving<Giving>(),
};

export const workOf = ({ occupation, employer }: Alumnus) => occupation && dotted(occupation, employer);
