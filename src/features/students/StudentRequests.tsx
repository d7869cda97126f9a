/*
 * Fetches one pupil's requests and lists them as rows that open the request's own page. The query
 * result goes through Reading, which hands the loaded items to the row builder, and an empty list
 * becomes a single plain row. A refusal with status 403 removes the whole section, heading
 * included.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { path } from '@/client/adapter';
import { requests } from '@/client/endpoints/requests';
import { ApiError } from '@/client/http';
import { formatRelative } from '@/ui/dates';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { humanise } from '@/ui/words';

/** What a pupil or their family has asked for. */
export function StudentRequests({ studentId }: { studentId: string }) {
  const asked = useQuery({
    queryKey: ['requests', 'student', studentId],
    queryFn: () => requests.forStudent(studentId),
  });
  // Who may not read them, such as a teacher, has nothing to try again.
  if (asked.error instanceof ApiError && asked.error.statusCode === 403) return null;
  // Other errors still reach Reading, so the section stays with its failed text. A request with no
  // submittedAt is dated by createdAt instead. RESOLVED alone is positive; a status added later
  // would show as caution.
  return (
    <Section title="Requests" footer="What this pupil or their family has asked the school for.">
      <Reading of={asked} loading={<Row title="Loading…" />} failed="Nothing asked">
        {({ items }) =>
          items.length ? (
            items.map(({ id, kindLabel, reference, status, submittedAt, createdAt }) => (
              <Row
                key={id}
                icon="tray"
                hue="teal"
                title={kindLabel}
                detail={`${reference} · ${formatRelative(submittedAt ?? createdAt)}`}
                note={<Pill label={humanise(status)} tone={status === 'RESOLVED' ? 'positive' : 'caution'} />}
                onPress={() => router.push(path('/requests', id))}
              />
            ))
          ) : (
            <Row title="Nothing asked" />
          )
        }
      </Reading>
    </Section>
  );
}
