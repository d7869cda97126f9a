import type { GradeStatus } from '@/domain';
import { kindOfWork } from '@/features/gradebook/labels';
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

/** What counts towards the term's results and has no marks yet: work that was set, and kinds of which none was. */
export function unmarkedWork({ scheme, assessments, rows }: MarkGrid): string[] {
  const weighted = scheme?.components.map(({ type }) => type);
  const counted = assessments.filter(({ type }) => !weighted || weighted.includes(type));
  const isMarked = (id: string) => rows.some(({ scores }) => (scores[id]?.score ?? null) !== null);
  // Without a weighting of the teacher's own the school counts coursework and the exam.
  const notSet = (weighted ?? ['FINAL_EXAM']).filter(kind => !counted.some(({ type }) => type === kind));
  return [...counted.filter(({ id }) => !isMarked(id)).map(({ title }) => title), ...notSet.map(kindOfWork)];
}

const HEAD_AND_TAIL = /^(.+?)[—–:-][^\S\r\n]*(.+)$/;

/** "Mathematics — Quiz 2" as "Quiz 2" where the subject is mathematics. */
export function withoutSubject(label: string, subjectName: string): string {
  const [, head = '', tail = ''] = HEAD_AND_TAIL.exec(label) ?? [];
  const plain = (text: string) => text.trim().toLowerCase();
  return subjectName && tail && plain(head) === plain(subjectName) ? tail : label;
}
