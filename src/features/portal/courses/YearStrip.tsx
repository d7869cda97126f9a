/*
 * Lets one school year be chosen from a row of them, as a radio group. The component keeps no
 * choice of its own: the parent passes the chosen id in, a press reports an id back, and the
 * marking moves only once the parent passes the new id.
 */
import { StyleSheet, View } from 'react-native';
import { useWebT } from '@/i18n/web';
import { ChipRow, InChipRow } from '@/ui/Chip';
import { Press } from '@/ui/Press';
import { Text } from '@/ui/Text';
import { radius, space, useIsDark, usePalette } from '@/ui/tokens';
import type { CourseYear } from './course';

interface YearStripProps {
  /**
   * Drawn in the order given; yearsOf gives the latest first.
   */
  years: readonly CourseYear[];
  /**
   * The id of the chosen year. Where it matches none of the years, nothing is checked.
   */
  shown: string;
  /**
   * Also called when the year already shown is pressed, so it must bear the same id twice.
   */
  onShow: (yearId: string) => void;
}

/** The years of a child at the school, by the grade it was in. */
export function YearStrip({ years, shown, onShow }: YearStripProps) {
  const t = useWebT('portal.courses');
  const palette = usePalette();
  const isDark = useIsDark();
  return (
    <View style={{ gap: space.sm }}>
      <Text variant="footnote" tone="secondary" style={{ paddingHorizontal: space.xs }}>
        {t('schoolYears')}
      </Text>
      <View accessibilityRole="radiogroup" aria-label={t('whichYear')}>
        <ChipRow>
          {years.map(({ id, label, grade, isCurrent }) => {
            const isShown = id === shown;
            // yearsOf leaves grade null for a year known only from its subjects. Such a year goes
            // by its label, say "2019 E.C.", which then stands in both lines unless the year is
            // current.
            const name = grade?.name ?? label;
            return (
              <InChipRow key={id} chosen={isShown}>
                <Press
                  accessibilityRole="radio"
                  accessibilityState={{ checked: isShown }}
                  accessibilityLabel={`${name}, ${label}`}
                  onPress={() => onShow(id)}
                  style={[
                    styles.year,
                    isShown
                      ? {
                          backgroundColor: isDark ? palette.surfaceRaised : palette.canvas,
                          borderColor: palette.accent,
                        }
                      : { backgroundColor: palette.surface, borderColor: palette.surface },
                  ]}
                >
                  <Text variant="headline" tone={isShown ? 'label' : 'secondary'}>
                    {name}
                  </Text>
                  <View style={styles.when}>
                    {isCurrent && <View style={[styles.dot, { backgroundColor: palette.accent }]} />}
                    <Text variant="footnote" tone="secondary" style={styles.figures}>
                      {isCurrent ? t('now') : label}
                    </Text>
                  </View>
                </Press>
              </InChipRow>
            );
          })}
        </ChipRow>
      </View>
    </View>
  );
}

/**
 * The border keeps its width whether or not a year is chosen and takes the surface colour when it
 * is not, so that the border does not change the size of a year.
 */
const styles = StyleSheet.create({
  year: {
    minWidth: 96,
    paddingHorizontal: space.lg,
    paddingVertical: 10,
    borderWidth: 1.5,
    borderRadius: radius.md,
    borderCurve: 'continuous',
  },
  when: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  dot: { width: 6, height: 6, borderRadius: 3 },
  figures: { fontVariant: ['tabular-nums'] },
});
