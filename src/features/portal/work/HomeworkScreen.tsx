/*
 * Fetches a child's work and lays it out as state tiles, subject chips and dated buckets, with a
 * sheet for the piece that is tapped. The query's items go down to Board, which holds the state
 * and subject filters and derives counts, subjects and buckets again on each render. A tapped item
 * goes back up through onOpen to the sheet, which the screen owns. State is judged by the shared
 * helpers in homework, so the tiles and the list below them follow the same rules.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import type { ChildWork } from '@/client/endpoints/portal';
import { Siblings } from '@/features/portal/Siblings';
import { useI18n } from '@/i18n/app';
import { Chip, ChipRow } from '@/ui/Chip';
import { compareNames } from '@/ui/names';
import { FadeIn } from '@/ui/Rise';
import { onceEach } from '@/ui/lists';
import { LongList } from '@/ui/LongList';
import { useNow } from '@/ui/now';
import { Screen } from '@/ui/Screen';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useSheet } from '@/ui/useSheet';
import { hasLongWord } from '@/ui/words';
import { bucketed, fits, STATES, stateOf, type WorkFilter } from './homework';
import { Pending } from '../Pending';
import { StatusTile } from './StatusTile';
import { WorkCard } from './WorkCard';
import { workQuery } from './workQuery';
import { WorkSheet } from './WorkSheet';

/** Everything that is set for a child, by when it is due. */
export function HomeworkScreen({ studentId }: { studentId: string }) {
  const { t } = useI18n();
  const sheet = useSheet<ChildWork>();
  const work = useQuery(workQuery(studentId));
  return (
    <Screen title={t('family.workTitle')} shows={[work]} gap="lg">
      <Siblings studentId={studentId} />
      <Pending query={work}>{({ items }) => <Board work={items} onOpen={sheet.open} />}</Pending>
      {sheet.show((item, close) => (
        <WorkSheet work={item} studentId={studentId} onClose={close} />
      ))}
    </Screen>
  );
}

/**
 * Tiles stand on the page in this order. Each filter is also a key of STATES, where the label
 * comes from, so a new entry needs a state of the same name; "as const" keeps the literal types
 * that this lookup relies on.
 */
const TILES = [
  { filter: 'todo', hue: 'blue', icon: 'pencil' },
  { filter: 'overdue', hue: 'rose', icon: 'warning' },
  { filter: 'handedIn', hue: 'green', icon: 'check' },
  { filter: 'marked', hue: 'violet', icon: 'star' },
] as const;

/**
 * The two filters are joined: a piece must fit both to be listed. The tile counts leave the
 * subject out, so with 5 overdue pieces, 2 of them in Mathematics, choosing Mathematics still
 * shows 5 on the tile but lists 2.
 */
function Board({ work, onOpen }: { work: ChildWork[]; onOpen: (item: ChildWork) => void }) {
  const { t } = useI18n();
  // One moment serves the counts, the buckets and the cards, so a piece can't be overdue in one of
  // them and still to do in another.
  const now = useNow();
  const { width } = useWindowDimensions();
  // Both conditions must hold, and one long label changes all the tiles: at 390 wide they go two
  // to a line, at 400 they stay in a single row.
  const areHalves = width < 400 && TILES.some(tile => hasLongWord(t(STATES[tile.filter].label)));
  const [filter, setFilter] = useState<WorkFilter>('todo');
  // Null stands for all subjects; pressing the chosen subject's chip again returns to it.
  const [subjectId, setSubject] = useState<string | null>(null);
  // Built from all the work and not from what is shown, so a subject keeps its chip while the
  // state filter hides its pieces. The map comes first and makes a new array, which keeps the
  // in-place sort away from the query's cached items.
  const subjects = onceEach(work.map(({ subject }) => subject)).sort((a, b) => compareNames(a.name, b.name));
  const shown = work.filter(
    item => (!subjectId || item.subject.id === subjectId) && fits(stateOf(item, now), filter),
  );

  return (
    <>
      <View style={[styles.tiles, areHalves && { flexWrap: 'wrap' }]}>
        {TILES.map(tile => (
          <StatusTile
            key={tile.filter}
            hue={tile.hue}
            icon={tile.icon}
            label={t(STATES[tile.filter].label)}
            value={work.filter(item => fits(stateOf(item, now), tile.filter)).length}
            active={filter === tile.filter}
            isHalf={areHalves}
            onPress={() => setFilter(tile.filter)}
          />
        ))}
      </View>
      <ChipRow>
        <Chip
          icon="list"
          label={t('work.all', { count: work.length })}
          selected={filter === 'all'}
          onPress={() => setFilter('all')}
        />
        <Chip label={t('work.allSubjects')} selected={!subjectId} onPress={() => setSubject(null)} />
        {subjects.map(({ id, name }) => (
          <Chip
            key={id}
            label={name}
            selected={id === subjectId}
            onPress={() => setSubject(id === subjectId ? null : id)}
          />
        ))}
      </ChipRow>
      {shown.length === 0 &&
        (filter === 'todo' ? (
          <StateView icon="check" title={t('work.allDone')} detail={t('work.allDoneDetail')} />
        ) : (
          <StateView icon="pencil" title={t('work.nothingHere')} />
        ))}
      {bucketed(shown, now).map(({ bucket, items }) => (
        <View key={bucket} style={styles.bucket}>
          <View style={styles.head}>
            <Text
              variant="eyebrow"
              accessibilityRole="header"
              tone={bucket === 'overdue' ? 'critical' : 'secondary'}
            >
              {t(`work.${bucket}`)}
            </Text>
            <Text variant="eyebrow" tone="secondary">
              {items.length}
            </Text>
          </View>
          <LongList items={items}>
            {(item, index) => (
              <FadeIn index={index} style={styles.card}>
                <WorkCard work={item} now={now} onPress={() => onOpen(item)} />
              </FadeIn>
            )}
          </LongList>
        </View>
      ))}
    </>
  );
}

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', gap: space.sm },
  bucket: { gap: space.sm },
  card: { paddingBottom: space.sm },
  head: { flexDirection: 'row', justifyContent: 'space-between', paddingHorizontal: space.xs },
});
