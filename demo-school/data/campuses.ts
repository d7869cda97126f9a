/*
 * Makes the two campuses of the demo school, building a fresh list on each call.
 */
import type { Branch } from '@/client/endpoints/branches';
import { idOf } from './ids';

/** A campus as the office keeps it. How many learn there is counted when somebody asks. */
export type Campus = Omit<Branch, 'studentCount' | 'classCount'>;

/**
 * The given fields are spread last and win over the defaults, so the second campus stays
 * semi-autonomous while the headquarters is centralized. The id is made from the code.
 */
const campus = (own: Pick<Campus, 'name' | 'code'> & Partial<Campus>): Campus => ({
  id: idOf('campus', own.code),
  branchType: 'MAIN_CAMPUS',
  isHeadquarters: false,
  isActive: true,
  city: 'Addis Ababa',
  operatingModel: 'SEMI_AUTONOMOUS',
  ...own,
});

export const makeCampuses = (): Campus[] => [
  campus({
    name: 'Bole campus',
    code: 'BOLE',
    isHeadquarters: true,
    address: 'Africa Avenue, behind the stadium',
    phone: '+251911200300',
    email: 'bole@selam.example',
    capacity: 900,
    operatingModel: 'CENTRALIZED',
  }),
  campus({ name: 'Piassa campus', code: 'PIASSA', branchType: 'SATELLITE_CAMPUS', capacity: 300 }),
];
