import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import type { Form } from '@/client/adapter';
import { academic } from '@/client/endpoints/academic';
import { branches } from '@/client/endpoints/branches';
import { students, type StudentRecord } from '@/client/endpoints/students';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { DateField } from '@/ui/DateField';
import { Fact } from '@/ui/Fact';
import { Field } from '@/ui/Field';
import { FormProblem } from '@/ui/FormProblem';
import { choicesOf, isCurrentYear, optionsOf } from '@/ui/lists';
import { together } from '@/ui/Reading';
import { useCurriculum, useYears } from '@/ui/schoolYear';
import { Section } from '@/ui/Section';
import { Segmented } from '@/ui/Segmented';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { SwitchField } from '@/ui/SwitchRow';
import { useToast } from '@/ui/toast';
import { useOpening } from '@/ui/useOpening';
import { useSave } from '@/ui/useSave';
import { useOpenState } from '@/ui/useSheet';
import { admissionBody, isComplete, NEW_ADMISSION, placed, type Admission } from './admission';

const GENDERS = [
  { value: 'FEMALE', label: 'Female' },
  { value: 'MALE', label: 'Male' },
] as const;

const JOINING = [
  { value: 'NEW', label: 'New to the school' },
  { value: 'TRANSFER_IN', label: 'Transferred in' },
  { value: 'RETURNING', label: 'Returning' },
  { value: 'REPEATING', label: 'Repeating the year' },
] as const;

const RELATIONSHIPS = choicesOf([
  'MOTHER',
  'FATHER',
  'GRANDPARENT',
  'UNCLE',
  'AUNT',
  'SIBLING',
  'LEGAL_GUARDIAN',
  'OTHER',
]);

interface Admitted {
  studentId: string;
  studentNumber: string;
  sectionName?: string | null;
  warnings?: string[];
  /** Only now: the school keeps no readable copy. */
  loginPassword?: string;
}

/** The pupils with a child's first name, as an admission answers them: among them is one whose answer was lost. */
const namesakes = ({ student: { firstName } }: Form<'enrollStudent'>) => ({
  queryKey: ['students', 'namesakes', firstName],
  queryFn: async () => {
    const { items } = await students.list({ search: firstName, page: 1, pageSize: 100 });
    return items.map((pupil): StudentRecord & Admitted => ({
      ...pupil,
      studentId: pupil.id,
      sectionName: pupil.enrollments[0]?.section?.name,
    }));
  },
});

type AdmitSheetProps = { onClose: () => void; onAdmitted: (studentId: string) => void };

/** Takes a child into the school at the counter: the child, a guardian and the place in one step. */
export function AdmitSheet({ onClose, onAdmitted }: AdmitSheetProps) {
  const toast = useToast();
  const [form, setForm] = useState(NEW_ADMISSION);
  const [issued, setIssued] = useState<Admitted | null>(null);
  const opening = useOpening(useOpenState().isOpen, () => {});
  const set =
    <Name extends keyof Admission>(name: Name) =>
    (value: Admission[Name]) =>
      setForm(current => ({ ...current, [name]: value }));

  const campuses = useQuery({ queryKey: ['branches'], queryFn: () => branches.list() });
  const years = useYears();
  const curriculum = useCurriculum();
  const year = years.data?.items.find(isCurrentYear);
  const classes = useQuery({
    queryKey: ['academic', 'classes', year?.id],
    queryFn: () => academic.classes({ academicYearId: year?.id }),
    enabled: !!year,
  });
  const choices = together(campuses, years, curriculum, classes);

  const grades = [...(curriculum.data?.gradeLevels ?? [])].sort((a, b) => a.sequence - b.sequence);
  const grade = grades.find(({ id }) => id === form.gradeLevelId);
  const sections = classes.data?.items ?? [];
  const offered = sections.filter(
    ({ branchId, gradeLevel }) =>
      (!form.branchId || branchId === form.branchId) && (!grade || gradeLevel.name === grade.name),
  );
  const place = (chosen: Parameters<typeof placed>[1]) =>
    setForm(current => placed(current, chosen, sections));

  const child = `${form.firstName.trim()} ${form.grandfatherName.trim()}`;
  const showsPassword = ({ loginPassword }: Admitted) => !!loginPassword && !!opening.current;
  const admit = useSave({
    list: namesakes,
    body: (yearId: string) => admissionBody(form, yearId),
    add: students.admit<Admitted>,
    isIt: ({ firstName, lastName, gender }, { student }) =>
      firstName === student.firstName && lastName === student.lastName && gender === student.gender,
    touches: [['students'], ['academic']],
    failed: 'Not admitted',
    done: (answer, { createLogin }) => {
      if (showsPassword(answer)) return;
      const number = ['Student number ' + answer.studentNumber, answer.sectionName]
        .filter(Boolean)
        .join(', ');
      const notes = [`${number}.`, ...(answer.warnings ?? [])];
      // It went with a lost answer, or with a sheet that was closed too early.
      if (createLogin) notes.push('A new password can be issued from their record.');
      return [`${child} is on the roll`, notes.join(' ')];
    },
    onDone: answer => {
      if (!showsPassword(answer)) return onClose();
      if (answer.warnings?.length) toast.error('Note', answer.warnings.join(' '));
      setIssued(answer);
    },
    leave: ({ studentId, loginPassword }) => !loginPassword && onAdmitted(studentId),
  });

  if (issued) {
    return (
      <Sheet
        onClose={onClose}
        title={`${child} is on the roll`}
        footer={
          <Button
            label="Done"
            onPress={() => {
              onClose();
              onAdmitted(issued.studentId);
            }}
          />
        }
      >
        <Card>
          <Fact wide label="They sign in with" value={issued.studentNumber} />
          <Fact wide label="Password" value={issued.loginPassword} />
        </Card>
        <Banner
          tone="caution"
          title="Write it down or read it out now."
          detail="It is stored hashed, so this is the only time it can be seen. A new one can be issued from their record."
        />
      </Sheet>
    );
  }

  return (
    <Sheet
      onClose={onClose}
      title="Admit a student"
      subtitle="The child, the guardian and the class — written together."
      footer={
        <Button
          label="Admit"
          disabled={!year || !isComplete(form)}
          busy={admit.busy}
          onPress={() => year && admit.run(year.id)}
        />
      }
    >
      <FormProblem error={choices.error} action={{ label: 'Try again', onPress: choices.refetch }} />
      {years.data && !year && (
        <Banner
          tone="caution"
          title="No academic year is current"
          detail="There is nothing to enrol into. Open one under Academic years first."
        />
      )}
      <Section plain title="The child">
        <Field
          required
          label="First name"
          autoCapitalize="words"
          value={form.firstName}
          onChangeText={set('firstName')}
        />
        <Field
          label="Father's name"
          autoCapitalize="words"
          value={form.fatherName}
          onChangeText={set('fatherName')}
        />
        <Field
          required
          label="Grandfather's name"
          autoCapitalize="words"
          value={form.grandfatherName}
          onChangeText={set('grandfatherName')}
        />
        <Field label="Full name in Amharic" value={form.amharicName} onChangeText={set('amharicName')} />
        <DateField
          label="Date of birth"
          value={form.dateOfBirth}
          onChange={day => set('dateOfBirth')(day ?? '')}
        />
        <Segmented options={GENDERS} value={form.gender} onChange={set('gender')} />
      </Section>

      <Section plain title="Where they are joining">
        <SelectField
          label="Campus"
          placeholder="Choose a campus"
          options={optionsOf(campuses.data?.items)}
          value={form.branchId}
          onChange={branchId => place({ branchId })}
        />
        <SelectField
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
          onChange={set('enrollmentType')}
        />
      </Section>

      <Section plain title="Who is responsible for them">
        <Field
          required
          label="First name"
          aria-label="Guardian's first name"
          autoCapitalize="words"
          value={form.guardianFirstName}
          onChangeText={set('guardianFirstName')}
        />
        <Field
          required
          label="Last name"
          autoCapitalize="words"
          value={form.guardianLastName}
          onChangeText={set('guardianLastName')}
        />
        <SelectField
          label="Relationship"
          options={RELATIONSHIPS}
          value={form.relationship}
          onChange={set('relationship')}
        />
        <Field
          required
          label="Telephone"
          hint="A guardian the school cannot reach is not one."
          placeholder="0911…"
          keyboardType="phone-pad"
          value={form.phone}
          onChangeText={set('phone')}
        />
        <Field
          label="Email"
          hint="Needed later if they are to have their own login."
          keyboardType="email-address"
          autoCapitalize="none"
          value={form.email}
          onChangeText={set('email')}
        />
        <SwitchField
          title="Give the student a login now"
          detail="Off by default. A kindergarten pupil has nobody to sign in as."
          value={form.createLogin}
          onChange={set('createLogin')}
        />
      </Section>
    </Sheet>
  );
}
