/*
 * Holds one fixed report card for previews, with dates and totals written out instead of computed;
 * the caller adds the school.
 */
import { ETHIOPIAN_GRADE_BANDS } from '@/domain';
import type { PrintableCard } from './printedCard';

/**
 * The final mark is the plain mean of both parts, and a bound belongs to the higher letter:
 * English with 81 and 79 comes to 80, an A-. Anything below 80 becomes a B+ and a pass, so this
 * suits only good marks such as those below.
 */
const result = (name: string, continuousPercent: number, examinationPercent: number, subjectRank: number) => {
  const finalPercent = (continuousPercent + examinationPercent) / 2;
  const letter = finalPercent >= 90 ? 'A+' : finalPercent >= 85 ? 'A' : finalPercent >= 80 ? 'A-' : 'B+';
  return {
    subject: { name },
    continuousPercent,
    examinationPercent,
    finalPercent,
    letter,
    isPassing: true,
    subjectRank,
  };
};

/** The card of a pupil who does not exist, to show how a design looks. */
export const SAMPLE_CARD: Omit<PrintableCard, 'school'> = {
  card: {
    student: {
      firstName: 'Sample',
      middleName: 'Pupil',
      lastName: 'Abebe',
      fullNameAmharic: 'ናሙና ተማሪ አበበ',
      studentNumber: 'ST-0000',
      dateOfBirth: '2011-09-12',
    },
    section: { name: '9A' },
    averagePercent: '85.21',
    remark: 'Excellent work. Keep it up.',
    grades: ETHIOPIAN_GRADE_BANDS.map(({ letter, minScore }) => ({ letter, minScore })),
    gpa: '3.69',
    classRank: 4,
    classSize: 42,
    attendanceTotal: 48,
    attendancePercent: 97.9,
    conduct: 'EXCELLENT',
    classTeacherComment: 'Works with care and helps others.',
    principalComment: 'A very good term.',
    publishedAt: '2026-11-13T13:00:00.000Z',
  },
  subjects: [
    result('Amharic', 88, 84, 6),
    result('English', 81, 79, 9),
    result('Mathematics', 92, 95, 1),
    result('Physics', 86, 82, 5),
    result('Chemistry', 79, 83, 8),
    result('Biology', 90, 84, 4),
    result('History', 85, 85, 7),
  ],
  term: {
    name: 'Term 1',
    startsOn: '2026-09-01',
    endsOn: '2026-11-13',
    academicYear: { label: '2019 E.C.' },
  },
};
