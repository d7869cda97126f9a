/*
 * Shows the team the lessons in dispute, with both sides' words in one row. It only reads: a press
 * leads to the booking, and no step is taken from here. The list has no filter, so a single query
 * key serves it. The key starts with 'tutoring-team', as do those of the team's other lists, so a
 * change that touches that prefix reaches this list too.
 */
import { useQuery } from '@tanstack/react-query';
import { tutoringTeam } from '@/client/endpoints/tutoringTeam';
import { LongList } from '@/ui/LongList';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { useTutoringDates, useTutoringWords } from '../words';
import { openBooking } from './openBooking';

interface DisputedLesson {
  id: string;
  /**
   * A press opens the booking by this id; the lesson's own id would not lead there.
   */
  bookingId: string;
  subject: string;
  childName: string;
  startsAt: string;
  family: string;
  tutor: string;
  tutorNote: string | null;
  disputeReason: string | null;
}

/** Lessons of which the two sides tell different things. They are settled on the page of their booking. */
export function Disputes() {
  const words = useTutoringWords();
  const { moment } = useTutoringDates();
  const disputes = useQuery({
    queryKey: ['tutoring-team', 'disputes'],
    queryFn: () => tutoringTeam.disputes<DisputedLesson[]>(),
  });
  // The first line of the detail names both parties and is always there. A note or reason that is
  // null or empty is filtered out before the join, so a row has one to three lines and no blank
  // ones.
  return (
    <Reading of={disputes} empty={{ icon: 'check', title: 'No disagreements' }}>
      {lessons => (
        <Section>
          <LongList items={lessons}>
            {({ bookingId, subject, childName, startsAt, family, tutor, tutorNote, disputeReason }) => (
              <Row
                sentences
                icon="warning"
                hue="rose"
                title={[words.subject(subject), childName, moment(startsAt)].join(' · ')}
                detail={[
                  `${family} vs ${tutor}`,
                  tutorNote && `Tutor: ${tutorNote}`,
                  disputeReason && `Family: ${disputeReason}`,
                ]
                  .filter(Boolean)
                  .join('\n')}
                onPress={() => openBooking(bookingId)}
              />
            )}
          </LongList>
        </Section>
      )}
    </Reading>
  );
}
