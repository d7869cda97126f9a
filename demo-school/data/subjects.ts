import { idOf } from './ids';

export interface GradeLevel {
  id: string;
  name: string;
  sequence: number;
}

export interface Subject {
  id: string;
  name: string;
  code: string;
  fromGrade: number;
  toGrade: number;
}

export const makeGrades = (): GradeLevel[] =>
  Array.from({ length: 12 }, (_, index) => ({
    id: idOf('grade', index + 1),
    name: `Grade ${index + 1}`,
    sequence: index + 1,
  }));

const SUBJECTS = [
  ['Amharic', 'AMH', 1, 12],
  ['English', 'ENG', 1, 12],
  ['Mathematics', 'MAT', 1, 12],
  ['Afaan Oromoo', 'ORO', 1, 8],
  ['Environmental Science', 'ENV', 1, 6],
  ['Art and Music', 'ART', 1, 6],
  ['Physical Education', 'PE', 1, 12],
  ['General Science', 'SCI', 7, 8],
  ['Social Studies', 'SOC', 7, 8],
  ['Citizenship', 'CIT', 7, 12],
  ['Information Technology', 'ICT', 7, 12],
  ['Physics', 'PHY', 9, 12],
  ['Chemistry', 'CHE', 9, 12],
  ['Biology', 'BIO', 9, 12],
  ['Geography', 'GEO', 9, 12],
  ['History', 'HIS', 9, 12],
  ['Economics', 'ECO', 11, 12],
] as const;

export const makeSubjects = (): Subject[] =>
  SUBJECTS.map(([name, code, fromGrade, toGrade]) => ({
    id: idOf('subject', code),
    name,
    code,
    fromGrade,
    toGrade,
  }));

export const isTaughtIn = ({ fromGrade, toGrade }: Subject, { sequence }: GradeLevel) =>
  fromGrade <= sequence && sequence <= toGrade;

export const describeGrade = ({ id, name, sequence }: GradeLevel) => ({
  id,
  name,
  code: `G${sequence}`,
  stage: sequence <= 6 ? 'PRIMARY' : sequence <= 8 ? 'MIDDLE' : 'SECONDARY',
  sequence,
  mediumOfInstruction: sequence <= 6 ? 'AMHARIC' : 'ENGLISH',
  hasStreams: sequence >= 11,
  examAuthority: sequence === 12 ? 'NATIONAL' : sequence === 6 || sequence === 8 ? 'REGIONAL' : 'SCHOOL',
});
