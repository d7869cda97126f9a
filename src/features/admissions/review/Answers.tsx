/*
 * Lays out the answers of an application as sections to be read, which `ApplicationScreen` puts in
 * order. Short answers go through `FactSection`, a grid of labels and values; longer ones, and
 * those that can be tapped, become rows. Each exported component takes the whole application and
 * picks its own fields, so none depends on another having been shown. Nothing is fetched or
 * changed here, and the one action is opening a phone link.
 */
import { telephone } from '@/device/safeLink';
import { Card } from '@/ui/Card';
import { formatDate, formatDateTime } from '@/ui/dates';
import { Fact, FactGrid } from '@/ui/Fact';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { useOpenLink } from '@/ui/useOpenLink';
import { dotted, humanise } from '@/ui/words';
import type { AdmissionApplication } from './application';

type Props = { application: AdmissionApplication };

/**
 * Pairs in a list fix the order on screen. The label doubles as the React key, so labels within
 * one section must differ.
 */
type Facts = readonly (readonly [label: string, value: string | null | undefined])[];

/** What the family has written; a dash stands for what they left out. */
const FactSection = ({ title, facts }: { title: string; facts: Facts }) => (
  <Section plain title={title}>
    <Card>
      <FactGrid>
        {facts.map(([label, value]) => (
          <Fact key={label} label={label} value={value || '—'} />
        ))}
      </FactGrid>
    </Card>
  </Section>
);

/**
 * Dates and coded values are put into words before they reach `FactSection`, which takes only
 * strings or nothing. The E.C. date is shown as the application holds it, not worked out from the
 * other birth date.
 */
export const ChildFacts = ({ application }: Props) => (
  <FactSection
    title="The child"
    facts={[
      ['Full name', application.studentName],
      ['Amharic name', application.fullNameAmharic],
      ['Born', formatDate(application.dateOfBirth)],
      ['Born (E.C.)', application.dateOfBirthEc],
      ['Sex', humanise(application.gender)],
      ['Place of birth', application.placeOfBirth],
      ['Mother tongue', application.motherTongue],
      ['Religion', application.religion],
    ]}
  />
);

/**
 * The heading takes the first name it finds: guardian, then father, then mother. With no guardian
 * name, the father's heads the section and appears again in his own row.
 */
export function FamilyRows({ application }: Props) {
  const openLink = useOpenLink();
  const { guardianName, fatherName, motherName, guardianRelationship, guardianOccupation } = application;
  const { contactPhone, alternatePhone, contactEmail } = application;
  // Joined from the smallest part to the largest with the blanks dropped: a woreda of '03' and a
  // city of 'Adama' alone give "03, Adama".
  const { address, kebele, woreda, subCity, city, region } = application;
  // Returns a handler instead of opening the link itself; otherwise rendering the row would start
  // the call.
  const call = (phone: string) => () => openLink(telephone(phone), `Call ${phone}`);
  return (
    <Section title="The family">
      <Row
        title={guardianName || fatherName || motherName || 'Guardian'}
        detail={dotted(
          guardianRelationship ? humanise(guardianRelationship) : 'Guardian',
          guardianOccupation,
        )}
      />
      <Row icon="phone" hue="green" title={contactPhone} detail="Tap to call" onPress={call(contactPhone)} />
      {alternatePhone && (
        <Row
          icon="phone"
          hue="green"
          title={alternatePhone}
          detail="Other phone"
          onPress={call(alternatePhone)}
        />
      )}
      <Row title="Father" value={fatherName || '—'} />
      <Row title="Mother" value={motherName || '—'} />
      <Row sentences title="Email" detail={contactEmail || '—'} />
      <Row
        sentences
        title="Address"
        detail={[address, kebele, woreda, subCity, city, region].filter(Boolean).join(', ') || '—'}
      />
    </Section>
  );
}

/**
 * The grade level may be missing, and its name then falls through to the dash.
 */
export const SchoolFacts = ({ application }: Props) => (
  <FactSection
    title="Where they are up to"
    facts={[
      ['Applying for', application.gradeLevel?.name],
      ['Stream', humanise(application.stream)],
      ['Previous school', application.previousSchool],
      ['Previous grade', application.previousGrade],
      ['Last result', application.previousResult],
    ]}
  />
);

/** "Yes — peanuts" */
const yes = (isSo: boolean | undefined, more?: string | null) =>
  isSo ? ['Yes', more].filter(Boolean).join(' — ') : 'No';

/**
 * Blanks read differently by field: allergies, conditions and medication say "None reported",
 * while the blood group gets the dash. `yes` turns an unanswered question into "No", just as it
 * does a false one.
 */
export const HealthFacts = ({ application }: Props) => (
  <FactSection
    title="Health"
    facts={[
      ['Blood group', application.bloodGroup],
      ['Allergies', application.allergies || 'None reported'],
      ['Conditions', application.medicalConditions || 'None reported'],
      ['Medication', application.medications || 'None reported'],
      ['Special needs', yes(application.hasSpecialNeeds, application.specialNeedNotes)],
      ['Emergency', dotted(application.emergencyContactName || '—', application.emergencyContactPhone)],
    ]}
  />
);

/**
 * A pick-up place counts only when transport is wanted: true with 'Main gate' gives "Yes — Main
 * gate", false gives "No" whatever the place. Comments have no dash; without them their section is
 * left out.
 */
export const RestFacts = ({ application }: Props) => (
  <>
    <FactSection
      title="Getting here, and everything else"
      facts={[
        ['School bus', yes(application.needsTransport, application.pickupLocation)],
        ['Boarding', yes(application.needsHostel)],
        ['Languages', application.languagesSpoken],
        ['Interests', application.interests],
      ]}
    />
    {application.comments && (
      <Section>
        <Row sentences title="Anything else" detail={application.comments} />
      </Section>
    )}
  </>
);

/**
 * The section appears once there is a time or a note; a score alone does not bring it up.
 */
export function InterviewRows({ application }: Props) {
  const { interviewAt, interviewScore, interviewNotes } = application;
  if (!interviewAt && !interviewNotes) return null;
  // The score falls back with `??`, so a score of 0 is shown as 0. With `||` it would turn into a
  // dash.
  return (
    <Section title="Interview">
      <Row title="When" value={formatDateTime(interviewAt)} />
      <Row title="Score" value={String(interviewScore ?? '—')} />
      <Row sentences title="Notes" detail={interviewNotes || '—'} />
    </Section>
  );
}

/**
 * Entries keep the order they arrive in, and the index serves as their key. A timeline left
 * undefined becomes an empty list, which shows "Nothing yet".
 */
export const History = ({ application: { timeline = [] } }: Props) => (
  <Section title="History">
    {timeline.map(({ type, note, at }, index) => (
      <Row
        key={index}
        sentences
        title={[humanise(type), note].filter(Boolean).join(' — ')}
        detail={formatDateTime(at)}
      />
    ))}
    {!timeline.length && <Row title="Nothing yet" />}
  </Section>
);
