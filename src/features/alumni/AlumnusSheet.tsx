/*
 * Shows what is known of one person and, if they have consented, buttons to call or email them. It
 * reads nothing itself: the record comes from the caller, and consentToContact decides between the
 * buttons and a line that explains why there are none.
 */
import { View } from 'react-native';
import { telephone } from '@/device/safeLink';
import { Avatar } from '@/ui/Avatar';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Fact, FactGrid } from '@/ui/Fact';
import { Flow } from '@/ui/Flow';
import { formatBirr } from '@/ui/money';
import { Pill } from '@/ui/Pill';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { useOpenLink } from '@/ui/useOpenLink';
import { workOf, type Alumnus } from './alumnus';

/** One former pupil. Only those who agreed to it are rung or written to from here. */
export function AlumnusSheet({ person, onClose }: { person: Alumnus; onClose: () => void }) {
  const { fullName, graduationYear, photoUrl, university, city, totalGiven } = person;
  // Phone and email arrive whether or not there is consent, so holding them back is up to the
  // condition below. Anything new that uses them has to stand behind it too.
  const { consentToContact, willingToMentor, phone, email } = person;
  const openLink = useOpenLink();
  // Empty facts show a dash. The sum given is turned into a number first, so '0.00' shows a dash
  // as well, while '250.00' is formatted as birr. With consent, a button still appears only for a
  // detail that is there. Willingness to mentor is shown even without consent.
  return (
    <Sheet onClose={onClose} title={fullName} subtitle={`Left in ${graduationYear}`}>
      <View style={{ alignItems: 'center' }}>
        <Avatar name={fullName} uri={photoUrl} size={88} />
      </View>
      <FactGrid>
        <Fact label="Studied at" value={university || '—'} />
        <Fact label="Doing now" value={workOf(person) || '—'} />
        <Fact label="Where" value={city || '—'} />
        <Fact label="Given" value={Number(totalGiven) > 0 ? formatBirr(totalGiven) : '—'} />
      </FactGrid>
      <Flow>
        {consentToContact ? <Pill tone="positive" label="May be contacted" /> : <Pill label="Not asked" />}
        {willingToMentor && <Pill tone="accent" label="Willing to mentor" />}
      </Flow>
      {consentToContact ? (
        <ButtonPair>
          {phone && (
            <Button
              variant="tinted"
              icon="phone"
              label="Call"
              onPress={() => openLink(telephone(phone), 'Call')}
            />
          )}
          {email && (
            <Button
              variant="tinted"
              icon="mail"
              label="Email"
              onPress={() => openLink(`mailto:${email}`, 'Email')}
            />
          )}
        </ButtonPair>
      ) : (
        <Text variant="footnote" tone="secondary">
          They have not said the school may contact them, so their details are kept but not offered here.
        </Text>
      )}
    </Sheet>
  );
}
