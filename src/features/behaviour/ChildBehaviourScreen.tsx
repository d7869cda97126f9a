/*
 * Shows one child's behaviour record: two counts, the notes and the incidents, all from a single
 * request by the child's id. The title and the siblings do not wait for the answer, while Pending
 * hands the rest over to be drawn. The rows are simpler than those that staff see: they open
 * nothing, and their dates follow the reader's locale.
 */
import { useQuery } from '@tanstack/react-query';
import { portal } from '@/client/endpoints/app';
import type { BehaviourNote, DisciplineIncident } from '@/client/endpoints/wellbeing';
import { Siblings } from '@/features/portal/Siblings';
import { Pending } from '@/features/portal/Pending';
import { useI18n } from '@/i18n/app';
import { shortDate } from '@/ui/dates';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';
import { dotted, humanise } from '@/ui/words';
import { isGrave } from './behaviour';

/**
 * The shape the answer is read as. It is only a type argument to portal.behaviour, so a change in
 * what the server sends has to be followed here by hand.
 */
interface ChildBehaviour {
  /**
   * The counts arrive beside the lists and are not worked out from them here. Do not expect them
   * to equal the lengths below.
   */
  standing: { incidents: number; sanctionsInEffect: number };
  notes: BehaviourNote[];
  incidents: DisciplineIncident[];
}

/** What staff have written about a child, good and bad, and what the school did. */
export function ChildBehaviourScreen({ studentId }: { studentId: string }) {
  const { t } = useI18n();
  // With the child's id in the key each child has an entry of their own, so moving to a sibling
  // does not show the first child's record under the other name.
  const behaviour = useQuery({
    queryKey: ['portal', 'behaviour', studentId],
    queryFn: () => portal.behaviour<ChildBehaviour>(studentId),
  });
  return (
    <Screen title={t('behaviour.title')} shows={[behaviour]}>
      <Siblings studentId={studentId} />
      <Pending query={behaviour}>
        {({ standing, notes, incidents }) => (
          <>
            <StatRow>
              <Stat
                icon="warning"
                label={t('behaviour.incidents')}
                value={standing.incidents}
                tone={standing.incidents > 0 ? 'caution' : 'positive'}
              />
              <Stat
                icon="shield"
                label={t('behaviour.sanctions')}
                value={standing.sanctionsInEffect}
                tone={standing.sanctionsInEffect > 0 ? 'critical' : 'neutral'}
              />
            </StatRow>
            <Section title={t('behaviour.notes')}>
              {notes.length === 0 && <Row title={t('behaviour.noNotes')} />}
              {notes.map(note => (
                <NoteRow key={note.id} note={note} />
              ))}
            </Section>
            <Section title={t('behaviour.incidents')}>
              {incidents.length === 0 && <Row title={t('behaviour.noIncidents')} />}
              {incidents.map(incident => (
                <IncidentRow key={incident.id} incident={incident} />
              ))}
            </Section>
          </>
        )}
      </Pending>
    </Screen>
  );
}

/**
 * The order of the checks matters. Withdrawn comes first, so praise that was taken back is
 * labelled as withdrawn and no longer as praise. A tone that is neither POSITIVE nor CONCERN gets
 * the plain label for a note.
 */
function NoteRow({
  note: { tone, body, occurredOn, authorName, clubName, isRetracted },
}: {
  note: BehaviourNote;
}) {
  const { t, locale } = useI18n();
  return (
    <Row
      sentences
      title={body}
      detail={dotted(shortDate(occurredOn, locale), authorName, clubName)}
      note={
        isRetracted ? (
          <Pill label={t('behaviour.withdrawn')} />
        ) : tone === 'POSITIVE' ? (
          <Pill tone="positive" label={t('behaviour.praise')} />
        ) : tone === 'CONCERN' ? (
          <Pill tone="caution" label={t('behaviour.concern')} />
        ) : (
          <Pill label={t('behaviour.note')} />
        )
      }
    />
  );
}

/**
 * Puts the date, the findings, the details of each action and the word about the guardian into one
 * detail text. An incident with findings, two actions and a guardian who was told gives five
 * parts. When the guardian was not told, the last argument is a falsy value instead of a text, so
 * dotted must go on leaving such values out.
 */
function IncidentRow({ incident }: { incident: DisciplineIncident }) {
  const { t, locale } = useI18n();
  const { category, reference, occurredAt, findings, actions, guardianNotified, status } = incident;
  return (
    <Row
      sentences
      title={`${humanise(category)} · ${reference}`}
      detail={dotted(
        shortDate(occurredAt, locale),
        findings,
        ...actions.map(({ details }) => details),
        guardianNotified && t('behaviour.guardianTold'),
      )}
      note={<Pill tone={isGrave(incident) ? 'critical' : 'caution'} label={humanise(status)} />}
    />
  );
}
