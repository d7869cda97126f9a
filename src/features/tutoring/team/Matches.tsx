/*
 * Lists bookings by status for the team, each with its family and tutor, and opens the booking
 * that is pressed. The status picked is held here and is part of the query's key, so each status
 * has its own cached list. The rows change nothing themselves.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import type { TutoringBooking } from '@/client/endpoints/tutoring';
import { tutoringTeam } from '@/client/endpoints/tutoringTeam';
import { LongList } from '@/ui/LongList';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { humanise } from '@/ui/words';
import { birr, bookingTone, useTutoringWords } from '../words';
import { openBooking } from './openBooking';
import { StatusPick } from './StatusPick';

/**
 * The picked fields follow TutoringBooking, so renaming one there fails to compile here. The names
 * of the two parties are added on top.
 */
type TeamBookingSummary = Pick<
  TutoringBooking,
  'id' | 'reference' | 'status' | 'subject' | 'childName' | 'childGrade' | 'lessonsPerWeek' | 'lessonPrice'
> & { family: { name: string }; tutor: { name: string } };

const STATUSES = ['REQUESTED', 'APPROVED', 'ACCEPTED', 'ACTIVE', 'ENDED'];

/** Families and the tutors they asked for. */
export function Matches() {
  const words = useTutoringWords();
  // Starts on the requests. An empty value is turned into undefined for the call below, while the
  // key keeps the empty string, so that list is cached apart from the others.
  const [status, setStatus] = useState('REQUESTED');
  const bookings = useQuery({
    queryKey: ['tutoring-team', 'bookings', status],
    queryFn: () => tutoringTeam.bookings<TeamBookingSummary[]>(status || undefined),
  });
  // The row's own status stays inside match, because taking it out by name would hide the filter's
  // status from the component above. The detail joins four parts on one line; two lessons a week
  // read "2/week".
  return (
    <>
      <StatusPick statuses={STATUSES} value={status} onChange={setStatus} />
      <Reading of={bookings} empty={{ icon: 'people', title: 'Nothing here' }}>
        {matches => (
          <Section>
            <LongList items={matches}>
              {({ id, subject, childName, childGrade, reference, family, tutor, ...match }) => (
                <Row
                  sentences
                  title={`${words.subject(subject)} · ${childName} (${childGrade})`}
                  detail={[
                    reference,
                    `${family.name} → ${tutor.name}`,
                    `${match.lessonsPerWeek}/week`,
                    birr(match.lessonPrice),
                  ].join(' · ')}
                  note={<Pill label={humanise(match.status)} tone={bookingTone(match.status)} />}
                  onPress={() => openBooking(id)}
                />
              )}
            </LongList>
          </Section>
        )}
      </Reading>
    </>
  );
}
