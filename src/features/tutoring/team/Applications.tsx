/*
 * Lists tutors and applicants by status for the team, and opens the page of the one that is
 * pressed. The chosen status is the only state; it is part of the query's key, so picking another
 * one fetches or reuses another list. Reading draws the outcome of the query and hands the
 * applications to the list.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useState } from 'react';
import { tutoringTeam } from '@/client/endpoints/tutoringTeam';
import { LongList } from '@/ui/LongList';
import { PersonRow } from '@/ui/PersonRow';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Section } from '@/ui/Section';
import { dotted, humanise } from '@/ui/words';
import { profileTone, useTutoringDates, useTutoringWords } from '../words';
import { StatusPick } from './StatusPick';

interface ApplicationSummary {
  id: string;
  name: string;
  photoUrl: string | null;
  subjects: string[];
  interviewAt: string | null;
  /** How many items it lacks. */
  missing: number;
  status: string;
}

/**
 * The statuses offered to the picker, in this order. The screen starts on SUBMITTED, so that value
 * has to stay among them.
 */
const STATUSES = ['SUBMITTED', 'INTERVIEW', 'APPROVED', 'DRAFT', 'SUSPENDED', 'REJECTED'];

/** Tutors and those who want to be one. */
export function Applications() {
  const words = useTutoringWords();
  const { moment } = useTutoringDates();
  const [status, setStatus] = useState('SUBMITTED');
  const tutors = useQuery({
    queryKey: ['tutoring-team', 'tutors', status],
    // An empty status is sent as undefined, which asks without a status instead of for one with an
    // empty name. The type argument states the shape of the answer; nothing here checks it at run
    // time.
    queryFn: () => tutoringTeam.tutors<ApplicationSummary[]>(status || undefined),
  });
  // Names at most the first three subjects, so a tutor with five still fits a row. The date is
  // formatted only when there is an interview, and a count of 2 reads "2 missing".
  const detailOf = ({ subjects, interviewAt, missing }: ApplicationSummary) =>
    dotted(
      ...subjects.slice(0, 3).map(words.subject),
      interviewAt && `interview ${moment(interviewAt)}`,
      missing && `${missing} missing`,
    );
  return (
    <>
      <StatusPick statuses={STATUSES} value={status} onChange={setStatus} />
      <Reading of={tutors} empty={{ icon: 'people', title: 'Nobody here' }}>
        {applications => (
          <Section>
            <LongList items={applications}>
              {application => (
                <PersonRow
                  name={application.name}
                  photoUrl={application.photoUrl}
                  detail={detailOf(application)}
                  pill={<Pill label={humanise(application.status)} tone={profileTone(application.status)} />}
                  onPress={() =>
                    router.push({
                      pathname: '/platform/tutoring/tutors/[id]',
                      params: { id: application.id },
                    })
                  }
                />
              )}
            </LongList>
          </Section>
        )}
      </Reading>
    </>
  );
}
