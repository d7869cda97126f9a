/*
 * Records a child's visit to the clinic and, when the child is sent home, asks for the family to
 * be told in the same request. The fields live in local state; the button passes the chosen
 * pupil's id to the save, which builds the body from that id and the current state. The answer
 * then decides which message is shown, because the visit can be stored without the family having
 * been reached.
 */
import { fieldProblems } from '@/client/fieldProblems';
import { useState } from 'react';
import { wellbeing, type ClinicVisit } from '@/client/endpoints/wellbeing';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { readFigure } from '@/ui/figure';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { StudentPick, type PickedStudent } from '@/ui/StudentPick';
import { SwitchField } from '@/ui/SwitchRow';
import { useSave } from '@/ui/useSave';
import { missingOf, StillMissing } from '@/ui/StillMissing';
import { OUTCOMES, visitsQuery } from './clinic';

/**
 * The literal values kept by "as const" give the kind state its type, so an entry added here is at
 * once allowed there and offered in the list.
 */
const KINDS = [
  { value: 'ILLNESS', label: 'Illness' },
  { value: 'INJURY', label: 'Injury' },
  { value: 'MEDICATION', label: 'Medication' },
  { value: 'CHECKUP', label: 'Check-up' },
  { value: 'SCREENING', label: 'Screening' },
  { value: 'OTHER', label: 'Something else' },
] as const;

export function RecordVisitSheet({ onClose }: { onClose: () => void }) {
  const [pupil, setPupil] = useState<PickedStudent | null>(null);
  const [kind, setKind] = useState<(typeof KINDS)[number]['value']>('ILLNESS');
  const [temperature, setTemperature] = useState('');
  const [complaint, setComplaint] = useState('');
  const [assessment, setAssessment] = useState('');
  const [treatment, setTreatment] = useState('');
  const [outcome, setOutcome] = useState<(typeof OUTCOMES)[number]['value']>('RETURNED_TO_CLASS');
  const [isConfidential, setConfidential] = useState(false);

  const record = useSave({
    list: visitsQuery,
    recurs: true,
    // The id comes in as an argument because pupil may still be null in state. Empty optional
    // texts become undefined, and so does a blank temperature, which must not reach readFigure as
    // if it were a reading. notifyGuardian follows from the outcome alone: REFERRED sends false,
    // although isFollowed in clinic.ts counts such a visit among those whose family should hear of
    // it.
    body: (studentId: string) => ({
      studentId,
      kind,
      complaint,
      assessment: assessment || undefined,
      treatment: treatment || undefined,
      temperatureC: temperature.trim() ? readFigure(temperature) : undefined,
      outcome,
      notifyGuardian: outcome === 'SENT_HOME',
      isConfidential,
    }),
    add: wellbeing.recordVisit<Partial<ClinicVisit> | undefined>,
    // The complaint is sent as typed but compared trimmed, so "Headache " still matches a stored
    // "Headache". Kind and temperature play no part in the match.
    isIt: (visit, sent) =>
      visit.student.id === sent.studentId &&
      visit.outcome === sent.outcome &&
      visit.complaint === sent.complaint.trim(),
    // The school never changes a visit: a child who is sent home after all is another one, of which the family is told.
    about: ({ studentId, outcome }) => `${outcome} ${studentId}`,
    touches: [['wellbeing']],
    // Depends on what was sent as well as on the answer: any outcome but SENT_HOME gets the short
    // message. For a child sent home, guardianNotified being false gives two lines, the second
    // telling staff what to do next.
    done: (visit, sent) => {
      if (sent.outcome !== 'SENT_HOME') return 'Recorded.';
      // Some families have no telephone or address with the school.
      return visit?.guardianNotified === false
        ? ['Recorded, but the family could not be told.', 'Ring them, then mark the visit as told.']
        : 'Recorded, and the family has been told.';
    },
    failed: 'Not recorded',
    onDone: onClose,
  });
  // Problems from a failed save are sorted by field name here; temperatureC is the one shown
  // beside its own field.
  const problems = fieldProblems(record.failure);
  // The button needs a pupil and three characters of complaint after trimming, so "flu" is enough
  // and "ow " is not. The pupil check in onPress repeats the one in disabled so that TypeScript
  // knows pupil.id exists.
  return (
    <Sheet
      onClose={onClose}
      title="Record a clinic visit"
      footer={
        <>
          <StillMissing
            fields={missingOf({ 'Which child': pupil?.id, 'What they came in with': complaint })}
          />
          <Button
            label="Record it"
            disabled={!pupil || complaint.trim().length < 3}
            busy={record.busy}
            onPress={() => pupil && record.run(pupil.id)}
          />
        </>
      }
    >
      <StudentPick required value={pupil} onChange={setPupil} />
      <SelectField label="Kind" options={KINDS} value={kind} onChange={setKind} />
      <Field
        label="Temperature"
        problem={problems.temperatureC}
        hint="Optional. °C"
        figure="decimal"
        placeholder="37.2"
        value={temperature}
        onChangeText={setTemperature}
      />
      <Field
        label="What they came in with"
        atLeast={3}
        required
        multiline
        maxLength={2000}
        value={complaint}
        onChangeText={setComplaint}
      />
      <Field
        label="What you found"
        hint="Optional."
        multiline
        maxLength={2000}
        value={assessment}
        onChangeText={setAssessment}
      />
      <Field
        label="What you did"
        hint="Optional."
        multiline
        maxLength={2000}
        value={treatment}
        onChangeText={setTreatment}
      />
      <SelectField
        label="Outcome"
        hint="Sending a child home tells the family straight away."
        options={OUTCOMES}
        value={outcome}
        onChange={setOutcome}
      />
      <SwitchField
        title="Confidential"
        detail="Keep this out of the ordinary staff view."
        value={isConfidential}
        onChange={setConfidential}
      />
    </Sheet>
  );
}
