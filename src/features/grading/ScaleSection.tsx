/*
 * Draws one grading scale as a section: its name and pass rules around one row for each band. It
 * holds no state and keeps the bands in the order it is given, so the caller does the sorting.
 */
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Text } from '@/ui/Text';
import type { GradeBand, GradingScale } from './scale';

/**
 * Without onChange the section has no action and is only for reading.
 */
type ScaleSectionProps = { scale: GradingScale; bands: readonly GradeBand[]; onChange?: () => void };

/**
 * An empty or null description becomes undefined, so the row gets no detail line.
 */
export const ScaleSection = ({ scale, bands, onChange }: ScaleSectionProps) => (
  <Section
    title={scale.name + (scale.isDefault ? ' · default' : '')}
    footer={`Pass mark ${scale.passMark} · ${scale.gpaMethod.toLowerCase()} GPA out of ${scale.maxPoints}`}
    action={onChange && { label: 'Change', onPress: onChange }}
  >
    {bands.map(({ id, letter, minScore, maxScore, points, description, isPassing }) => (
      <Row
        key={id}
        leading={
          <Text variant="title3" style={{ width: 34 }}>
            {letter}
          </Text>
        }
        title={`${minScore}–${maxScore} · ${points} points`}
        detail={description || undefined}
        accessory={<Pill label={isPassing ? 'Pass' : 'Fail'} tone={isPassing ? 'positive' : 'critical'} />}
      />
    ))}
  </Section>
);
