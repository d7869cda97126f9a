/*
 * Shows how complete a version is: a verdict on top, four figures, then the details. All of it is
 * drawn from one `TimetableCheck`, with no state of its own. The caller's children sit between the
 * figures and the lists, so its buttons stay near the top however long the lists grow.
 */
import type { ReactNode } from 'react';
import { Banner } from '@/ui/Banner';
import { Card } from '@/ui/Card';
import { Fact, FactGrid } from '@/ui/Fact';
import { plural } from '@/ui/numbers';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { TeacherWeek, type TeacherDaysSummary } from './TeacherWeek';

/** How far a version is from being one that the school can follow. */
export interface TimetableCheck {
  ready: boolean;
  lessons: number;
  /**
   * Only their number is used here and by the screen, hence the open element type.
   */
  clashes: readonly unknown[];
  unstaffed: number;
  /** Subjects that a class has less often than it should. */
  shortfalls: {
    /**
     * Serves as the row's key, so it has to be unique within the list.
     */
    loadId: string;
    sectionName: string;
    subjectName: string;
    /**
     * The row shows the difference to `scheduled`: 5 required and 3 scheduled read as 2 periods
     * short.
     */
    required: number;
    scheduled: number;
  }[];
  /**
   * Missing, null or without teachers, it leaves out the teachers' section.
   */
  week?: TeacherDaysSummary | null;
}

/** More of them only say the same. */
const SHOWN_SHORTFALLS = 8;

type ReadinessProps = {
  check: TimetableCheck;
  /** What can be done about it, above the long lists. */
  children?: ReactNode;
};

/**
 * The figure counts every shortfall while the list is cut: with 11 of them the fact says 11 and
 * eight rows follow.
 */
export function Readiness({ check, children }: ReadinessProps) {
  const { lessons, clashes, unstaffed, shortfalls, week } = check;
  return (
    <>
      <Verdict {...check} />
      <Card>
        <FactGrid>
          <Fact label="Lessons placed" value={lessons} />
          <Fact label="Clashes" value={clashes.length} />
          <Fact label="Unstaffed" value={unstaffed} />
          <Fact label="Short of periods" value={shortfalls.length} />
        </FactGrid>
      </Card>
      {children}
      {shortfalls.length > 0 && (
        <Section title="Short of periods">
          {shortfalls
            .slice(0, SHOWN_SHORTFALLS)
            .map(({ loadId, sectionName, subjectName, required, scheduled }) => (
              <Row
                key={loadId}
                icon="warning"
                hue="amber"
                title={`${sectionName} · ${subjectName}`}
                detail={`${plural(required - scheduled, 'period')} short`}
              />
            ))}
        </Section>
      )}
      {!!week?.teachers.length && <TeacherWeek week={week} />}
    </>
  );
}

/**
 * The order of the cases matters. `ready` wins outright, clashes come next because they stop
 * publication, and what remains can be published with gaps.
 */
const Verdict = ({ ready, clashes }: TimetableCheck) =>
  ready ? (
    <Banner tone="positive" title="Every lesson placed, staffed and clash-free" />
  ) : clashes.length ? (
    <Banner tone="critical" title="Clashes must be fixed before publishing" />
  ) : (
    <Banner tone="caution" title="Publishable, but not complete" />
  );
