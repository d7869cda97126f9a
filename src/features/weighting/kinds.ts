import type { AssessmentType } from '@/domain/academic';

/** The kinds of work that a teacher can count, in the order in which they are offered. */
export const KINDS: readonly { type: AssessmentType; label: string; hint: string }[] = [
  { type: 'QUIZ', label: 'Quizzes', hint: 'Short, frequent, in class' },
  { type: 'TEST', label: 'Tests', hint: 'Longer than a quiz, shorter than an exam' },
  { type: 'HOMEWORK', label: 'Assignments', hint: 'Work done at home and handed in' },
  { type: 'CLASSWORK', label: 'Class assessment', hint: 'Participation and work in the lesson' },
  { type: 'PROJECT', label: 'Project', hint: 'One larger piece over several weeks' },
  { type: 'PRESENTATION', label: 'Presentation', hint: 'Spoken, in front of the class' },
  { type: 'PRACTICAL', label: 'Practical', hint: 'Laboratory or workshop work' },
  { type: 'MIDTERM_EXAM', label: 'Mid-term exam', hint: 'The examination mid-way through' },
  { type: 'FINAL_EXAM', label: 'Final exam', hint: 'The examination at the end of the term' },
  { type: 'NATIONAL_EXAM', label: 'National exam', hint: 'Sat and marked outside the school' },
];

/** A kind that this app doesn't know yet goes by its own name. */
export const kindOf = (type: string) => KINDS.find(kind => kind.type === type) ?? { label: type, hint: '' };
