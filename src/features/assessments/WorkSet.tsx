/*
 * Lists the pieces of work set for one class, each with a status pill and a few lines of detail,
 * and lets somebody with full gradebook approval lock a piece. The rows are drawn from `work`,
 * while `list` is the query in which the lock looks for its result. Pressing Lock on a piece that
 * has marks locks it directly; without marks, a confirmation has to be accepted first. The
 * weighting changes only the wording of a row, never what can be done with it.
 */
import { router } from 'expo-router';
import { View } from 'react-native';
import { assessment } from '@/client/endpoints/assessment';
import { useCan } from '@/shell/access';
import { Button } from '@/ui/Button';
import { confirm } from '@/ui/confirm';
import { formatDate } from '@/ui/dates';
import { LongList } from '@/ui/LongList';
import { asNumber } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { standsIn, type ListQuery } from '@/ui/schoolLists';
import { Section } from '@/ui/Section';
import type { HueName } from '@/ui/tokens';
import type { Tone } from '@/ui/tone';
import { useChange } from '@/ui/useChange';
import { dotted, humanise } from '@/ui/words';
import type { SetWork } from './work';

/**
 * Partial because `status` arrives as a plain string: a value without an entry here is shown in a
 * neutral tone with an orange icon.
 */
const STATUSES: Partial<Record<string, { tone: Tone; hue: HueName }>> = {
  DRAFT: { tone: 'caution', hue: 'orange' },
  GRADED: { tone: 'positive', hue: 'green' },
  LOCKED: { tone: 'neutral', hue: 'slate' },
};

type WorkSetProps = {
  list: ListQuery<SetWork>;
  work: SetWork[];
  className: string;
  /** What each kind of work counts for; none for somebody who sets no work, and until it is known. */
  weighting?: readonly { type: string; weight: number | string }[];
};

export function WorkSet({ list, work, className, weighting }: WorkSetProps) {
  const mayLock = useCan()('gradebook:approve', 'FULL');
  // The look-up asks for the id together with LOCKED, because the piece is in the list before the
  // lock as well and its id alone would prove nothing.
  const lock = useChange((id: string) => assessment.lock(id), {
    touches: [['assessment'], ['gradebook']],
    done: ['Locked', 'Its marks are now fixed. They change only if a pupil or family queries one.'],
    failed: 'It stayed unlocked',
    lookUp: standsIn(list, (piece, id) => piece.id === id && piece.status === 'LOCKED'),
    waits: true,
  });
  return (
    <Section
      title={`${className} · ${work.length} pieces of work`}
      action={{ label: 'Mark book', onPress: () => router.push('/gradebook') }}
    >
      <LongList items={work}>
        {piece => {
          const { tone, hue } = STATUSES[piece.status] ?? { tone: 'neutral', hue: 'orange' };
          return (
            <Row
              icon="pencil"
              hue={hue}
              sentences
              title={piece.title}
              detail={describe(piece, weighting)}
              accessory={
                <View style={{ alignItems: 'flex-end' }}>
                  <Pill label={piece.status.toLowerCase()} tone={tone} />
                  {mayLock && piece.status !== 'LOCKED' && (
                    <Button
                      compact
                      variant="plain"
                      label="Lock"
                      busy={lock.isBusyWith(piece.id)}
                      onPress={async () => {
                        // A count of 0 and a missing `_count` are both falsy, so either one brings
                        // up the question. With 3 scores the right-hand side is never evaluated
                        // and the lock runs at once.
                        if (piece._count?.scores || (await mayLockUnmarked(piece))) lock.run(piece.id);
                      }}
                    />
                  )}
                </View>
              }
            />
          );
        }}
      </LongList>
    </Section>
  );
}

const mayLockUnmarked = ({ title, subject }: SetWork) =>
  confirm(
    'Lock it without marks?',
    'Lock it',
    'Keep it open',
    `${dotted(title, subject?.name)}: nobody has a mark for it yet. Once it is locked, none can be entered, and it cannot be opened again.`,
  );

function describe(
  { type, subject, maxScore, weight, _count, dueOn }: SetWork,
  weighting: WorkSetProps['weighting'],
) {
  // Three cases follow from this. Without a `weighting` the line is dropped by the filter below;
  // with a list that lacks this type it reads "Not in your weighting"; otherwise the share is
  // shown. The test against undefined matters for a weight of 0, which still reads "0% of the
  // result".
  const share = weighting?.find(part => part.type === type)?.weight;
  return [
    `${subject?.name ?? ''} · ${humanise(type)}`,
    share !== undefined ? `${share}% of the result` : weighting && 'Not in your weighting',
    `Out of ${asNumber(maxScore)} · weight ${asNumber(weight)} · ${_count?.scores ?? 0} marked`,
    dueOn && `Due ${formatDate(dueOn)}`,
  ]
    .filter(Boolean)
    .join('\n');
}
