/*
 * Shows the pickers over a query cache that is filled by hand before the first render. The pickers
 * stand beneath a QueryClientProvider of their own, so what they query there comes from this cache
 * and not from the app's. What is picked is held in the state of Pickers and handed back to each
 * picker as its value.
 */
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { useState } from 'react';
import { PhotoPick, type PickedPhoto } from '@/ui/PhotoPick';
import { RosterPick } from '@/ui/RosterPick';
import { Section } from '@/ui/Section';
import { StudentPick, type PickedStudent } from '@/ui/StudentPick';
import { useOneOrGroup } from '@/ui/useOneOrGroup';
import { YearChips } from '@/ui/YearChips';

const NAMES = ['Almaz Bekele Tadesse', 'Chala Gemechu', 'Hana Girma', 'Kidist Alemu', 'Yonas Tesfaye'];
/**
 * The grade is part of the id, so the same five names can stand in several classes without a
 * clash. pupils(9) gives Chala Gemechu the id "9-1", the one that RosterPick below gets as
 * unavailable, and the number "ST-9001".
 */
const pupils = (grade: number) =>
  NAMES.map((name, index) => {
    // A name of two words fills firstName and middleName and leaves lastName undefined.
    const [firstName, middleName, lastName] = name.split(' ');
    return {
      id: `${grade}-${index}`,
      firstName,
      middleName,
      lastName,
      studentNumber: `ST-${grade}00${index}`,
    };
  });

const YEARS = [
  { id: '2020', label: '2020 E.C.', status: 'UPCOMING' },
  { id: '2019', label: '2019 E.C.', status: 'ACTIVE' },
  { id: '2018', label: '2018 E.C.', status: 'COMPLETED' },
] as const;

/** A school that is already read: three classes, and pupils for whoever searches "al". */
function readSchool() {
  // With an endless staleTime the filled entries count as fresh, so mounting a picker does not
  // fetch them again. Without retries, a query that has no entry shows its failure at the first
  // attempt.
  const client = new QueryClient({ defaultOptions: { queries: { staleTime: Infinity, retry: false } } });
  const classes = [10, 9, 11].map(sequence => ({
    id: `${sequence}`,
    name: `Grade ${sequence} A`,
    gradeLevel: { sequence },
  }));
  // Entries are found by their whole key, so these must match the keys of the queries that read
  // them. The id "year" comes back in the key of the classes below.
  client.setQueryData(['academic', 'years'], { items: [{ id: 'year', status: 'ACTIVE' }] });
  client.setQueryData(['academic', 'classes', 'year'], { items: classes });
  // Classes 9 and 10 get a roster. Class 11, the last in the list, gets none, so its roster has to
  // be fetched.
  client.setQueryData(['academic', 'roster', '9'], { students: pupils(9) });
  client.setQueryData(['academic', 'roster', '10'], { students: pupils(10) });
  // The entry holds all five pupils, also those without "al" in their names: nothing is filtered
  // here.
  client.setQueryData(['students', 'search', 'al'], { items: pupils(9) });
  return client;
}

/** The pickers, over a school that needs no server. The third class fails to load. */
export function Pickers() {
  // The function itself is passed, not its result: React calls it for the first render only, and
  // the one client keeps its cache through later renders.
  const [client] = useState(readSchool);
  const [student, setStudent] = useState<PickedStudent | null>(null);
  const [chosen, setChosen] = useState<string[]>([]);
  const [yearId, setYearId] = useState('2019');
  const [photo, setPhoto] = useState<PickedPhoto | null>(null);
  return (
    <QueryClientProvider client={client}>
      <Section title="StudentPick" plain>
        <StudentPick value={student} onChange={setStudent} />
      </Section>
      <Section title="YearChips" plain>
        <YearChips years={YEARS} selected={yearId} onChange={setYearId} />
      </Section>
      <Section title="PhotoPick" plain>
        <PhotoPick value={photo} onChange={setPhoto} hint="Shown on the school’s website." />
        <PhotoPick value={{ id: 'photo', url: null }} onChange={setPhoto} label="Club badge" />
      </Section>
      <Section title="RosterPick" plain>
        <RosterPick value={chosen} onChange={setChosen} unavailable={new Set(['9-1'])} />
      </Section>
      <OneOrGroup />
    </QueryClientProvider>
  );
}

/**
 * A component of its own, so that the hook runs beneath the QueryClientProvider. Called in
 * Pickers, it would run above that provider and not find this client.
 */
function OneOrGroup() {
  const { choice, roster } = useOneOrGroup();
  return (
    <Section title="useOneOrGroup" plain>
      {choice}
      {roster}
    </Section>
  );
}
