/*
 * Holds a newcomer on a consent page until they agree, then leads them through the slides to a
 * start button. WelcomeScreen owns the page number: 0 is consent, 1 to 5 are the slides. It passes
 * the number down to Pages and Dots, and Pages reports a swipe back through onChange. So a change
 * of page has two sources, a button or a finger, and Pages keeps refs to tell them apart, or its
 * own glide would be read as a swipe. The flags and promises for consent and for the end of the
 * introduction come from useWelcome.
 */
import { useEffect, useRef, useState, type ReactNode } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Animated, useAnimatedStyle, useSharedValue, withSpring } from '@/device/motion';
import { useScrollRest } from '@/device/scrolling';
import { useI18n } from '@/i18n/app';
import { PolicySheet } from '@/shell/PolicySheet';
import { useWelcome } from '@/shell/welcome';
import { Button } from '@/ui/Button';
import { Icon, type IconName } from '@/ui/Icon';
import { Press } from '@/ui/Press';
import { Rise } from '@/ui/Rise';
import { Text } from '@/ui/Text';
import { HUES, radius, space, useIsDark, usePalette, type HueName } from '@/ui/tokens';
import { useSheet } from '@/ui/useSheet';

/**
 * The const assertion keeps each key and icon name a literal type, so that t and Icon can check
 * them when the code is compiled.
 */
const POINTS = [
  { text: 'welcome.privacyPoint1', icon: 'school' },
  { text: 'welcome.privacyPoint2', icon: 'lock' },
  { text: 'welcome.privacyPoint3', icon: 'camera' },
  { text: 'welcome.privacyPoint4', icon: 'eyeOff' },
] as const;

/**
 * The order here is the order of the pages. The title of a slide is also its React key and the
 * spoken label of the dots, so no two slides may share one.
 */
const SLIDES = [
  {
    title: 'welcome.slide1Title',
    body: 'welcome.slide1Body',
    icon: 'school',
    hue: 'indigo',
    chips: ['welcome.chipAttendance', 'welcome.chipMarks', 'welcome.chipTimetable', 'welcome.chipFees'],
  },
  {
    title: 'welcome.slide2Title',
    body: 'welcome.slide2Body',
    icon: 'people',
    hue: 'green',
    chips: ['welcome.chipResults', 'welcome.chipReportCards', 'welcome.chipHomework', 'welcome.chipMessages'],
  },
  {
    title: 'welcome.slide3Title',
    body: 'welcome.slide3Body',
    icon: 'teacher',
    hue: 'orange',
    chips: [
      'welcome.chipRegisters',
      'welcome.chipGradebook',
      'welcome.chipTimetables',
      'welcome.chipPrinting',
    ],
  },
  {
    title: 'welcome.slide4Title',
    body: 'welcome.slide4Body',
    icon: 'chart',
    hue: 'violet',
    chips: ['welcome.chipFinance', 'welcome.chipBankSms', 'welcome.chipPayroll', 'welcome.chipWebsite'],
  },
  {
    title: 'welcome.slide5Title',
    body: 'welcome.slide5Body',
    icon: 'sparkles',
    hue: 'blue',
    chips: ['welcome.chipLanguages', 'welcome.chipPhones', 'welcome.chipSupport'],
  },
] as const;

/**
 * Page 0 is the consent page, so slide n of the array is page n + 1 and the last page equals the
 * length: five slides give pages 0 to 5. Adding a slide moves this, the dots and the start button
 * along.
 */
const LAST_PAGE = SLIDES.length;

/** Asks for consent to the privacy policy, then introduces the app in five slides. */
export function WelcomeScreen() {
  const palette = usePalette();
  const insets = useSafeAreaInsets();
  const { t } = useI18n();
  const { consented, accept, finishIntro } = useWelcome();
  // Read once, at the first render. A later change of consent does not move the page by itself,
  // which is why agree sets it.
  const [page, setPage] = useState(consented ? 1 : 0);
  // Declining stores nothing and leaves the page where it is. It only brings up the notice above
  // the two buttons.
  const [declined, setDeclined] = useState(false);

  // Moves on only once accept has resolved. Should it fail while consented turns true all the
  // same, the page stays at 0, but the slides join the list, swiping opens and the bottom offers
  // Next instead of the two consent buttons.
  const agree = () => {
    setDeclined(false);
    accept().then(
      () => setPage(1),
      () => {}, // It holds for now, and the next start asks again.
    );
  };
  // Skip and Start both end here. A failure is swallowed, so the press shows nothing and can be
  // repeated.
  const finish = () => void finishIntro().catch(() => {});

  // The bar keeps its height of 44 without Skip, so the pages do not jump. Someone who has
  // consented can swipe back to page 0, and the second half of the test at the buttons then gives
  // them Next rather than the question again.
  return (
    <View
      style={{
        flex: 1,
        backgroundColor: palette.canvas,
        paddingTop: insets.top,
        paddingBottom: insets.bottom,
      }}
    >
      <View style={styles.bar}>
        {page > 0 && page < LAST_PAGE && (
          <Press onPress={finish} hitSlop={12}>
            <Text variant="callout" tone="secondary">
              {t('welcome.skip')}
            </Text>
          </Press>
        )}
      </View>
      <Pages
        current={page}
        onChange={setPage}
        swipes={consented}
        pages={[
          <ConsentPage key="consent" />,
          // Nobody gets past the first page without consent, so the slides can wait until there is one.
          ...(consented ? SLIDES.map(slide => <Slide key={slide.title} {...slide} />) : []),
        ]}
      />
      <View style={styles.bottom}>
        <Dots page={page} />
        {page === 0 && !consented ? (
          <Rise fade style={styles.buttons}>
            {declined && (
              <Text variant="footnote" tone="caution" role="alert" style={styles.centred}>
                {t('welcome.privacyDeclined')}
              </Text>
            )}
            <Button label={t('welcome.privacyAgree')} onPress={agree} />
            <Button label={t('welcome.privacyDecline')} variant="plain" onPress={() => setDeclined(true)} />
          </Rise>
        ) : (
          <View style={styles.buttons}>
            {page === LAST_PAGE ? (
              <Button label={t('welcome.start')} onPress={finish} />
            ) : (
              <Button label={t('welcome.next')} icon="arrowRight" onPress={() => setPage(page + 1)} />
            )}
          </View>
        )}
      </View>
    </View>
  );
}

/** No finger brings another page to rest sooner after a press. */
const QUICKEST_SWIPE_MS = 300;

/** Pages side by side, each as wide as the window. */
function Pages({
  pages,
  current,
  onChange,
  swipes,
}: {
  pages: ReactNode[];
  current: number;
  onChange: (page: number) => void;
  /**
   * False until there is consent. It stops fingers only: scrollTo still moves the pages.
   */
  swipes: boolean;
}) {
  const { width } = useWindowDimensions();
  const scroll = useRef<ScrollView>(null);
  // The width at the last run of the effect, 0 before the first. It tells a change of page from a
  // change of width.
  const shownWidth = useRef(0);
  // The page where scrolling last came to rest. A swipe sets it before it calls onChange, so a
  // current that differs from it must have come from a button.
  const rested = useRef(current);
  const pressedAt = useRef(0);
  // Turns the resting offset into a page. At a width of 390, an offset of 781 gives 2.003, which
  // rounds to page 2, so an offset that is slightly off does no harm.
  const resting = useScrollRest(scroll, x => {
    // What comes to rest just after a press is the slide before.
    if (performance.now() - pressedAt.current < QUICKEST_SWIPE_MS) return;
    rested.current = Math.round(x / width);
    onChange(rested.current);
  });

  // On mount at page 0 both values are 0 and nothing scrolls, as the view already starts there. On
  // mount at page 1 the stored width is still 0, so it jumps. Going from page 1 to 2 at the same
  // width glides, and turning the phone jumps, since the old offset would fall between two pages.
  useEffect(() => {
    // In place at once when the pages appear or change their width, gliding when the page changes.
    if (current || shownWidth.current)
      scroll.current?.scrollTo({ x: current * width, animated: width === shownWidth.current });
    // Must follow the scrolling above, which compares the new width with the old one.
    shownWidth.current = width;
    // After a swipe the two are equal and no time is noted, so the next swipe counts at once.
    // After a button they differ, and the rest handler ignores what arrives within the next 300
    // ms.
    if (current !== rested.current) pressedAt.current = performance.now();
  }, [current, width]);

  // The outer view pages sideways, while each inner one scrolls down where large text or a small
  // window makes a page too tall. All pages stay mounted, so those out of sight are hidden from
  // screen readers by aria-hidden.
  return (
    <ScrollView
      ref={scroll}
      horizontal
      pagingEnabled
      scrollEnabled={swipes}
      showsHorizontalScrollIndicator={false}
      {...resting}
    >
      {pages.map((page, index) => (
        <ScrollView
          key={index}
          aria-hidden={index !== current}
          style={{ width }}
          contentContainerStyle={styles.page}
        >
          {page}
        </ScrollView>
      ))}
    </ScrollView>
  );
}

/**
 * The policy opens in a sheet rendered from here, so the reader returns to the same page and the
 * same buttons after closing it.
 */
function ConsentPage() {
  const palette = usePalette();
  const { t } = useI18n();
  const policy = useSheet();
  return (
    <>
      <Art icon="shield" hue="blue" />
      <Text variant="title1" accessibilityRole="header" style={styles.centred}>
        {t('welcome.privacyTitle')}
      </Text>
      <Text tone="secondary" style={styles.centred}>
        {t('welcome.privacyLead')}
      </Text>
      <View style={[styles.points, { backgroundColor: palette.surface }]}>
        {POINTS.map(({ text, icon }) => (
          <View key={text} style={styles.point}>
            <Icon name={icon} size={20} color={palette.accent} />
            <Text variant="subhead" style={{ flex: 1 }}>
              {t(text)}
            </Text>
          </View>
        ))}
      </View>
      <Press onPress={policy.open} hitSlop={12}>
        <Text variant="subhead" tone="accent" style={styles.centred}>
          {t('welcome.privacyRead')}
        </Text>
      </Press>
      {policy.show((_, close) => (
        <PolicySheet onClose={close} />
      ))}
    </>
  );
}

function Slide({ title, body, icon, hue, chips }: (typeof SLIDES)[number]) {
  const { t } = useI18n();
  const palette = usePalette();
  // The hex digits 1A are appended to this colour for the chips, 26 of 255 or about 10% opacity.
  // That works only while the hue is written as six hex digits.
  const [color] = HUES[hue];
  // The hues are too dark to be read on the dark canvas.
  const chipText = useIsDark() ? palette.label : color;
  return (
    <>
      <Art icon={icon} hue={hue} />
      <Text variant="title1" accessibilityRole="header" style={styles.centred}>
        {t(title)}
      </Text>
      <Text tone="secondary" style={styles.centred}>
        {t(body)}
      </Text>
      <View style={styles.chips}>
        {chips.map(chip => (
          <View key={chip} style={[styles.chip, { backgroundColor: `${color}1A` }]}>
            <Text variant="footnote" style={{ color: chipText, fontWeight: '600' }}>
              {t(chip)}
            </Text>
          </View>
        ))}
      </View>
    </>
  );
}

/** The artwork of a page: its icon on a tile, in two soft rings. */
function Art({ icon, hue }: { icon: IconName; hue: HueName }) {
  const [color] = HUES[hue];
  // Runs from 0 to 1 once, when the artwork mounts. The slides mount together, so the entrance
  // does not play again on reaching a page.
  const progress = useSharedValue(0);
  useEffect(() => progress.set(withSpring(1, { damping: 16, stiffness: 100, mass: 1 })), [progress]);
  // One value drives both: at 0 the artwork is invisible and 25 points low, at 0.5 half visible
  // and 12.5 low, at 1 in place.
  const entrance = useAnimatedStyle(() => ({
    opacity: progress.get(),
    transform: [{ translateY: 25 * (1 - progress.get()) }],
  }));
  // Absolute children are centred by the art style, so the ring of 150 sits 25 inside the ring of
  // 200. The alpha is two hex digits: 14 is about 8% and 22 about 13%, and the overlap looks
  // denser.
  const ring = (size: number, alpha: string) => (
    <View
      style={{
        position: 'absolute',
        width: size,
        height: size,
        borderRadius: size / 2,
        backgroundColor: color + alpha,
      }}
    />
  );
  return (
    <Animated.View style={[styles.art, entrance]}>
      {ring(200, '14')}
      {ring(150, '22')}
      <View style={[styles.tile, { backgroundColor: color, boxShadow: `0 12px 20px ${color}59` }]}>
        <Icon name={icon} size={52} strokeWidth={1.8} color="#FFFFFF" />
      </View>
    </Animated.View>
  );
}

/**
 * Read out as one progress bar rather than six dots. Page 3 takes its label from SLIDES[2] and
 * reads as 4 of 6, because the consent page counts as the first. The 0 in the list below only
 * makes room for that page's dot.
 */
function Dots({ page }: { page: number }) {
  const { t } = useI18n();
  return (
    <View
      accessible
      role="progressbar"
      aria-label={t(page ? SLIDES[page - 1].title : 'welcome.privacyTitle')}
      aria-valuemin={1}
      aria-valuemax={LAST_PAGE + 1}
      aria-valuenow={page + 1}
      style={styles.dots}
    >
      {[0, ...SLIDES].map((_, index) => (
        <Dot key={index} active={index === page} />
      ))}
    </View>
  );
}

const DOT_SPRING = { damping: 18, stiffness: 220, mass: 1 };

function Dot({ active }: { active: boolean }) {
  const palette = usePalette();
  // Starts at its final size, so the dots do not move when they first appear, only when active
  // changes.
  const width = useSharedValue(active ? 22 : 7);
  const opacity = useSharedValue(active ? 1 : 0.35);
  useEffect(() => {
    width.set(withSpring(active ? 22 : 7, DOT_SPRING));
    opacity.set(withSpring(active ? 1 : 0.35, DOT_SPRING));
  }, [active, width, opacity]);
  // Width and opacity spring, while the colour below switches at once, because it depends on the
  // render and not on a shared value.
  const look = useAnimatedStyle(() => ({ width: width.get(), opacity: opacity.get() }));
  return (
    <Animated.View
      style={[
        { height: 7, borderRadius: 4, backgroundColor: active ? palette.accent : palette.secondaryLabel },
        look,
      ]}
    />
  );
}

const styles = StyleSheet.create({
  bar: {
    height: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    paddingHorizontal: space.xl,
  },
  page: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.md,
    paddingHorizontal: space.xxl,
    paddingVertical: space.md,
  },
  centred: { textAlign: 'center' },
  points: { alignSelf: 'stretch', gap: space.md, padding: space.lg, borderRadius: radius.lg },
  point: { flexDirection: 'row', gap: space.md },
  chips: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: space.xs },
  chip: { paddingHorizontal: space.md, paddingVertical: 6, borderRadius: radius.pill },
  art: { width: 200, height: 200, alignItems: 'center', justifyContent: 'center' },
  tile: { width: 104, height: 104, borderRadius: 30, alignItems: 'center', justifyContent: 'center' },
  dots: { flexDirection: 'row', justifyContent: 'center', gap: 6 },
  bottom: { gap: space.lg, paddingTop: space.md, paddingHorizontal: space.xxl, paddingBottom: space.sm },
  // As high as two buttons, so that the first stays in place when the second goes.
  buttons: { gap: space.xs, minHeight: 104 },
});
