/*
 * Lists the year groups of an intake with the room each one has left, and draws nothing for an
 * intake without seats. It holds no state and works only from the intake passed in.
 */
import { formatDate } from '@/ui/dates';
import { plural } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Text } from '@/ui/Text';
import type { Intake } from './application';

/** The year groups that take applications, and how much room they have. */
export function Places({ intake: { seats, closesOn } }: { intake: Intake }) {
  if (!seats.length) return null;
  // With 3 remaining a row is teal and gives the count; 0 is falsy, so the row turns rose and
  // shows the pill instead.
  return (
    <Section
      title="Places this intake"
      footer={`Applications close on ${formatDate(closesOn)}. Only the year groups listed are taking applications.`}
    >
      {seats.map(({ gradeLevel: { id, name }, capacity, remaining }) => (
        <Row
          key={id}
          icon="school"
          hue={remaining ? 'teal' : 'rose'}
          title={name}
          accessory={
            remaining ? (
              <Text variant="callout" tone="secondary">
                {`${remaining} of ${plural(capacity, 'place')} left`}
              </Text>
            ) : (
              <Pill tone="critical" label="Full" />
            )
          }
        />
      ))}
    </Section>
  );
}
