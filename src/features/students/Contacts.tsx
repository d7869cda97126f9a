/*
 * Reads one pupil's contacts and draws a row for each, in the order the list arrives; nothing here
 * sorts it. The query feeds Reading, which hands the loaded list to the render function, and that
 * shows either the rows or a single notice when the list is empty. Pressing a row goes through
 * openLink with a telephone link.
 */
import { useQuery } from '@tanstack/react-query';
import { students } from '@/client/endpoints/students';
import { telephone } from '@/device/safeLink';
import { PersonRow } from '@/ui/PersonRow';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { useOpenLink } from '@/ui/useOpenLink';
import { dotted, humanise } from '@/ui/words';

interface StudentContact {
  id: string;
  name: string;
  relationship: string;
  phone?: string | null;
  /**
   * Only printed, as "or …" after the main number. A contact with this number and no main phone
   * gets a row that can't be pressed.
   */
  alternatePhone?: string | null;
  email?: string | null;
  /**
   * Wins over isEmergencyContact: with both true the row carries "First" and no "Emergency" pill.
   */
  isPrimary: boolean;
  isEmergencyContact: boolean;
}

/** Whom the school rings about a pupil. */
export function Contacts({ studentId }: { studentId: string }) {
  const openLink = useOpenLink();
  // The key holds studentId, so one pupil's contacts are never served from the cache for another.
  const contacts = useQuery({
    queryKey: ['student', studentId, 'contacts'],
    queryFn: () => students.contacts<{ contacts: StudentContact[] }>(studentId),
  });
  return (
    <Section title="Who to ring" footer="In the order the school should try them.">
      <Reading of={contacts} loading={2} failed="No contacts recorded">
        {({ contacts: people }) =>
          people.length ? (
            people.map(contact => (
              <PersonRow
                key={contact.id}
                name={contact.name}
                photoUrl={null}
                detail={dotted(
                  humanise(contact.relationship),
                  contact.phone,
                  contact.alternatePhone && `or ${contact.alternatePhone}`,
                  contact.email,
                )}
                pill={
                  contact.isPrimary ? (
                    <Pill tone="accent" label="First" />
                  ) : (
                    contact.isEmergencyContact && <Pill tone="caution" label="Emergency" />
                  )
                }
                onPress={
                  contact.phone
                    ? () => openLink(telephone(contact.phone ?? ''), `Ring ${contact.name}`)
                    : undefined
                }
              />
            ))
          ) : (
            <Row
              sentences
              title="No contacts recorded"
              detail="A student with no reachable guardian is a problem before it is a gap in a record."
            />
          )
        }
      </Reading>
    </Section>
  );
}
