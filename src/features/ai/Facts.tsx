/*
 * Lists the figures a term summary was drawn from, so that the reader can hold the text against
 * them. Parts that may be missing are left out together with their separators, so no line ends in
 * a loose dot.
 */
import type { TermSummary } from '@/client/endpoints/ai';
import { Card } from '@/ui/Card';
import { Section } from '@/ui/Section';
import { Text } from '@/ui/Text';

/**
 * Not a plain truth test, because 0 is a real figure: a class mean of 0 is still printed as "class
 * 0".
 */
const isGiven = (value: unknown) => value !== undefined && value !== null && value !== '';

/** What the text has to agree with. */
export function Facts(facts: TermSummary['factSheet']) {
  const { student, overall, subjects, attendance, class_teacher_remark: remark } = facts;
  // Position 3 in a class of 40 gives " · position 3 of 40"; without a position the class size is
  // dropped as well.
  const place = isGiven(overall.position) ? ` · position ${overall.position} of ${overall.class_size}` : '';
  return (
    <Section title="The facts it was written from" plain>
      <Card>
        <Text variant="subhead">
          {`${student.grade_level} · ${student.term} · average ${overall.average}${place}`}
        </Text>
        {subjects.map(({ id, name, score, grade, class_mean: mean }) => (
          <Text key={id} variant="footnote" tone="secondary">
            {`${name}: ${score} (${grade})${isGiven(mean) ? ` · class ${mean}` : ''}`}
          </Text>
        ))}
        {attendance && <Text variant="footnote" tone="secondary">{`Attendance ${attendance.percent}%`}</Text>}
        {remark && <Text variant="footnote" tone="secondary">{`Your remark: ${remark}`}</Text>}
      </Card>
    </Section>
  );
}
