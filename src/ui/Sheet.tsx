import { useReducer, useRef, useState, type ReactNode } from 'react';
import { Modal, Pressable, StyleSheet, View, useWindowDimensions } from 'react-native';
import { GestureDetector, GestureHandlerRootView } from 'react-native-gesture-handler';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useKeyboardOverlap } from '@/device/keyboard';
import { Animated } from '@/device/motion';
import { useI18n } from '@/i18n/app';
import { SavingContext, UnreadContext } from '@/ui/Button';
import { SlipContext } from '@/ui/Field';
import { Fields } from '@/ui/Fields';
import { Icon } from '@/ui/Icon';
import { Reading } from '@/ui/Reading';
import { ScrollArea } from '@/ui/ScrollArea';
import { Spinner } from '@/ui/Spinner';
import { firstTapOnly, tapped } from '@/ui/tapped';
import { Text } from '@/ui/Text';
import { ToastWindow } from '@/ui/toast';
import { gutter, radius, space, usePalette } from '@/ui/tokens';
import { useDebounced } from '@/ui/useDebounced';
import { useHeldPage, type Leaving } from '@/ui/useHeldPage';
import { usePanelMotion } from '@/ui/usePanelMotion';
import { UploadContext } from '@/ui/usePictureUpload';
import { useOpenState, WithinSheet, type Opening } from '@/ui/useSheet';
import { useWayOut } from '@/ui/useWayOut';
import { WrittenContext } from '@/ui/written';

const SIDES = gutter + 4;
/** Below that, what is pinned would leave nothing to see of a field that somebody types into. */
const ROOM_FOR_ALL = 520;
/** On a good line a record is there before its sheet has risen. */
const RISING_MS = 400;

/**
 * A long subtitle scrolls with the fields: above them it would leave them no room on a small phone. Larger letters make
 * lines higher, and more of them.
 */
const isLong = (subtitle = '', fontScale: number) =>
  subtitle.length * fontScale ** 2 > 140 || subtitle.split('\n').length * fontScale > 3;

export type SheetProps = {
  /** Without it the sheet is open for as long as its `useSheet` says. */
  open?: boolean;
  /** Every way out asks for this; the sheet closes when its owner turns `open` off. */
  onClose: () => void;
  title?: string;
  subtitle?: string;
  footer?: ReactNode;
  /** Stays in sight above what scrolls, unless a keyboard needs its room. */
  pinned?: ReactNode;
  scroll?: boolean;
  /** Names what the sheet shows of something longer, such as a pupil's work: each part begins at its top. */
  part?: string;
  /**
   * Whether it asks before it is closed with something that is not saved. By itself it does so where somebody has
   * written more than a line or two.
   */
  holds?: boolean;
  /**
   * By itself the sheet is locked while a button in its footer is busy, unless no answer comes for long. This keeps it open
   * however long that takes, and its page too, until something has arrived that must not be missed.
   */
  stays?: boolean;
  /** Lets people close it at any time, also while a button in its footer is busy. */
  closableWhileBusy?: boolean;
  /** By itself it is closed to fingers and keys until its record has been read; `false` leaves that to its contents. */
  waits?: boolean;
  children?: ReactNode;
};

/** A panel that rises from the bottom edge over the dimmed screen. */
export function Sheet({ open, ...props }: SheetProps) {
  const opening = useOpenState(open);
  const { isOpen, onSunk } = opening;
  const [sunk, setSunk] = useState(!isOpen);
  if (isOpen && sunk) setSunk(false);
  const hasSunk = () => {
    setSunk(true);
    onSunk();
  };
  return (isOpen || !sunk) && <Panel {...props} {...opening} onSunk={hasSunk} />;
}

type PanelProps = Omit<SheetProps, 'open'> & Opening;

/** What moves around the contents. Its cross, the shade, a pull and the phone's back button all ask to `leave`. */
function Panel({
  isOpen,
  isUp,
  onSunk,
  onClose,
  holds,
  stays,
  closableWhileBusy,
  title,
  subtitle,
  pinned,
  ...contents
}: PanelProps) {
  const { canvas, surfaceMuted } = usePalette();
  const { height, fontScale } = useWindowDimensions();
  const { bottom } = useSafeAreaInsets();
  const page = useRef<View>(null);
  const keyboard = useKeyboardOverlap(page);
  const [isSaving, setSaving] = useState(false);
  const { leave, isLocked, tellWritten, heldPage } = useWayOut({
    isOpen,
    isSaving,
    holds,
    stays,
    closableWhileBusy,
    onClose,
  });
  const { pull, shadeStyle, panelStyle } = usePanelMotion({ isOpen, isUp, onSunk, onPulledDown: leave });
  const isIntroduced = isLong(subtitle, fontScale);

  return (
    <Modal
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      aria-label={title}
      onRequestClose={leave}
    >
      <GestureHandlerRootView style={{ flex: 1 }}>
        <View
          ref={page}
          collapsable={false}
          // A second tap must not send the form again while the sheet sinks.
          pointerEvents={isOpen ? 'auto' : 'none'}
          // Journeys wait until it is gone.
          testID={isOpen ? undefined : 'sinking'}
          style={{ flex: 1, justifyContent: 'flex-end', paddingBottom: keyboard }}
        >
          <Animated.View style={[styles.shade, shadeStyle]}>
            <Pressable
              aria-hidden
              tabIndex={-1}
              // The second of two taps on a button would close the sheet that the first has opened.
              onPress={tapped(firstTapOnly(leave), false)}
              style={{ flex: 1 }}
            />
          </Animated.View>
          <Animated.View
            style={[
              styles.panel,
              {
                maxHeight: height * 0.92,
                paddingBottom: Math.max(bottom, space.lg),
                backgroundColor: canvas,
              },
              panelStyle,
            ]}
          >
            <GestureDetector gesture={pull}>
              <View>
                <View style={[styles.grip, { backgroundColor: surfaceMuted }]} />
                {!!title && (
                  <Header
                    title={title}
                    subtitle={isIntroduced ? undefined : subtitle}
                    closable={!isLocked}
                    onClose={leave}
                  />
                )}
              </View>
            </GestureDetector>
            <WithinSheet>
              <WrittenContext value={tellWritten}>
                <Contents
                  {...contents}
                  introduction={isIntroduced && subtitle}
                  pinned={height - keyboard > ROOM_FOR_ALL && pinned}
                  isSaving={isSaving}
                  tellSaving={setSaving}
                />
              </WrittenContext>
            </WithinSheet>
            {/* Keeps the ground closed under a panel that is pulled up or swings past its place. */}
            <View style={[styles.skirt, { backgroundColor: canvas }]} />
          </Animated.View>
        </View>
        <ToastWindow />
        {heldPage && <HeldPage {...heldPage} />}
      </GestureHandlerRootView>
    </Modal>
  );
}

type ContentsProps = Pick<
  PanelProps,
  'reading' | 'waits' | 'pinned' | 'scroll' | 'part' | 'footer' | 'children'
> & {
  /** A long subtitle. */
  introduction?: string | false;
  isSaving: boolean;
  tellSaving: (isSaving: boolean) => void;
};

/** What a sheet says and asks for, and the buttons below. */
function Contents({
  reading,
  waits = true,
  introduction,
  pinned,
  scroll = true,
  part,
  footer,
  isSaving,
  tellSaving,
  children,
}: ContentsProps) {
  const { t } = useI18n();
  const [isUploading, setUploading] = useState(false);
  const [slips, tellSlips] = useReducer((count: number, change: 1 | -1) => count + change, 0);
  const isRead = !waits || !reading || reading.data !== undefined;
  const isAwaited = useDebounced(!isRead, RISING_MS) && !isRead;

  const fields = (
    <>
      {introduction && (
        <Text variant="subhead" tone="secondary" style={styles.block}>
          {introduction}
        </Text>
      )}
      {isAwaited && reading?.isFetching && <Spinner style={styles.spinner} />}
      {reading?.error && !isRead && (
        <View style={styles.block}>
          <Reading of={reading} inForm loading={null} />
        </View>
      )}
      <Fields
        closed={isSaving || !isRead}
        dimmed={isSaving || isAwaited}
        style={[styles.block, { flexShrink: 1, gap: space.lg }]}
      >
        <SlipContext value={tellSlips}>{children}</SlipContext>
      </Fields>
    </>
  );
  return (
    <UploadContext value={setUploading}>
      {pinned && <View style={{ paddingHorizontal: SIDES }}>{pinned}</View>}
      {scroll ? (
        <ScrollArea key={part} style={{ flexGrow: 0, flexShrink: 1 }}>
          {fields}
        </ScrollArea>
      ) : (
        fields
      )}
      {!!footer && (
        <Fields
          closed={!isRead || isUploading || isSaving}
          dimmed={isAwaited || isUploading}
          style={{ paddingHorizontal: SIDES, paddingTop: space.sm }}
        >
          {(isUploading || slips > 0) && (
            <Text variant="footnote" tone="secondary" style={{ paddingBottom: space.sm }}>
              {t(isUploading ? 'saving.pictureUnderWay' : 'saving.figureUnread')}
            </Text>
          )}
          <UnreadContext value={slips > 0}>
            <SavingContext value={tellSaving}>{footer}</SavingContext>
          </UnreadContext>
        </Fields>
      )}
    </UploadContext>
  );
}

/**
 * With the page below it a sheet would be gone, too. Drawn only where there is something to lose: the hook fails without a
 * page, and the sheets of the first start stand on none.
 */
function HeldPage(leaving: Leaving) {
  useHeldPage(true, leaving);
  return null;
}

type HeaderProps = { title: string; subtitle?: string; closable: boolean; onClose: () => void };

function Header({ title, subtitle, closable, onClose }: HeaderProps) {
  const palette = usePalette();
  const { t } = useI18n();
  return (
    <View style={{ flexDirection: 'row', gap: space.md, paddingHorizontal: SIDES, paddingBottom: space.lg }}>
      <View style={{ flex: 1, gap: 2 }}>
        <Text variant="title3" role="heading">
          {title}
        </Text>
        {!!subtitle && (
          <Text variant="subhead" tone="secondary">
            {subtitle}
          </Text>
        )}
      </View>
      <Pressable
        role="button"
        aria-label={t('common.close')}
        hitSlop={12}
        disabled={!closable}
        onPress={tapped(onClose)}
        style={({ pressed }) => [
          styles.close,
          { backgroundColor: palette.surface, opacity: !closable ? 0.4 : pressed ? 0.6 : 1 },
        ]}
      >
        <Icon name="x" size={16} strokeWidth={2.6} color={palette.secondaryLabel} />
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  shade: { position: 'absolute', inset: 0, backgroundColor: 'rgba(0, 0, 0, 0.32)' },
  panel: {
    flexShrink: 1,
    paddingTop: space.sm,
    borderTopLeftRadius: radius.xl,
    borderTopRightRadius: radius.xl,
    borderCurve: 'continuous',
  },
  grip: { alignSelf: 'center', width: 36, height: 5, borderRadius: 3, marginTop: 2, marginBottom: space.md },
  close: { width: 30, height: 30, borderRadius: 15, alignItems: 'center', justifyContent: 'center' },
  block: { paddingHorizontal: SIDES, paddingBottom: space.lg },
  spinner: { position: 'absolute', top: 0, alignSelf: 'center', zIndex: 1 },
  skirt: { position: 'absolute', top: '100%', left: 0, right: 0, height: 200 },
});
