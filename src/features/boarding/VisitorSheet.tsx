/*
 * Takes down a visitor's details and records the visit against a house and the pupil being
 * visited. Each field has its own state; the pupil's id is handed to run, while the rest is read
 * from state when the body is built. A successful save closes the sheet.
 */
import { useState } from 'react';
import { wellbeing } from '@/client/endpoints/wellbeing';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { Sheet } from '@/ui/Sheet';
import { StudentPick, type PickedStudent } from '@/ui/StudentPick';
import { useSave } from '@/ui/useSave';
import { HOSTELS, visitsQuery } from './boarding';

export function VisitorSheet({ houseId, onClose }: { houseId: string; onClose: () => void }) {
  const [pupil, setPupil] = useState<PickedStudent | null>(null);
  const [name, setName] = useState('');
  const [relationship, setRelationship] = useState('');
  const [phone, setPhone] = useState('');
  const [idNumber, setIdNumber] = useState('');
  // The same trimmed name feeds both the button's check and the request. A name of one letter with
  // spaces around it has length 1, so the button stays disabled until there are two real
  // characters.
  const visitorName = name.trim();
  const signIn = useSave({
    list: visitsQuery(houseId, true),
    // Optional fields left blank, or holding only spaces, become undefined instead of an empty
    // string.
    body: (studentId: string) => ({
      studentId,
      visitorName,
      relationship: relationship.trim() || undefined,
      phone: phone.trim() || undefined,
      idNumber: idNumber.trim() || undefined,
    }),
    add: visit => wellbeing.recordHostelVisit(houseId, visit),
    // A new entry has no id to compare beforehand, so it is recognised by visitor name and pupil
    // together. The list searched is the one for open visits. A visit without a student can't
    // match, because undefined never equals the id that was sent.
    isIt: (visit, sent) => visit.visitorName === sent.visitorName && visit.student?.id === sent.studentId,
    about: sent => sent.studentId,
    touches: [HOSTELS],
    done: ['Signed in', 'Remember to sign them out when they leave.'],
    failed: 'Not signed in',
    onDone: onClose,
  });
  return (
    <Sheet
      onClose={onClose}
      title="Sign a visitor in"
      subtitle="The entry stays open until somebody signs them out."
      footer={
        <Button
          label="Sign them in"
          disabled={!pupil || visitorName.length < 2}
          busy={signIn.busy}
          onPress={() => pupil && signIn.run(pupil.id)}
        />
      }
    >
      <StudentPick required label="Here for" value={pupil} onChange={setPupil} />
      <Field label="Visitor" required maxLength={160} value={name} onChangeText={setName} />
      <Field
        label="Relationship"
        hint="Optional."
        placeholder="Mother"
        maxLength={40}
        value={relationship}
        onChangeText={setRelationship}
      />
      <Field
        label="Telephone"
        hint="Optional."
        keyboardType="phone-pad"
        maxLength={30}
        value={phone}
        onChangeText={setPhone}
      />
      <Field
        label="ID number"
        hint="Optional. What was checked at the gate."
        maxLength={40}
        value={idNumber}
        onChangeText={setIdNumber}
      />
    </Sheet>
  );
}
