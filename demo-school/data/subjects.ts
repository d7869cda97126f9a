import type { AcademicStream, EducationStage, ExamAuthority } from '@/domain';
import { idOf } from './ids';

/** A year group of the curriculum that the school has adopted. */
export interface GradeLevel {
  id: string;
  name: string;
  /** The grade's number; kindergarten comes before the first. */
  sequence: number;
  stage: EducationStage;
  examAuthority: ExamAuthority;
}

/** What one year group learns: mathematics of grade 9 is another subject than mathematics of grade 8. */
export interface Subject {
  id: string;
  gradeId: string;
  name: string;
  code: string;
  nameAmharic: string | null;
  category: 'CORE' | 'ELECTIVE' | 'EXTRACURRICULAR';
  /** The only stream that takes it. */
  stream: AcademicStream | null;
  periodsPerWeek: number;
  isExaminable: boolean;
  /** False once retired: nobody is taught it any more, and its marks stay. */
  isActive: boolean;
}

/** What the templates make of the years: up to which grade a stage goes, and who sets the examination at its end. */
const TEMPLATES = {
  ETHIOPIAN_MOE_2025: {
    name: 'General Education Curriculum',
    stages: [
      [0, 'PRE_PRIMARY', 'SCHOOL'],
      [6, 'PRIMARY', 'REGIONAL'],
      [8, 'MIDDLE', 'REGIONAL'],
      [12, 'SECONDARY', 'NATIONAL'],
    ],
  },
  ETHIOPIAN_LEGACY: {
    name: '8-2-2 Curriculum',
    stages: [
      [8, 'PRIMARY', 'REGIONAL'],
      [10, 'SECONDARY', 'NATIONAL'],
      [12, 'PREPARATORY', 'NATIONAL'],
    ],
  },
} as const;
export type Framework = keyof typeof TEMPLATES;

export const curriculumName = (framework: Framework) => TEMPLATES[framework].name;

/** The demo school itself begins with grade 1. */
export const makeGrades = (framework: Framework = 'ETHIOPIAN_MOE_2025', first = 1): GradeLevel[] =>
  Array.from({ length: 13 - first }, (_, index) => {
    const sequence = first + index;
    const [last, stage, examAuthority] = TEMPLATES[framework].stages.find(([end]) => sequence <= end)!;
    return {
      id: idOf('grade', sequence),
      name: sequence < 1 ? `Kindergarten ${sequence + 3}` : `Grade ${sequence}`,
      sequence,
      stage,
      examAuthority: sequence === last ? examAuthority : 'SCHOOL',
    };
  });

/** In which grades a subject is taught, and how many periods a week: up to grade 6, and above. */
const SUBJECTS = [
  ['Amharic', 'አማርኛ', 'AMH', 1, 12, [5, 4]],
  ['English', 'እንግሊዝኛ', 'ENG', 1, 12, [5, 5]],
  ['Mathematics', 'ሒሳብ', 'MAT', 1, 12, [5, 5]],
  ['Afaan Oromoo', 'አፋን ኦሮሞ', 'ORO', 1, 8, [4, 3]],
  ['Environmental Science', 'አካባቢ ሳይንስ', 'ENV', 1, 6, [4, 4]],
  ['Art and Music', 'ሥነ ጥበብና ሙዚቃ', 'ART', 1, 6, [3, 3]],
  ['Physical Education', 'ሰውነት ማጎልመሻ', 'PE', 1, 12, [3, 2]],
  ['General Science', 'አጠቃላይ ሳይንስ', 'SCI', 7, 8, [4, 4]],
  ['Social Studies', 'ኅብረተሰብ', 'SOC', 7, 8, [3, 3]],
  ['Citizenship', 'ግብረ ገብ', 'CIT', 7, 12, [2, 2]],
  ['Information Technology', 'ኢንፎርሜሽን ቴክኖሎጂ', 'ICT', 7, 12, [2, 2]],
  ['Physics', 'ፊዚክስ', 'PHY', 9, 12, [3, 3]],
  ['Chemistry', 'ኬሚስትሪ', 'CHE', 9, 12, [3, 3]],
  ['Biology', 'ባዮሎጂ', 'BIO', 9, 12, [3, 3]],
  ['Geography', 'ጂኦግራፊ', 'GEO', 9, 12, [2, 2]],
  ['History', 'ታሪክ', 'HIS', 9, 12, [2, 2]],
  ['Economics', 'ኢኮኖሚክስ', 'ECO', 11, 12, [2, 2]],
] as const;

/** The codes of all that the school teaches, in the order of a report card. */
export const SUBJECT_CODES: readonly string[] = SUBJECTS.map(([, , code]) => code);

/** Grade by grade. */
export const makeSubjects = (grades: readonly GradeLevel[]): Subject[] =>
  grades.flatMap(({ id: gradeId, sequence }) =>
    SUBJECTS.filter(([, , , from, to]) => from <= sequence && sequence <= to).map(
      ([name, nameAmharic, code, , , [lower, upper]]) => ({
        id: idOf('subject', `${code}-${sequence}`),
        gradeId,
        name,
        code,
        nameAmharic,
        category: 'CORE',
        stream: null,
        periodsPerWeek: sequence <= 6 ? lower : upper,
        isExaminable: true,
        isActive: true,
      }),
    ),
  );

export const isTaughtIn = ({ gradeId, isActive }: Subject, { id }: GradeLevel) => isActive && gradeId === id;

export const describeGrade = ({ id, name, sequence, stage, examAuthority }: GradeLevel) => ({
  id,
  name,
  code: sequence < 1 ? `KG${sequence + 3}` : `G${sequence}`,
  stage,
  sequence,
  mediumOfInstruction: sequence <= 6 ? 'AMHARIC' : 'ENGLISH',
  hasStreams: sequence >= 11,
  examAuthority,
});
