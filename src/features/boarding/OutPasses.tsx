/*
 * Lists the out passes it is handed, offers a button for a new one and, to those who may write,
 * another that flags late ones. Passes and houses arrive as props; the only read made here is the
 * flag action's own look-up. Two sheets hang off the screen: asking carries no value and shows the
 * form for a new pass, while looking carries the tapped pass to its detail sheet. The items go to
 * the list in the order they arrived, without any sorting in this component.
 */
import type { UseQueryResult } from '@tanstack/react-query';
import { wellbeing, type Hostel, type HostelLeave } from '@/client/endpoints/wellbeing';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { formatDateShort } from '@/ui/dates';
import { LongList } from '@/ui/LongList';
import { nameOf } from '@/ui/names';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { oneOf } from '@/ui/schoolLists';
import { Section } from '@/ui/Section';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { dotted, humanise, inOnePiece } from '@/ui/words';
import { isOut, isOverdue, passesQuery, passStatus } from './boarding';
import { OutPassSheet } from './OutPassSheet';
import { PassSheet } from './PassSheet';

type OutPassesProps = {
  passes: UseQueryResult<{ items: HostelLeave[] }>;
  houses: readonly Hostel[];
  mayWrite: boolean;
};

/** Who may leave, who has left, and who should be back. */
export function OutPasses({ passes, houses, mayWrite }: OutPassesProps) {
  const asking = useSheet();
  const looking = useSheet<HostelLeave>(oneOf(passes));
  const flag = useChange<void, { marked: number }>(() => wellbeing.markLeaveOverdue(), {
    touches: [['wellbeing']],
    // Asked again, the school would say that nobody else is late.
    lookUp: async () => {
      // Overdue passes are counted from a fresh read and compared with the list this component
      // already holds. With 5 overdue now and 3 in the held list, marked is 2. If no list has
      // loaded, the earlier count is taken as 0.
      const late = (await passesQuery.queryFn()).items.filter(isOverdue).length;
      const marked = late - (passes.data?.items.filter(isOverdue).length ?? 0);
      // A difference of zero or less gives false instead of an object, so this look-up reports a
      // result only when the overdue count has grown.
      return marked > 0 && { marked };
    },
    // With nothing newly marked, the held list decides the wording. isOut covers overdue passes
    // too, so a child flagged earlier leads to "Nobody new is late", and "Everybody is back" needs
    // a list with nobody departed or overdue.
    done: ({ marked }) =>
      marked
        ? `${marked} flagged as overdue`
        : passes.data?.items.some(isOut)
          ? 'Nobody new is late'
          : 'Everybody is back',
    failed: 'Could not check',
  });
  return (
    <>
      <ButtonPair>
        <Button
          compact
          variant="tinted"
          icon="plus"
          label="New out pass"
          disabled={!houses.length}
          onPress={asking.open}
        />
        {mayWrite && (
          <Button
            compact
            variant="outline"
            icon="clock"
            label="Flag who is late"
            busy={flag.busy}
            onPress={flag.run}
          />
        )}
      </ButtonPair>
      <Reading
        of={passes}
        tellsFailure
        empty={{
          icon: 'calendar',
          title: 'Nobody is going anywhere',
          detail:
            'An out pass records who approved it, when the child left and when they came back — three separate facts, each written as it happens.',
        }}
      >
        {({ items }) => (
          <Section footer="Overdue first, then whoever is off site now. Tap one to act on it.">
            <LongList items={items}>
              {pass => <PassRow pass={pass} onPress={() => looking.open(pass)} />}
            </LongList>
          </Section>
        )}
      </Reading>
      {asking.show((_, close) => (
        <OutPassSheet houses={houses} onClose={close} />
      ))}
      {looking.show((pass, close) => (
        <PassSheet pass={pass} onClose={close} />
      ))}
    </>
  );
}

/**
 * Status shows twice in a row: only OVERDUE turns the icon's hue rose, while the pill takes a
 * finer tone for each status from passStatus.
 */
function PassRow({ pass, onPress }: { pass: HostelLeave; onPress: () => void }) {
  const { student, hostel, kind, leavesOn, returnsOn, collectedBy, status } = pass;
  return (
    <Row
      sentences
      icon="exit"
      hue={status === 'OVERDUE' ? 'rose' : 'violet'}
      title={nameOf(student)}
      detail={dotted(
        hostel.name,
        humanise(kind),
        `${inOnePiece(formatDateShort(leavesOn))} to ${inOnePiece(formatDateShort(returnsOn))}`,
        collectedBy,
      )}
      note={<Pill {...passStatus(status)} />}
      onPress={onPress}
    />
  );
}
