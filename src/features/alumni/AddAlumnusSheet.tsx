/*
 * Shows a form for one new person on the alumni register and sends it. The fields are kept as
 * typed text; the year is read into a number on each render, and the request body is put together
 * from them for useSave. Problems found in a failed save come back through fieldProblems to the
 * year, email and phone fields. The sheet closes through onDone.
 */
import { useState } from 'react';
import { operations } from '@/client/endpoints/operations';
import { fieldProblems } from '@/client/fieldProblems';
import { presentMoment } from '@/device/clock';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { readCount } from '@/ui/figure';
import { nameOf } from '@/ui/names';
import { PhotoPick, type PickedPhoto } from '@/ui/PhotoPick';
import { Sheet } from '@/ui/Sheet';
import { SwitchRow } from '@/ui/SwitchRow';
import { useSave } from '@/ui/useSave';
import { missingOf, StillMissing } from '@/ui/StillMissing';
import { OPERATIONS, registerQuery } from './alumnus';

export function AddAlumnusSheet({ onClose }: { onClose: () => void }) {
  // The picked photo is held whole for the preview, but only its id goes into the body.
  const [photo, setPhoto] = useState<PickedPhoto | null>(null);
  const [firstName, setFirstName] = useState('');
  const [lastName, setLastName] = useState('');
  // Starts at last year: opened during 2025, the field says 2024. The function form works this out
  // on the first render only, so later renders leave what was typed alone.
  const [leftIn, setLeftIn] = useState(() => String(presentMoment().getFullYear() - 1));
  const [city, setCity] = useState('');
  const [email, setEmail] = useState('');
  const [phone, setPhone] = useState('');
  const [university, setUniversity] = useState('');
  const [occupation, setOccupation] = useState('');
  const [employer, setEmployer] = useState('');
  // Both switches start off, so a person is recorded as contactable or as a mentor only if someone
  // turns the switch on.
  const [consentToContact, setConsent] = useState(false);
  const [willingToMentor, setMentor] = useState(false);
  // The number that is sent. The text in leftIn stays as it is, so that half a year can stand in
  // the field while it is typed.
  const graduationYear = readCount(leftIn);

  // The list is asked for without a search or year, so it is not narrowed by what is chosen on the
  // page behind.
  const add = useSave({
    list: registerQuery(),
    // An optional field left empty is sent as undefined rather than as ''. The names are trimmed
    // here, which the comparison in isIt relies on.
    body: () => ({
      firstName: firstName.trim(),
      lastName: lastName.trim(),
      graduationYear,
      email: email || undefined,
      phone: phone || undefined,
      city: city || undefined,
      university: university || undefined,
      occupation: occupation || undefined,
      employer: employer || undefined,
      photoFileId: photo?.id,
      consentToContact,
      willingToMentor,
    }),
    add: operations.createAlumnus,
    // What is sent has no id, so a record is recognised by its full name together with its leaving
    // year. The name is put together by nameOf from the trimmed first and family names that were
    // sent.
    isIt: (added, sent) => added.fullName === nameOf(sent) && added.graduationYear === sent.graduationYear,
    touches: [OPERATIONS],
    done: 'Added',
    failed: 'Not added',
    onDone: onClose,
  });
  const problems = fieldProblems(add.failure);
  // The button stays disabled while either name is blank or only spaces, or while the year reads
  // as nothing or zero. StillMissing is given the same three texts under the labels of their
  // fields, so a new required field has to be added in both places.
  return (
    <Sheet
      onClose={onClose}
      title="Add someone to the register"
      footer={
        <>
          <StillMissing
            fields={missingOf({ 'First name': firstName, 'Family name': lastName, 'Left in': leftIn })}
          />
          <Button
            label="Add them"
            disabled={!firstName.trim() || !lastName.trim() || !graduationYear}
            busy={add.busy}
            onPress={add.run}
          />
        </>
      }
    >
      <PhotoPick value={photo} onChange={setPhoto} hint="Optional. Shown on the alumni register." />
      <Field
        required
        label="First name"
        autoCapitalize="words"
        maxLength={80}
        value={firstName}
        onChangeText={setFirstName}
      />
      <Field
        required
        label="Family name"
        autoCapitalize="words"
        maxLength={80}
        value={lastName}
        onChangeText={setLastName}
      />
      <Field
        required
        label="Left in"
        problem={problems.graduationYear}
        figure="count"
        selectTextOnFocus
        maxLength={4}
        value={leftIn}
        onChangeText={setLeftIn}
      />
      <Field label="City" hint="Optional." maxLength={100} value={city} onChangeText={setCity} />
      <Field
        label="Email"
        problem={problems.email}
        hint="Optional."
        keyboardType="email-address"
        verbatim
        maxLength={255}
        value={email}
        onChangeText={setEmail}
      />
      <Field
        label="Phone"
        problem={problems.phone}
        hint="Optional."
        keyboardType="phone-pad"
        maxLength={30}
        value={phone}
        onChangeText={setPhone}
      />
      <Field
        label="University"
        hint="Optional."
        maxLength={200}
        value={university}
        onChangeText={setUniversity}
      />
      <Field
        label="Occupation"
        hint="Optional."
        maxLength={160}
        value={occupation}
        onChangeText={setOccupation}
      />
      <Field label="Employer" hint="Optional." maxLength={200} value={employer} onChangeText={setEmployer} />
      <Card padded={false}>
        <SwitchRow
          title="They have said the school may contact them"
          value={consentToContact}
          onChange={setConsent}
        />
        <SwitchRow
          title="They are willing to mentor current pupils"
          value={willingToMentor}
          onChange={setMentor}
        />
      </Card>
    </Sheet>
  );
}
