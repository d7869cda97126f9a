/*
 * Collects a school's application, sends it and then gives way to a confirmation. The web address
 * is derived from the school name until the applicant types one, and either way it passes through
 * webAddressFrom. useSlugStatus asks the service about that address, and its answer drives the
 * pills, the field's problem text and whether the button can be pressed. The text fields and
 * selects share one form object, while the typed address and the accepted terms have state of
 * their own. On submission the free texts are trimmed and the two counts turn from text into
 * numbers.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { View } from 'react-native';
import { registration } from '@/client/endpoints/registration';
import { useFormTicket } from '@/client/formTickets';
import { SERVICE_DOMAIN } from '@/client/server';
import { ETHIOPIAN_REGIONS } from '@/schemas';
import { AuthFrame } from '@/shell/AuthFrame';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { readCount } from '@/ui/figure';
import { FormProblem } from '@/ui/FormProblem';
import { HeldForm } from '@/ui/HeldForm';
import { choicesOf } from '@/ui/lists';
import { Pill } from '@/ui/Pill';
import { SelectField } from '@/ui/SelectField';
import { SwitchField } from '@/ui/SwitchRow';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useDebounced } from '@/ui/useDebounced';
import { Confirmation } from './Confirmation';
import { ToSignIn } from './ToSignIn';
import { webAddressFrom } from './webAddress';

/**
 * `as const` keeps the literals, so that indexing the type gives a union of them and not plain
 * string.
 */
const SCHOOL_TYPES = ['PRIVATE', 'PUBLIC', 'INTERNATIONAL', 'RELIGIOUS', 'NGO'] as const;

/**
 * Shorter addresses are neither asked about nor judged: 'ab' sends no request and reads as idle.
 */
const SHORTEST_ADDRESS = 3;

/**
 * Counts are kept as text because their fields edit text; readCount converts them on submission.
 * The assertions keep the two selects typed as their unions, since the literals would otherwise
 * widen to string.
 */
const START = {
  schoolName: '',
  schoolType: 'PRIVATE' as (typeof SCHOOL_TYPES)[number],
  branchCount: '1',
  city: '',
  region: 'ADDIS_ABABA' as (typeof ETHIOPIAN_REGIONS)[number],
  approximateStudents: '',
  contactName: '',
  contactEmail: '',
  contactPhone: '',
};

/**
 * Of these, 'taken' alone holds the submit button back. 'idle' covers both an address too short to
 * ask about and a check that gave no answer.
 */
type SlugStatus = 'idle' | 'checking' | 'free' | 'taken';

/** Whether nobody has the address yet; asked once the typing has paused. */
function useSlugStatus(address: string): SlugStatus {
  const settled = useDebounced(address, 400);
  // The key carries the settled address, so each address has its own cached answer. Without
  // retries a failed check ends at once and doesn't linger as 'checking'.
  const { data, isFetching } = useQuery({
    queryKey: ['registration', 'slug', settled],
    queryFn: () => registration.slugAvailable(settled),
    enabled: settled.length >= SHORTEST_ADDRESS,
    retry: false,
  });
  if (address.length < SHORTEST_ADDRESS) return 'idle';
  // While settled lags behind, data still answers for the earlier address: with 'selam' typed and
  // 'sel' settled, the result for 'sel' must not show. isFetching also holds back a cached answer
  // while it is being asked for again.
  if (address !== settled || isFetching) return 'checking';
  // Without data, as after a failed first check, nothing is claimed about the address.
  return data ? (data.available ? 'free' : 'taken') : 'idle';
}

/** Asks the service to open a new school. */
export function RegisterSchoolScreen() {
  useFormTicket();
  const [form, setForm] = useState(START);
  // Null until the applicant edits the address; from then on the school name no longer changes it.
  const [typedAddress, setTypedAddress] = useState<string | null>(null);
  const [accepted, setAccepted] = useState(false);
  // Makes the change handler of one field. The functional update starts from the latest state, so
  // two changes before a render don't undo each other.
  const set = (field: keyof typeof START) => (value: string) =>
    setForm(current => ({ ...current, [field]: value }));

  // `??` and not `||`: an emptied field holds '' and stays empty, where `||` would bring back the
  // address made from the name. With nothing typed, 'Hope & Light School 2' gives
  // 'hope-light-school-2'.
  const address = typedAddress ?? webAddressFrom(form.schoolName);
  const status = useSlugStatus(address);
  const send = useChange(registration.register<unknown>, {
    // An address that was free a moment ago, and is taken now, is this school's.
    lookUp: async ({ desiredSlug }) =>
      status === 'free' && !(await registration.slugAvailable(desiredSlug)).available,
  });

  // Stands below the hook calls, since React needs the same hooks in the same order on each
  // render. The form state outlives the fields, so the email is still there for the message.
  if (send.isDone) {
    return (
      <Confirmation
        title="Application received"
        body={`We will review it and email ${form.contactEmail} when your school is ready. This usually takes one working day.`}
      >
        <ToSignIn variant="tinted" label="Back to sign in" />
      </Confirmation>
    );
  }
  const { schoolName, contactName, contactEmail, contactPhone, city } = form;
  // Blank text counts as missing, since '   ' trims to an empty, falsy string. The comparison with
  // 0 refuses a count of zero, and would refuse NaN too.
  const isComplete =
    [schoolName, contactName, contactEmail, contactPhone, city].every(text => text.trim()) &&
    readCount(form.approximateStudents) > 0;
  // The frame, the held form and the button all follow send.busy. The payload can state
  // acceptedTerms as a constant because the button stays disabled until the switch is on.
  return (
    <AuthFrame
      icon="building"
      title="Register your school"
      subtitle="Tell us about your school. We review every application before an account opens."
      busy={send.busy}
      foot={<ToSignIn label="Already have an account? Sign in" />}
    >
      <HeldForm isSent={send.busy}>
        <FormProblem error={send.error} />
        <Field label="School name" value={form.schoolName} onChangeText={set('schoolName')} />
        <View style={{ gap: 6 }}>
          <Field
            label="Web address"
            value={address}
            onChangeText={text => setTypedAddress(webAddressFrom(text))}
            verbatim
            hint={address ? `Your school will be at ${address}.${SERVICE_DOMAIN}` : undefined}
            problem={status === 'taken' ? 'That address is already taken' : undefined}
          />
          {status === 'free' && <Pill tone="positive" icon="check" label="Free" />}
          {status === 'checking' && <Pill label="Checking" />}
        </View>
        <View style={{ flexDirection: 'row', gap: space.md }}>
          <View style={{ flex: 1 }}>
            <SelectField
              label="School type"
              value={form.schoolType}
              options={choicesOf(SCHOOL_TYPES)}
              onChange={set('schoolType')}
            />
          </View>
          <View style={{ width: 110 }}>
            <Field
              label="Campuses"
              value={form.branchCount}
              onChangeText={set('branchCount')}
              figure="count"
            />
          </View>
        </View>
        <Field label="City" value={form.city} onChangeText={set('city')} />
        <SelectField
          label="Region"
          value={form.region}
          options={choicesOf(ETHIOPIAN_REGIONS)}
          onChange={set('region')}
        />
        <Field
          label="Approximate students"
          value={form.approximateStudents}
          onChangeText={set('approximateStudents')}
          figure="count"
        />
        <Field
          label="Your name"
          value={form.contactName}
          onChangeText={set('contactName')}
          autoComplete="name"
        />
        <Field
          label="Email"
          value={form.contactEmail}
          onChangeText={set('contactEmail')}
          keyboardType="email-address"
          autoCapitalize="none"
          autoComplete="email"
        />
        <Field
          label="Phone"
          placeholder="0911234567"
          value={form.contactPhone}
          onChangeText={set('contactPhone')}
          keyboardType="phone-pad"
          autoComplete="tel"
        />
        <SwitchField
          title="I accept the terms of service"
          detail="Recorded with your application, along with today's date."
          value={accepted}
          onChange={setAccepted}
        />
        <Button
          label="Submit application"
          busy={send.busy}
          disabled={!accepted || !isComplete || status === 'taken'}
          onPress={() =>
            send.run({
              schoolName: form.schoolName.trim(),
              schoolType: form.schoolType,
              desiredSlug: address,
              contactName: form.contactName.trim(),
              contactEmail: form.contactEmail.trim().toLowerCase(),
              contactPhone: form.contactPhone.trim(),
              approximateStudents: readCount(form.approximateStudents),
              branchCount: readCount(form.branchCount),
              city: form.city.trim(),
              region: form.region,
              acceptedTerms: true,
            })
          }
        />
      </HeldForm>
    </AuthFrame>
  );
}
