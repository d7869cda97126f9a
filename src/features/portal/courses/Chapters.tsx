/*
 * Shows one chapter of a subject at a time, with chips to jump to any of them and buttons to step
 * to its neighbours. The only state that steers this is the picked id in Chapters: chips and
 * buttons set it, and the chapter on screen is looked up from it at each render. Until something
 * is picked, the chapter that upNext names is shown. ChapterView draws the chosen one and holds
 * nothing but its open note.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { MaterialRow, NoteSheet, type ShownMaterial } from '@/features/learning/MaterialRow';
import { useI18n } from '@/i18n/app';
import { useWebT } from '@/i18n/web';
import { Button } from '@/ui/Button';
import { ChipRow, InChipRow } from '@/ui/Chip';
import { shortDate } from '@/ui/dates';
import { Icon } from '@/ui/Icon';
import { InSight } from '@/ui/InSight';
import { Pill } from '@/ui/Pill';
import { Press } from '@/ui/Press';
import { FadeIn } from '@/ui/Rise';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { radius, space, usePalette } from '@/ui/tokens';
import { useSheet } from '@/ui/useSheet';
import { upNext, type Chapter } from './course';

/** The chapters of a subject, one at a time. It opens where the class is. */
export function Chapters({ chapters }: { chapters: readonly Chapter[] }) {
  const w = useWebT('portal.course');
  // Holds the id and not the chapter, so a list that is read again brings its new contents to the
  // screen. Undefined means that the page still follows upNext.
  const [picked, setPicked] = useState<string>();
  const next = upNext(chapters);
  // A picked chapter that has gone from the list gives way to the first one, not to the next one
  // due. With an empty list that is undefined too, and the empty state below takes over.
  const shown = picked ? (chapters.find(({ id }) => id === picked) ?? chapters[0]) : next;
  if (!shown) return <StateView icon="books" title={w('nothingHere')} detail={w('nothingHereBody')} />;

  // indexOf compares by identity, so shown has to be an element of this very array. A copy would
  // give -1, and then the step forward would lead to the first chapter.
  const place = chapters.indexOf(shown);
  // Reading past either end gives undefined, which leaves out that button. Its empty half stays,
  // so the other button keeps its side and width.
  const [before, after] = [chapters[place - 1], chapters[place + 1]];
  return (
    <>
      {/* Who goes on at the foot of a long chapter begins the next one at its head. */}
      <InSight when={picked}>
        <ChipRow>
          {chapters.map(chapter => (
            <ChapterChip
              key={chapter.id}
              chapter={chapter}
              shown={chapter === shown}
              onPress={() => setPicked(chapter.id)}
            />
          ))}
        </ChipRow>
      </InSight>
      <ChapterView key={shown.id} chapter={shown} isNext={shown === next && shown.number !== null} />
      <View style={styles.steps}>
        <View style={styles.step}>
          {before && (
            <Button
              variant="tinted"
              icon="chevronLeft"
              label={w('previous')}
              onPress={() => setPicked(before.id)}
            />
          )}
        </View>
        <View style={styles.step}>
          {after && (
            <Button variant="tinted" icon="chevron" label={w('next')} onPress={() => setPicked(after.id)} />
          )}
        </View>
      </View>
    </>
  );
}

interface ChapterChipProps {
  chapter: Chapter;
  shown: boolean;
  onPress: () => void;
}

function ChapterChip({ chapter: { number, title, coveredOn }, shown, onPress }: ChapterChipProps) {
  const w = useWebT('portal.course');
  const palette = usePalette();
  // A covered chapter keeps its tick while it is on screen; the chip's soft ground and bold title
  // then show that it is selected.
  const isMarked = shown && !coveredOn;
  // Chapter 3, shown and not yet covered, has its number on the accent colour. Once covered it has
  // a tick in the positive colour on the muted ground, shown or not. An uncovered chapter without
  // a number gets the books icon in place of a figure.
  const [ground, content] = isMarked
    ? [palette.accent, palette.onAccent]
    : [palette.surfaceMuted, coveredOn ? palette.positive : palette.secondaryLabel];
  return (
    <InChipRow chosen={shown}>
      <Press
        onPress={onPress}
        scaleTo={0.94}
        accessibilityLabel={number === null ? title : `${w('chapterN', { n: number })}: ${title}`}
        accessibilityState={{ selected: shown }}
        style={[styles.chip, { backgroundColor: shown ? palette.accentSoft : palette.surface }]}
      >
        <View style={[styles.badge, { backgroundColor: ground }]}>
          {coveredOn || number === null ? (
            <Icon name={coveredOn ? 'tick' : 'books'} size={14} color={content} strokeWidth={2.4} />
          ) : (
            <Text variant="footnote" style={{ color: content, fontWeight: '600' }}>
              {number}
            </Text>
          )}
        </View>
        <Text variant="subhead" numberOfLines={1} style={{ fontWeight: shown ? '700' : '400' }}>
          {title}
        </Text>
      </Press>
    </InChipRow>
  );
}

/** One chapter with what there is to read. */
function ChapterView({ chapter, isNext }: { chapter: Chapter; isNext: boolean }) {
  const { locale } = useI18n();
  const w = useWebT('portal.course');
  // The parent keys this view by chapter id, so a step to another chapter remounts it and drops a
  // note that was open.
  const note = useSheet<ShownMaterial>();
  // A coveredOn date wins over isNext for the pill. The parent does not set isNext for a chapter
  // without a number, so that one is not announced as up next.
  const { number, title, description, coveredOn, materials } = chapter;
  return (
    <FadeIn style={{ gap: space.lg }}>
      <View style={{ gap: space.xs, paddingHorizontal: space.xs }}>
        <View style={styles.head}>
          <Text variant="footnote" tone="accent" style={{ fontWeight: '600' }}>
            {number === null ? w('forTheSubject') : w('chapterN', { n: number })}
          </Text>
          {coveredOn ? (
            <Pill tone="positive" label={w('coveredOn', { date: shortDate(coveredOn, locale) })} />
          ) : (
            isNext && <Pill tone="accent" label={w('upNext')} />
          )}
        </View>
        <Text variant="title2" accessibilityRole="header">
          {title}
        </Text>
        {description && <Text tone="secondary">{description}</Text>}
      </View>
      <Section>
        {materials.length === 0 && <Row sentences title={w('emptyChapter')} />}
        {materials.map(material => (
          <MaterialRow key={material.id} material={material} onNote={note.open} />
        ))}
      </Section>
      {note.show((material, close) => (
        <NoteSheet material={material} onClose={close} />
      ))}
    </FadeIn>
  );
}

/**
 * The width limit on the chip is what makes a long title cut off on its single line, and the
 * badge's radius is half its side, which makes it a circle.
 */
const styles = StyleSheet.create({
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    minHeight: 44,
    maxWidth: 260,
    paddingLeft: space.sm,
    paddingRight: 14,
    borderRadius: radius.pill,
  },
  badge: { width: 28, height: 28, borderRadius: 14, alignItems: 'center', justifyContent: 'center' },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', minHeight: 26 },
  steps: { flexDirection: 'row', gap: space.md },
  step: { flex: 1 },
});
