/*
 * Draws the two cards for a stream preference that cannot be edited: one for a decision made, one
 * for a closed choice. Both work from the item alone and keep no state.
 */
import type { FamilyStreamPreference } from '@/client/endpoints/streams';
import { useWebT } from '@/i18n/web';
import { Banner } from '@/ui/Banner';
import { Card } from '@/ui/Card';
import { Pill } from '@/ui/Pill';
import { Text } from '@/ui/Text';

/** The stream that the school has given a pupil. */
export function DecidedChoice({ item }: { item: FamilyStreamPreference }) {
  const t = useWebT('portal.stream');
  const { studentName, firstChoice, assignedStream, assignedStreamLabel, decisionNote } = item;
  // Codes are compared, not labels. The note appears only if a first choice was made and another
  // stream was given, so being given the second choice shows it too.
  return (
    <Card>
      <Text variant="headline">{studentName}</Text>
      <Text tone="secondary">{t('decided')}</Text>
      <Pill tone="positive" icon="check" label={assignedStreamLabel ?? ''} />
      {firstChoice && firstChoice !== assignedStream && (
        <Text variant="footnote" tone="secondary">
          {t('notWhatYouAsked')}
        </Text>
      )}
      {decisionNote && <Banner title={t('whatSchoolSaid')} detail={decisionNote} />}
    </Card>
  );
}

/** Nothing can be chosen now, and the school has not decided. */
export function ClosedChoice({ item }: { item: FamilyStreamPreference }) {
  const t = useWebT('portal.stream');
  const { studentName, why, firstChoice, streams } = item;
  // A reason in the item takes the place of the general text. If the chosen code is not among the
  // listed streams, the code itself is shown.
  return (
    <Card>
      <Text variant="headline">{studentName}</Text>
      <Banner tone="caution" title={why ?? t('nothingToChooseNow')} />
      {firstChoice && (
        <Text variant="footnote" tone="secondary">
          {t('youChose', { stream: streams.find(({ code }) => code === firstChoice)?.label ?? firstChoice })}
        </Text>
      )}
    </Card>
  );
}
