/*
 * Shows one discipline incident in a sheet and gives way to a deciding or sanctioning form when
 * the matching button is pressed. All three faces work on the same incident and share one
 * `onClose`. The actions already recorded are drawn as rows below the account, and tapping an
 * unserved one runs the change that completes it. `mayDecide` governs both the footer buttons and
 * those taps, so without it the sheet is read-only.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { wellbeing, type DisciplineAction, type DisciplineIncident } from '@/client/endpoints/wellbeing';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { formatDate, formatDateTime } from '@/ui/dates';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { dotted, humanise, inOnePiece } from '@/ui/words';
import { kindOf, pupilOf, readIncident } from './behaviour';
import { DecisionSheet } from './DecisionSheet';
import { SanctionSheet } from './SanctionSheet';

type IncidentSheetProps = { incident: DisciplineIncident; mayDecide: boolean; onClose: () => void };

/** One incident: what happened, what was found, and what was done. Deciding it takes the sheet's place. */
export function IncidentSheet({ incident, mayDecide, onClose }: IncidentSheetProps) {
  // Nothing sets this back to 'view': both forms receive the sheet's own `onClose`, so closing one
  // closes the incident too rather than returning to it.
  const [face, setFace] = useState<'view' | 'decision' | 'sanction'>('view');
  // These early returns sit after the component's only hook. A hook added below them would run on
  // some renders and not on others, which React forbids.
  if (face === 'decision') return <DecisionSheet incident={incident} onClose={onClose} />;
  if (face === 'sanction') return <SanctionSheet incident={incident} onClose={onClose} />;

  const { reference, status, actions, occurredAt, location, description, findings } = incident;
  // Only these two statuses offer "Decide". A sanction can be recorded at any status, so an
  // incident at ACTION_TAKEN still shows that one button.
  const isOpen = status === 'REPORTED' || status === 'UNDER_REVIEW';
  return (
    <Sheet
      onClose={onClose}
      title={reference}
      subtitle={`${pupilOf(incident)} · ${kindOf(incident)}`}
      footer={
        mayDecide && (
          <View style={{ gap: space.sm }}>
            {isOpen && <Button icon="balance" label="Decide" onPress={() => setFace('decision')} />}
            <Button
              variant="tinted"
              icon="flag"
              label="Record a sanction"
              onPress={() => setFace('sanction')}
            />
          </View>
        )
      }
    >
      <Card>
        <Text variant="footnote" tone="secondary">
          {dotted('What happened', formatDateTime(occurredAt), location)}
        </Text>
        <Text>{description}</Text>
        {findings && (
          <>
            <Text variant="footnote" tone="secondary">
              What was found
            </Text>
            <Text>{findings}</Text>
          </>
        )}
      </Card>
      {actions.length ? (
        <Actions incident={incident} mayComplete={mayDecide} />
      ) : (
        <Banner
          tone="caution"
          title="Nothing has been done yet"
          detail="A finding with no consequence on it is the half of the record a parent at the gate actually asks for."
        />
      )}
    </Sheet>
  );
}

const isServed = ({ status }: DisciplineAction) => status === 'COMPLETED';

function Actions({ incident, mayComplete }: { incident: DisciplineIncident; mayComplete: boolean }) {
  const { actions } = incident;
  // Takes the id of the tapped action. The hook lives in this component, so it is mounted only
  // while the incident has at least one action.
  const complete = useChange((id: string) => wellbeing.completeAction(id), {
    touches: [['wellbeing']],
    // Reads the incident afresh, because the `incident` prop still holds the statuses from before
    // the tap. The action counts as found only when it is also COMPLETED; one that exists but is
    // still unserved gives undefined.
    lookUp: async id => (await readIncident(incident)).actions.find(one => one.id === id && isServed(one)),
    done: ['Recorded as served', 'The record now says it was carried out.'],
    failed: 'That did not work',
    waits: true,
  });
  // With three actions of which two are COMPLETED, the hint still shows and only the third row
  // gets an `onPress`. Once every action is served the hint goes and no row responds.
  return (
    <Section
      title="What was done"
      footer={mayComplete && !actions.every(isServed) ? 'Tap a sanction to mark it served.' : undefined}
    >
      {actions.map(action => (
        <Row
          key={action.id}
          sentences
          icon="flag"
          hue={isServed(action) ? 'green' : 'amber'}
          title={humanise(action.kind)}
          detail={describe(action)}
          note={<Pill tone={isServed(action) ? 'positive' : 'caution'} label={humanise(action.status)} />}
          onPress={mayComplete && !isServed(action) ? () => complete.run(action.id) : undefined}
        />
      ))}
    </Section>
  );
}

/**
 * Without a start date the whole date part is falsy, even if an end is set. With a start alone
 * `flatMap` drops the missing end, so one day is shown with no arrow; with both they read "start →
 * end".
 */
const describe = ({ details, startsOn, endsOn, guardianAcknowledgedAt }: DisciplineAction) =>
  dotted(
    details,
    startsOn && [startsOn, endsOn].flatMap(day => (day ? inOnePiece(formatDate(day)) : [])).join(' → '),
    guardianAcknowledgedAt
      ? `family confirmed ${formatDate(guardianAcknowledgedAt)}`
      : 'family has not confirmed',
  );
