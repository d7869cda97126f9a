/*
 * Files a new discipline incident against one child. The form's fields live in local state, and
 * pressing the button hands the child's id to `report.run`, which builds the request from that id
 * and the current fields. The same request is later compared with listed incidents to recognise
 * the one that was filed. The answer's reference goes into the closing message.
 */
import { useState } from 'react';
import { wellbeing } from '@/client/endpoints/wellbeing';
import { presentMoment } from '@/device/clock';
import { DISCIPLINE_SEVERITIES } from '@/schemas/wellbeing';
import { Button } from '@/ui/Button';
import { DateTimeField } from '@/ui/DateTimeField';
import { Field } from '@/ui/Field';
import { choicesOf } from '@/ui/lists';
import { Segmented } from '@/ui/Segmented';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { StudentPick, type PickedStudent } from '@/ui/StudentPick';
import { useSave } from '@/ui/useSave';
import { missingOf, StillMissing } from '@/ui/StillMissing';
import { incidentsQuery } from './behaviour';

/**
 * `as const` keeps the values as literals, from which the `category` state takes its type. A new
 * entry here therefore widens what the form can send.
 */
const CATEGORIES = [
  { value: 'LATENESS', label: 'Lateness' },
  { value: 'UNIFORM', label: 'Uniform' },
  { value: 'DISRUPTION', label: 'Disruption' },
  { value: 'DISRESPECT', label: 'Disrespect' },
  { value: 'FIGHTING', label: 'Fighting' },
  { value: 'PROPERTY', label: 'Damage to property' },
  { value: 'ACADEMIC_DISHONESTY', label: 'Cheating' },
  { value: 'OTHER', label: 'Something else' },
] as const;
const SEVERITIES = choicesOf(DISCIPLINE_SEVERITIES);

export function ReportSheet({ onClose }: { onClose: () => void }) {
  const [pupil, setPupil] = useState<PickedStudent | null>(null);
  // The function form reads the clock once, when the sheet first mounts. Later renders keep that
  // moment, so the time does not drift while the description is being typed.
  const [occurredAt, setOccurredAt] = useState(() => presentMoment().toISOString());
  const [location, setLocation] = useState('');
  const [category, setCategory] = useState<(typeof CATEGORIES)[number]['value']>('LATENESS');
  const [severity, setSeverity] = useState<(typeof DISCIPLINE_SEVERITIES)[number]>('MINOR');
  const [description, setDescription] = useState('');

  const report = useSave({
    list: incidentsQuery,
    // The id is an argument because `pupil` may be null; the press handler checks it first and
    // passes a definite id. An empty location becomes undefined rather than an empty string.
    body: (studentId: string) => ({
      studentId,
      occurredAt,
      category,
      severity,
      description,
      location: location || undefined,
    }),
    add: wellbeing.report<{ reference: string }>,
    // An incident matches on child and description alone; time, category, severity and location
    // are not compared. The description is sent as typed, so it is trimmed here before comparing.
    isIt: (added, sent) =>
      added.student.id === sent.studentId && added.description === sent.description.trim(),
    about: sent => sent.studentId,
    touches: [['wellbeing']],
    done: ({ reference }) => `Reported as ${reference}`,
    failed: 'Not reported',
    onDone: onClose,
  });
  // The button needs a child and at least five characters after trimming, so "ran " with its
  // trailing space counts as three and stays blocked. Clearing the time is ignored: an empty
  // moment never reaches `setOccurredAt`, and the previous one stands.
  return (
    <Sheet
      onClose={onClose}
      title="Report an incident"
      subtitle="You are recording what happened. Somebody senior decides what the school does about it."
      footer={
        <>
          <StillMissing fields={missingOf({ 'Which child': pupil?.id, 'What happened': description })} />
          <Button
            label="File the report"
            disabled={!pupil || description.trim().length < 5}
            busy={report.busy}
            onPress={() => pupil && report.run(pupil.id)}
          />
        </>
      }
    >
      <StudentPick required value={pupil} onChange={setPupil} />
      <DateTimeField label="When" value={occurredAt} onChange={moment => moment && setOccurredAt(moment)} />
      <Field
        label="Where"
        hint="Optional."
        placeholder="Playground"
        maxLength={160}
        value={location}
        onChangeText={setLocation}
      />
      <SelectField label="What kind" options={CATEGORIES} value={category} onChange={setCategory} />
      <Segmented options={SEVERITIES} value={severity} onChange={setSeverity} />
      <Field
        label="What happened"
        atLeast={5}
        required
        multiline
        maxLength={5000}
        value={description}
        onChangeText={setDescription}
      />
    </Sheet>
  );
}
