import type { AssessmentType, GradeStatus } from '@/domain';
import type { MarkGrid } from '@/features/gradebook/markGrid';

/** How far a pupil is in one subject and term. */
export interface PupilReadiness {
  enrollmentId: string;
  name: string;
  /** Of the pupil's result; none before it is first computed. */
  status: GradeStatus | null;
  /** What is outstanding. Where it is given, even empty, it stands before `missing`. */
  work?: string[] | null;
  missing: string[];
}

export interface ReadinessReport {
  subjects: { subjectId: string; subjectName: string; pupils: PupilReadiness[] }[];
}

/** An entry of `missing` that names no work. */
const NOT_COMPUTED = 'Result not computed yet';

/** Who can be handed in, who still lacks marks and which, and who is with the office already. */
export function handInGroups(pupils: readonly PupilReadiness[], subjectName: string) {
  const ready: PupilReadiness[] = [];
  const missing: { pupil: PupilReadiness; work: string[] }[] = [];
  const handedIn: PupilReadiness[] = [];
  for (const pupil of pupils) {
    const outstanding = pupil.work ?? pupil.missing.filter(label => label !== NOT_COMPUTED);
    if (pupil.status && pupil.status !== 'DRAFT') handedIn.push(pupil);
    else if (!outstanding.length) ready.push(pupil);
    else missing.push({ pupil, work: outstanding.map(label => withoutSubject(label, subjectName)) });
  }
  return { ready, missing, handedIn };
}

/** The kinds of work that count towards the term's results and have no marks yet. */
export function unmarkedKinds({ scheme, assessments, rows }: MarkGrid): AssessmentType[] {
  // Without a weighting of the teacher's own the school counts coursework and the exam.
  const counted = scheme?.components.map(({ type }) => type) ?? ['FINAL_EXAM'];
  const marked = assessments.filter(({ id }) =>
    rows.some(({ scores }) => (scores[id]?.score ?? null) !== null),
  );
  return counted.filter(kind => !marked.some(({ type }) => type === kind));
}

const HEAD_AND_TAIL = /^(.+?)[—–:-][^\S\r\n]*(.+)$/;

/** "Mathematics — Quiz 2" as "Quiz 2" where the subject is mathematics. */
export function withoutSubject(label: string, subjectName: string): string {
  const [, head = '', tail = ''] = HEAD_AND_TAIL.exec(label) ?? [];
  const plain = (text: string) => text.trim().toLowerCase();
  return subjectName && tail && plain(head) === plain(subjectName) ? tail : label;
}
