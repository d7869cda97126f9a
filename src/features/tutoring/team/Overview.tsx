/*
 * Shows the team its figures for the month and how much work is waiting, all from one summary
 * query. It holds no tab state: a press calls onOpen with the name of a tab, and the console that
 * passed the callback decides what to do with it. The waiting rows are drawn from a table that
 * ties each count to its title and tab.
 */
import { useQuery } from '@tanstack/react-query';
import { View } from 'react-native';
import { tutoringTeam } from '@/client/endpoints/tutoringTeam';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';
import { space } from '@/ui/tokens';
import { birr } from '../words';
import type { ConsoleTab } from './TutoringConsole';

interface TutoringSummary {
  /**
   * These keys are the names that the table below looks the counts up by.
   */
  waiting: { applications: number; requests: number; payments: number; disputes: number; refunds: number };
  /** Of the families' money, and the service's part of it. */
  thisMonth: { received: number; commission: number };
  activeBookings: number;
  activeTutors: number;
  owedToTutors: number;
}

/**
 * The rows appear in this order. The types reject a name or tab that does not exist, but they do
 * not demand that every count has an entry: a new count in waiting stays unseen until it is added
 * here. Payments and refunds lead to the same tab, so the name, not the tab, serves as the React
 * key.
 */
const WAITING: readonly [name: keyof TutoringSummary['waiting'], title: string, tab: ConsoleTab][] = [
  ['applications', 'Applications to check', 'tutors'],
  ['requests', 'Matches to approve', 'requests'],
  ['payments', 'Payments to confirm', 'payments'],
  ['disputes', 'Lessons in dispute', 'lessons'],
  ['refunds', 'Refunds to send', 'payments'],
];

export function Overview({ onOpen }: { onOpen: (tab: ConsoleTab) => void }) {
  const summary = useQuery({
    queryKey: ['tutoring-team', 'summary'],
    queryFn: () => tutoringTeam.summary<TutoringSummary>(),
  });
  // Of the figures, only the sum owed to tutors can be pressed; it opens the payouts. A waiting
  // row stays in place when its count is 0 and shows "0", so the section keeps the same five rows.
  return (
    <Reading of={summary}>
      {({ waiting, thisMonth, activeBookings, activeTutors, owedToTutors }) => (
        <>
          <View style={{ gap: space.md }}>
            <StatRow>
              <Stat icon="money" hue="green" label="Received this month" value={birr(thisMonth.received)} />
              <Stat icon="chart" tone="positive" label="Vorl's share" value={birr(thisMonth.commission)} />
            </StatRow>
            <StatRow>
              <Stat icon="people" hue="violet" label="Active families" value={activeBookings} />
              <Stat icon="teacher" hue="teal" label="Approved tutors" value={activeTutors} />
            </StatRow>
            <StatRow>
              <Stat
                icon="hourglass"
                hue="amber"
                label="Owed to tutors"
                value={birr(owedToTutors)}
                onPress={() => onOpen('payouts')}
              />
            </StatRow>
          </View>
          <Section title="Waiting on the team">
            {WAITING.map(([name, title, tab]) => (
              <Row key={name} title={title} value={String(waiting[name])} onPress={() => onOpen(tab)} />
            ))}
          </Section>
        </>
      )}
    </Reading>
  );
}
