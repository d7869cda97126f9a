/*
 * Shows one pupil's record with the actions that the signed-in user may take on it. The outer
 * component fetches the record and, once it has loaded, hands it to the inner page, where
 * permissions and the pupil's standing on the roll decide which buttons and fields appear. Moving
 * class, giving a login and withdrawing each have their own sheet, opened from a button with the
 * value it works on. A login issued in one sheet passes on to another that shows the password. The
 * saves made here name ROLL as the data they touch.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { uploadTo } from '@/client/files';
import { path } from '@/client/adapter';
import { students, type StudentDetail } from '@/client/endpoints/students';
import { ROLL } from '@/features/years/roll';
import { ADMISSION_TYPE_LABELS, ADMISSION_TYPES } from '@/schemas';
import { useCan } from '@/shell/access';
import { PhotoField } from '@/shell/account/PhotoField';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Card } from '@/ui/Card';
import { formatDate, formatEthiopian, formatRelative } from '@/ui/dates';
import { Fact, FactGrid } from '@/ui/Fact';
import { fullName, loginStatusLine } from '@/ui/names';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { SelectField } from '@/ui/SelectField';
import { ShownOnce } from '@/ui/ShownOnce';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { humanise } from '@/ui/words';
import { Contacts } from './Contacts';
import { IssuedDocuments } from './IssuedDocuments';
import { LoginSheet, type IssuedLogin } from './LoginSheet';
import { MoveClassSheet } from './MoveClassSheet';
import { studentStatus } from './status';
import { StudentRequests } from './StudentRequests';
import { YearsOnTheRoll } from './YearsOnTheRoll';

/** All that the school's office keeps about one pupil. */
export function StudentScreen({ id }: { id: string }) {
  // The key starts with the same two parts as the one in historyQuery, so a React Query
  // invalidation of ['student', id] also matches the pupil's history unless it asks for an exact
  // match.
  const record = useQuery({ queryKey: ['student', id], queryFn: () => students.get(id) });
  // The title stays undefined until the record arrives. Reading calls its child with loaded data,
  // so the inner page can take a student that is never missing and run its own hooks without
  // checks for null.
  return (
    <Screen title={record.data && fullName(record.data)} shows={[record]}>
      <Reading of={record} failed="This student is not open to you" loading={<StateView loading />}>
        {student => <StudentRecordPage student={student} />}
      </Reading>
    </Screen>
  );
}

/**
 * Takes the loaded record as a prop and copies none of it into state, so a refetched record
 * redraws the name, pills, facts and buttons together. Each permission is asked for once here and
 * reused below: mayManage covers logins and withdrawal, mayUpdate the photo, admission type and
 * class move.
 */
function StudentRecordPage({ student }: { student: StudentDetail }) {
  const can = useCan();
  const mayIssue = can('document:create');
  const mayUpdate = can('student:update', 'FULL');
  const mayManage = can('student:manage', 'FULL');
  const { id, status, enrollments, hasSpecialNeeds } = student;
  const enrolment = enrollments[0];
  // Needs both an enrolment and the ACTIVE status, because moving and withdrawing act on an
  // enrolment. As enrolment and this flag are both const, TypeScript carries the check over, and
  // the Withdraw button can read enrolment.id without testing it again.
  const isOnTheRoll = !!enrolment && status === 'ACTIVE';
  const name = fullName(student);
  /** The enrolment that ends. */
  const withdrawing = useSheet<string>();
  // The function re-reads the pupil, since the record on screen may be older than the school's. It
  // gives undefined when no enrolment is left, as there is then no class to move from.
  const moving = useSheet<StudentDetail>(async () => {
    const now = await students.get(id);
    return now.enrollments.length ? now : undefined;
  });
  // Re-reads the pupil as well, but without a test for enrolments: a login can be given to a pupil
  // who is off the roll, which is why its button depends on mayManage alone.
  const givingLogin = useSheet<StudentDetail>(() => students.get(id));
  // Filled by LoginSheet through onIssued and emptied when ShownOnce closes. The password is kept
  // apart from the record, so it does not enter the query cache from here.
  const password = useSheet<IssuedLogin>();

  // Sends nothing itself. PhotoField uploads through uploadTo, outside useChange, so this empty
  // change exists to report ROLL as touched once the photo has changed.
  const refresh = useChange(async () => {}, { touches: ROLL });
  // Saves as soon as a type is picked. The field shows the record's value and not a local copy, so
  // the new type appears when the record has it; it is disabled while a save runs, which keeps two
  // picks from overlapping.
  const setType = useChange(
    (admissionType: (typeof ADMISSION_TYPES)[number]) => students.update(id, { admissionType }),
    { touches: ROLL, failed: 'Not saved', waits: true },
  );
  // Takes the enrolment's id from the sheet and not from the current render, so the reason goes to
  // the enrolment that was on screen when Withdraw was pressed.
  const withdraw = useChange(
    ({ enrolmentId, reason }: { enrolmentId: string; reason: string }) =>
      students.withdraw(enrolmentId, { reason, leavingSchool: true }),
    {
      touches: ROLL,
      done: [`${name} withdrawn`, 'The reason has been recorded.'],
      // Finds out from the pupil's record whether the withdrawal took effect. A status other than
      // ACTIVE returns the record, which counts as yes; a pupil who is still ACTIVE gives false.
      lookUp: async () => {
        const now = await students.get(id);
        return now.status !== 'ACTIVE' && now;
      },
    },
  );

  // The button pair is left out when it would be empty: with mayUpdate alone and a pupil off the
  // roll, neither half of the condition holds. The admission type shows either as a plain fact or
  // as a field, never both, since the two depend on opposite values of mayUpdate. The class link
  // repeats its optional read of the section because TypeScript does not carry the outer check
  // into the onPress callback.
  return (
    <>
      <View style={styles.head}>
        <PhotoField
          name={name}
          photoUrl={student.photoThumbnailUrl ?? student.photoUrl}
          readOnly={!mayUpdate}
          onUpload={photo => uploadTo(path('/students', id, 'photo'), photo)}
          onChanged={refresh.run}
        />
        <Text variant="title2" role="heading" style={styles.centred}>
          {name}
        </Text>
        {!!student.fullNameAmharic && (
          <Text variant="callout" tone="secondary" style={styles.centred}>
            {student.fullNameAmharic}
          </Text>
        )}
        <View style={styles.pills}>
          <Pill {...studentStatus(status)} />
          <Pill label={student.studentNumber} />
          {enrolment && (
            <Pill tone="accent" label={enrolment.section?.name || enrolment.gradeLevel?.name || '—'} />
          )}
          {hasSpecialNeeds && <Pill tone="accent" label="Support needs" />}
        </View>
      </View>

      {(mayManage || (mayUpdate && isOnTheRoll)) && (
        <ButtonPair>
          {mayUpdate && isOnTheRoll && (
            <Button variant="tinted" label="Move class" onPress={() => moving.open(student)} />
          )}
          {mayManage && (
            <Button
              variant="tinted"
              label={student.login?.hasLogin ? 'New password' : 'Give a login'}
              onPress={() => givingLogin.open(student)}
            />
          )}
          {mayManage && isOnTheRoll && (
            <Button variant="destructive" label="Withdraw" onPress={() => withdrawing.open(enrolment.id)} />
          )}
        </ButtonPair>
      )}
      {mayManage && <LoginBanner student={student} />}
      {enrolment?.section && (
        <Section>
          <Row
            icon="students"
            hue="indigo"
            title="Their class"
            detail="Teachers, timetable and the class register"
            onPress={() => router.push(path('/academic/classes', enrolment.section?.id ?? ''))}
          />
        </Section>
      )}

      <Card style={styles.facts}>
        <FactGrid>
          <Fact label="Sex" value={humanise(student.gender)} />
          <Fact label="Date of birth" value={formatDate(student.dateOfBirth)} />
          <Fact label="Born (E.C.)" value={formatEthiopian(student.dateOfBirth)} />
          <Fact label="Nationality" value={humanise(student.nationality)} />
          <Fact label="Blood group" value={student.bloodGroup || '—'} />
          <Fact label="Admitted" value={formatDate(student.admittedOn)} />
          <Fact label="Stream" value={humanise(enrolment?.stream)} />
          <Fact wide label="Address" value={student.address || '—'} />
          {!mayUpdate && <Fact label="Admission" value={admissionLabel(student.admissionType)} />}
        </FactGrid>
        {mayUpdate && (
          <SelectField
            label="Admission (printed on the ID card)"
            value={student.admissionType || 'REGULAR'}
            options={ADMISSION_TYPES.map(value => ({ value, label: admissionLabel(value) }))}
            disabled={setType.busy}
            onChange={type => setType.run(type as (typeof ADMISSION_TYPES)[number])}
          />
        )}
      </Card>

      <Contacts studentId={id} />
      <YearsOnTheRoll studentId={id} />
      <StudentRequests studentId={id} />
      {mayIssue && <IssuedDocuments studentId={id} />}

      {moving.show((pupil, close) => (
        <MoveClassSheet student={pupil} onClose={close} />
      ))}
      {givingLogin.show((pupil, close) => (
        <LoginSheet student={pupil} onClose={close} onIssued={password.open} />
      ))}
      {password.show((issued, close) => (
        <ShownOnce
          title="Write this down now"
          subtitle={
            'Shown once; it cannot be looked up afterwards. They change it the first time they sign in.' +
            (issued.reissued
              ? ' The old password no longer works and they have been signed out everywhere.'
              : '')
          }
          secrets={[
            { label: 'They sign in with', value: student.studentNumber },
            { label: 'Password', value: issued.password },
          ]}
          done="Done"
          onClose={close}
        />
      ))}
      {withdrawing.show((enrolmentId, close) => (
        <ReasonSheet
          onClose={close}
          title={`Withdraw ${name}`}
          description="They come off the class roll and stop appearing in registers and mark books. Their record, marks and history stay exactly where they are."
          confirmLabel="Withdraw"
          destructive
          placeholder="The family has moved to Adama"
          onConfirm={reason => withdraw.send({ enrolmentId, reason })}
        />
      ))}
    </>
  );
}

/**
 * Null, undefined and an empty string all read as REGULAR, the same fallback that the select field
 * uses, so both views agree. A type with no label gives a dash.
 */
const admissionLabel = (type?: string | null) =>
  (ADMISSION_TYPE_LABELS as Record<string, string>)[type || 'REGULAR'] ?? '—';

/** How the pupil signs in, and whether they have. */
function LoginBanner({ student: { login, studentNumber } }: { student: StudentDetail }) {
  // The tone has three cases: accent with no login, positive for an active login, caution for an
  // inactive one. The sign-in name is the login's email, or the student number where there is
  // none. A login with no email and passwordChanged false therefore shows the number, followed by
  // the note about the issued password.
  return (
    <Banner
      icon="key"
      tone={login?.hasLogin ? (login.active ? 'positive' : 'caution') : 'accent'}
      title={loginStatusLine(login, instant => formatRelative(instant))}
      detail={
        login?.hasLogin
          ? `Signs in with ${login.email || studentNumber}${login.passwordChanged ? '' : ' · still on the issued password'}`
          : 'Give them a login and they can see their own marks, timetable and library.'
      }
    />
  );
}

const styles = StyleSheet.create({
  head: { alignItems: 'center', gap: space.sm },
  centred: { textAlign: 'center' },
  pills: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: space.sm },
  facts: { gap: space.lg },
});
