/*
 * Shows incidents and notes about behaviour under two tabs, and opens sheets to write a note,
 * report an incident or look at one. Each tab has its own query, which is enabled only while that
 * tab is chosen. An incident is opened by its id and taken from the loaded list, so its sheet
 * shows what the list holds now. Whether the viewer may decide is worked out here and passed on to
 * that sheet.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import type { BehaviourNote, DisciplineIncident } from '@/client/endpoints/wellbeing';
import { useCan } from '@/shell/access';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { formatDate, formatDateTime } from '@/ui/dates';
import type { IconName } from '@/ui/Icon';
import { LongList } from '@/ui/LongList';
import { Pill, type PillProps } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Segmented } from '@/ui/Segmented';
import { Text } from '@/ui/Text';
import type { HueName } from '@/ui/tokens';
import { useSheet } from '@/ui/useSheet';
import { humanise, inOnePiece } from '@/ui/words';
import { incidentsQuery, incidentStatus, isGrave, notesQuery, pupilOf } from './behaviour';
import { IncidentSheet } from './IncidentSheet';
import { NoteSheet } from './NoteSheet';
import { ReportSheet } from './ReportSheet';

/**
 * Without as const the values would widen to string, and the tab state below could no longer be
 * typed from them.
 */
const TABS = [
  { value: 'incidents', label: 'Incidents' },
  { value: 'notes', label: 'Notes' },
] as const;

/** What has gone wrong with pupils and what has gone right, as staff write it down. */
export function BehaviourScreen() {
  // Needs the FULL level of the permission. It is only handed to the incident sheet: the lists and
  // the two buttons on this screen do not depend on it.
  const mayDecide = useCan()('discipline:approve', 'FULL');
  const [tab, setTab] = useState<(typeof TABS)[number]['value']>('incidents');
  // The flag comes after the spread, so it wins over one in the shared query. A disabled query
  // fetches nothing by itself but keeps what it has loaded, so coming back to a tab shows the
  // earlier list at once.
  const incidents = useQuery({ ...incidentsQuery, enabled: tab === 'incidents' });
  const notes = useQuery({ ...notesQuery, enabled: tab === 'notes' });
  const writing = useSheet();
  const reporting = useSheet();
  // Holds an id and not the incident. A copy taken when the row was pressed would go on showing
  // the old status after a decision had been recorded and the list fetched again.
  const looking = useSheet<string>();

  return (
    <>
      <Screen title="Behaviour" shows={[incidents, notes]} gap="lg">
        <Text variant="footnote" tone="secondary">
          What has gone wrong, what the school did about it — and what has gone right.
        </Text>
        <ButtonPair>
          <Button compact variant="tinted" icon="pencil" label="Write a note" onPress={writing.open} />
          <Button
            compact
            variant="tinted"
            icon="warning"
            label="Report an incident"
            onPress={reporting.open}
          />
        </ButtonPair>
        <Segmented options={TABS} value={tab} onChange={setTab} />
        {tab === 'incidents' ? (
          <Reading
            of={incidents}
            tellsFailure
            empty={{
              icon: 'shield',
              title: 'Nothing reported',
              detail:
                'An incident filed here is reviewed by somebody senior, who records what the school concluded and what it did.',
            }}
          >
            {({ items }) => (
              <Section>
                <LongList items={items}>
                  {incident => <IncidentRow incident={incident} onPress={() => looking.open(incident.id)} />}
                </LongList>
              </Section>
            )}
          </Reading>
        ) : (
          <Reading
            of={notes}
            tellsFailure
            empty={{
              icon: 'pencil',
              title: 'Nothing written yet',
              detail:
                'A note is a sentence about how a child is getting on — good, worrying, or neither. You can write about pupils you teach, and members of a club you run.',
            }}
          >
            {({ items }) => (
              <Section footer="Every note is emailed to the child and to their parents when it is written.">
                <LongList items={items}>{note => <NoteRow note={note} />}</LongList>
              </Section>
            )}
          </Reading>
        )}
      </Screen>
      {writing.show((_, close) => (
        <NoteSheet onClose={close} />
      ))}
      {reporting.show((_, close) => (
        <ReportSheet onClose={close} />
      ))}
      {looking.show((id, close) => {
        // Looked up afresh on each render. If the list has not loaded, or no longer holds the id,
        // this is undefined and no sheet is drawn.
        const incident = incidents.data?.items.find(item => item.id === id);
        return incident && <IncidentSheet incident={incident} mayDecide={mayDecide} onClose={close} />;
      })}
    </>
  );
}

/**
 * The hue tells how grave the incident is, and the pill where it stands. isGrave is shared with
 * the child's own screen, so a change to it shows in both places.
 */
const IncidentRow = ({ incident, onPress }: { incident: DisciplineIncident; onPress: () => void }) => (
  <Row
    icon="shield"
    hue={isGrave(incident) ? 'rose' : 'orange'}
    title={pupilOf(incident)}
    detail={[
      incident.reference,
      humanise(incident.category),
      humanise(incident.severity).toLowerCase(),
      inOnePiece(formatDateTime(incident.occurredAt)),
    ].join(' · ')}
    note={<Pill {...incidentStatus(incident.status)} />}
    onPress={onPress}
  />
);

/**
 * How a note looks when its tone is not among those listed below. NEUTRAL borrows the icon and hue
 * from here and changes only the label, so it has to be declared first.
 */
const OTHER_NOTE = { icon: 'doc', hue: 'slate', pill: { label: 'Note' } } as const;
/**
 * Partial makes a lookup possibly undefined, so the compiler keeps asking for the fallback in
 * NoteRow.
 */
const NOTES: Partial<Record<string, { icon: IconName; hue: HueName; pill: PillProps }>> = {
  POSITIVE: { icon: 'star', hue: 'green', pill: { tone: 'positive', label: 'Good to hear' } },
  CONCERN: { icon: 'warning', hue: 'amber', pill: { tone: 'caution', label: 'A concern' } },
  NEUTRAL: { ...OTHER_NOTE, pill: { label: 'For the record' } },
};

/**
 * The title falls back from the name to the pupil's number and then to a dash. With || an empty
 * name falls through as well, which ?? would let stand. A withdrawn note stays in the list and is
 * marked behind the name.
 */
function NoteRow({ note }: { note: BehaviourNote }) {
  const { icon, hue, pill } = NOTES[note.tone] ?? OTHER_NOTE;
  // A club note by Ann in Chess gives "Ann · Chess", and with both names missing "Staff · a club".
  // The first brackets are needed because + binds tighter than ||: without them, a note with an
  // author would lose its club. Outside the CLUB context the club name is not shown.
  const author =
    (note.authorName || 'Staff') + (note.context === 'CLUB' ? ` · ${note.clubName || 'a club'}` : '');
  return (
    <Row
      sentences
      icon={icon}
      hue={hue}
      title={(note.studentName || note.studentNumber || '—') + (note.isRetracted ? ' (withdrawn)' : '')}
      detail={`${note.body} — ${author}, ${inOnePiece(formatDate(note.occurredOn))}`}
      note={<Pill {...pill} />}
    />
  );
}
