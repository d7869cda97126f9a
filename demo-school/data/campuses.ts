import { idOf } from './ids';

export interface Campus {
  id: string;
  name: string;
  code: string;
  city: string;
}

const campus = (name: string, code: string, city: string): Campus => ({
  id: idOf('campus', code),
  name,
  code,
  city,
});

export const makeCampuses = (): Campus[] => [
  campus('Bole campus', 'BOLE', 'Addis Ababa'),
  campus('Piassa campus', 'PIASSA', 'Addis Ababa'),
];
