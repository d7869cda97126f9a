/*
 * Admits a child in one request made of the child, a guardian and a place, and shows the first
 * login where there is one. The form feeds `missingIn`, which holds the button back; pressing it
 * goes through the family check, and that starts the save. Because an answer can get lost, the
 * save can also look for the child among the pupils of the same first name and year group. A
 * password in the answer changes the ending: `onLogin` is called and `onAdmitted` is not.
 */
import { useQuery } from '@tanstack/react-query';
import type { Form } from '@/client/adapter';
import { branches } from '@/client/endpoints/branches';
import { students, type StudentRecord } from '@/client/endpoints/students';
import { JoinedYear, useJoining } from '@/features/years/joining';
import { ROLL } from '@/features/years/roll';
import { Button } from '@/ui/Button';
import { FormProblem } from '@/ui/FormProblem';
import { optionsOf } from '@/ui/lists';
import { together } from '@/ui/Reading';
import { useClasses, useCurriculum, useYears } from '@/ui/schoolYear';
import { Section } from '@/ui/Section';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { ShownOnce } from '@/ui/ShownOnce';
import { StillMissing } from '@/ui/StillMissing';
import { isCurrentYear } from '@/ui/terms';
import { useToast } from '@/ui/toast';
import { useForm } from '@/ui/useForm';
import { useSave } from '@/ui/useSave';
import { ChildFields, GuardianFields } from './AdmissionFields';
import { useSureOfFamily } from './useSureOfFamily';
import { admissionBody, missingIn, NEW_ADMISSION, placed } from './admission';

/**
 * How the child comes to the year, stored as `enrollmentType`. It does not affect which classes
 * are offered.
 */
const JOINING = [
  { value: 'NEW', label: 'New to the school' },
  { value: 'TRANSFER_IN', label: 'Transferred in' },
  { value: 'RETURNING', label: 'Returning' },
  { value: 'REPEATING', label: 'Repeating the year' },
] as const;

/**
 * What the school answers to an admission. A pupil found again by `namesakes` is given the same
 * shape, but without a password.
 */
interface Admitted {
  studentId: string;
  studentNumber: string;
  sectionName?: string | null;
  warnings?: string[];
  /** Only now: the school keeps no readable copy. */
  loginPassword?: string;
}

/**
 * What `FirstLoginSheet` needs to show, with the id of the pupil besides.
 */
export interface FirstLogin {
  child: string;
  studentId: string;
  studentNumber: string;
  password: string;
}

/**
 * Also the test for the last page: one with fewer pupils than this ends the search.
 */
const A_PAGE = 100;

/** In some places every third pupil bears the same name, or their father or grandfather does. */
async function pupilsNamed(name: string, gradeLevelId: string, page = 1): Promise<StudentRecord[]> {
  // Pages are read one after the other, as only a page's length tells whether another follows. For
  // 230 matches that makes three calls, with 100, 100 and 30 pupils; for exactly 100, a second
  // call comes back empty and ends it.
  const { items } = await students.list({ search: name, gradeLevelId, page, pageSize: A_PAGE });
  return items.length < A_PAGE ? items : [...items, ...(await pupilsNamed(name, gradeLevelId, page + 1))];
}

/**
 * The pupils of a year group with a child's first name, as an admission answers them: among them is one whose answer
 * was lost.
 */
const namesakes = ({ student: { firstName }, gradeLevelId }: Form<'enrollStudent'>) => ({
  queryKey: ['students', 'namesakes', firstName, gradeLevelId],
  // Adds the fields of an admission to a pupil's record, so that `done` and `leave` can treat it
  // as the answer. The class is taken from the first enrolment and may be missing.
  queryFn: async () =>
    (await pupilsNamed(firstName, gradeLevelId)).map((pupil): StudentRecord & Admitted => ({
      ...pupil,
      studentId: pupil.id,
      sectionName: pupil.enrollments[0]?.section?.name,
    })),
});

type AdmitSheetProps = {
  onClose: () => void;
  onAdmitted: (studentId: string) => void;
  /** In place of `onAdmitted`, where the child can sign in from now on. */
  onLogin: (login: FirstLogin) => void;
};

/** Takes a child into the school at the counter: the child, a guardian and the place in one step. */
export function AdmitSheet({ onClose, onAdmitted, onLogin }: AdmitSheetProps) {
  const toast = useToast();
  // An untouched form is the very object `NEW_ADMISSION`. The sheet compares against it to know
  // whether it holds anything that could be lost.
  const [form, change] = useForm(NEW_ADMISSION);

  const campuses = useQuery({ queryKey: ['branches'], queryFn: () => branches.list() });
  const years = useYears();
  const curriculum = useCurriculum();
  // Undefined while the years are loading, null once they are read and none is current.
  // `useJoining` is given that difference.
  const present = years.data && (years.data.items.find(isCurrentYear) ?? null);
  const joining = useJoining(present);
  const { year } = joining;
  // Follows the year being joined, which need not be the current one.
  const classes = useClasses(year?.id);
  // Joins the four reads, so that one message and one "Try again" cover whichever of them failed.
  const choices = together(campuses, years, curriculum, classes);

  // Copied before sorting, since `sort` would otherwise reorder the curriculum that other screens
  // share.
  const grades = [...(curriculum.data?.gradeLevels ?? [])].sort((a, b) => a.sequence - b.sequence);
  const grade = grades.find(({ id }) => id === form.gradeLevelId);
  const sections = classes.data ?? [];
  // A campus or year group that is not picked yet does not narrow the list. With both picked, a
  // class has to match both; the year group is compared by name, while the campus goes by id.
  const offered = sections.filter(
    ({ branchId, gradeLevel }) =>
      (!form.branchId || branchId === form.branchId) && (!grade || gradeLevel.name === grade.name),
  );
  // Campus, year group and class depend on each other, so changes to them pass through `placed`,
  // which sees the form and all classes of the year, not just those on offer. The other fields
  // call `change` directly.
  const place = (chosen: Parameters<typeof placed>[1]) => change(placed(form, chosen, sections));

  // For messages and the family check only. The father's name is left out, and the request is
  // built from the form itself.
  const child = `${form.firstName.trim()} ${form.grandfatherName.trim()}`;
  const admit = useSave({
    list: namesakes,
    // The year is handed in when the save starts, so the body can rely on having one.
    body: (yearId: string) => admissionBody(form, yearId),
    add: students.admit<Admitted>,
    // The search goes by first name and year group, which many pupils may share. The last name and
    // gender have to agree too before a record is taken for this child.
    isIt: ({ firstName, lastName, gender }, { student }) =>
      firstName === student.firstName && lastName === student.lastName && gender === student.gender,
    touches: ROLL,
    failed: 'Not admitted',
    // Words the message for an admission without a password. With one it returns nothing, as the
    // sheet with the login already says that the child is on the roll.
    done: (answer, { createLogin }) => {
      if (answer.loginPassword) return;
      // The class is dropped if there is none: "Student number 1042, 9B." or just "Student number
      // 1042."
      const number = ['Student number ' + answer.studentNumber, answer.sectionName]
        .filter(Boolean)
        .join(', ');
      const notes = [`${number}.`, ...(answer.warnings ?? [])];
      // It went with a lost answer.
      if (createLogin) notes.push('A new password can be issued from their record.');
      return [`${child} is on the roll`, notes.join(' ')];
    },
    // Runs for both endings. Warnings normally travel in the message of `done`, but with a
    // password there is no such message, so they are raised here. The login is passed on before
    // this sheet closes, since the password cannot be fetched again.
    onDone: answer => {
      if (answer.loginPassword) {
        if (answer.warnings?.length) toast.error('Note', answer.warnings.join(' '));
        onLogin({ ...answer, child, password: answer.loginPassword });
      }
      onClose();
    },
    // Moves on to the pupil only when no password was issued. Otherwise `onLogin` has taken over,
    // and leaving would get in the way of reading it.
    leave: ({ studentId, loginPassword }) => !loginPassword && onAdmitted(studentId),
  });

  // The button calls `sure.run` and never `admit.run`, so the save starts from this callback
  // alone, once the check on the family is through. The test for a year is there for the type as
  // well, as it may still be loading.
  const sure = useSureOfFamily(() => year && admit.run(year.id), 'Not admitted');

  // Used twice, to tell what is lacking and to disable the button, so the two cannot disagree.
  const missing = missingIn(form, year?.id);
  // Both halves get the whole failure and sort out their own problems from it.
  const fields = { form, change, failure: admit.failure };
  return (
    <Sheet
      onClose={onClose}
      title="Admit a student"
      subtitle="The child, the guardian and the class — written together."
      holds={form !== NEW_ADMISSION}
      stays={admit.busy}
      footer={
        <>
          <StillMissing fields={missing} />
          <Button
            label="Admit"
            disabled={!year || missing.length > 0}
            busy={sure.busy || admit.busy}
            onPress={() =>
              sure.run([{ child, phone: form.phone.trim(), family: async () => [form.guardianFirstName] }])
            }
          />
        </>
      }
    >
      <FormProblem error={choices.error} action={{ label: 'Try again', onPress: choices.refetch }} />
      <JoinedYear
        {...joining}
        choose={yearId => {
          // The year is switched first, then the class is cleared. Its id belongs to the year left
          // behind and would not be among the new options.
          joining.choose(yearId);
          // Another year has other classes.
          place({ sectionId: '' });
        }}
      />
      <ChildFields {...fields} />
      <Section plain title="Where they are joining">
        <SelectField
          required
          label="Campus"
          placeholder="Choose a campus"
          options={optionsOf(campuses.data?.items)}
          value={form.branchId}
          onChange={branchId => place({ branchId })}
        />
        <SelectField
          required
          label="Year group"
          placeholder="Choose a year group"
          options={optionsOf(grades)}
          value={form.gradeLevelId}
          onChange={gradeLevelId => place({ gradeLevelId })}
        />
        <SelectField
          label="Class"
          hint={
            grade && classes.data && !offered.length
              ? 'No class open for that year group yet — they can be placed later.'
              : undefined
          }
          options={[
            { value: '', label: 'Place them later' },
            ...offered.map(({ id, name, enrolledCount, capacity }) => ({
              value: id,
              label: name,
              detail: `${enrolledCount}/${capacity}`,
            })),
          ]}
          value={form.sectionId}
          onChange={sectionId => place({ sectionId })}
        />
        <SelectField
          label="Joining as"
          options={JOINING}
          value={form.enrollmentType}
          onChange={enrollmentType => change({ enrollmentType })}
        />
      </Section>

      <GuardianFields {...fields} />
    </Sheet>
  );
}

/**
 * Takes the login as it was handed to `onLogin`. The password exists in this object and is not
 * read from anywhere, so once it is dropped the sheet cannot be shown again.
 */
type FirstLoginSheetProps = { login: FirstLogin; onClose: () => void };

/** How a child who has just been admitted signs in. */
export const FirstLoginSheet = ({
  login: { child, studentNumber, password },
  onClose,
}: FirstLoginSheetProps) => (
  <ShownOnce
    title={`${child} is on the roll`}
    subtitle="Write it down or read it out now. It is stored hashed, so this is the only time it can be seen. A new one can be issued from their record."
    secrets={[
      { label: 'They sign in with', value: studentNumber },
      { label: 'Password', value: password },
    ]}
    done="Done"
    onClose={onClose}
  />
);
