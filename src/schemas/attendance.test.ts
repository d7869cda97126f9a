/*
 * Checks the attendance schemas with tables for `reads`: each row pairs what is sent with either
 * the parsed value or the list of expected messages, each led by the path of its field.
 */
import { absenteeismQuerySchema, openRegisterSchema, saveRegisterSchema } from './attendance';
import { reads } from './testing';

const ID = '7d9f3c1a-52b4-4e0f-9a6d-0c8b1e2f3a4d';

/**
 * The smallest valid daily register; the rows vary one field of it at a time.
 */
const register = { sectionId: ID, sessionDate: '2026-08-25' };
reads('a register to open', openRegisterSchema, [
  [
    { ...register, sessionDate: ' 2026-08-25 ' },
    { ...register, mode: 'DAILY' },
  ],
  [{ ...register, mode: 'PER_PERIOD' }, ['bellPeriodId: Choose the lesson this register is for.']],
  [{ ...register, sessionDate: '25/08/2026' }, ['sessionDate: Use a date such as 2026-08-25']],
]);

const mark = { studentId: ID, status: 'LATE', arrivedAt: '08:15' };
// The faulty mark stands second in its row, so the expected path `marks.1` also proves that
// positions count from 0.
reads('a register to save', saveRegisterSchema, [
  [{ marks: [mark] }, { marks: [mark], submit: false }],
  [{ marks: [] }, ['marks: Too small: expected array to have >=1 items']],
  [
    { marks: [mark, { ...mark, arrivedAt: '8:15' }] },
    ['marks.1.arrivedAt: Use a 24-hour time such as 08:15'],
  ],
  [
    { marks: [{ ...mark, status: 'HERE' }] },
    [
      'marks.0.status: Invalid option: expected one of "PRESENT"|"ABSENT"|"LATE"|"EXCUSED"|"SICK"|"EARLY_DEPARTURE"',
    ],
  ],
]);

reads('the students at risk', absenteeismQuerySchema, [
  [{ academicYearId: ID }, { academicYearId: ID, take: 50 }],
  [
    { academicYearId: ID, take: '120', risk: 'HIGH' },
    { academicYearId: ID, take: 120, risk: 'HIGH' },
  ],
]);
