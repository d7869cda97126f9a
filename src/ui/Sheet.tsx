import { useEffect, useEffectEvent, useReducer, useRef, useState, type ReactNode } from 'react';
import { Modal, Pressable, View, useWindowDimensions } from 'react-native';
import { Gesture, GestureDetector, GestureHandlerRootView } from 'react-native-gesture-handler';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { PATIENCE_MS } from '@/client/patiently';
import { useKeyboardOverlap } from '@/device/keyboard';
import {
  Animated,
  Easing,
  ReduceMotion,
  scheduleOnRN,
  useAnimatedStyle,
  useSharedValue,
  withSpring,
  withTiming,
} from '@/device/motion';
import { ask } from '@/device/question';
import { useI18n } from '@/i18n/app';
import { SavingContext, UnreadContext } from '@/ui/Button';
import { SlipContext } from '@/ui/Field';
import { Fields } from '@/ui/Fields';
import { Icon } from '@/ui/Icon';
import { Reading } from '@/ui/Reading';
import { ScrollArea } from '@/ui/ScrollArea';
import { Spinner } from '@/ui/Spinner';
import { tapped } from '@/ui/tapped';
import { Text } from '@/ui/Text';
import { ToastWindow } from '@/ui/toast';
import { gutter, radius, space, usePalette } from '@/ui/tokens';
import { useDebounced } from '@/ui/useDebounced';
import { useHeldPage, useMayLeave, type Leaving } from '@/ui/useHeldPage';
import { UploadContext } from '@/ui/usePictureUpload';
import { useOpenState, WithinSheet, type Opening } from '@/ui/useSheet';
import { useMuchWritten, WrittenContext } from '@/ui/written';

const RISE = { damping: 26, stiffness: 280, mass: 0.9, reduceMotion: ReduceMotion.System };
const SINK = { duration: 230, easing: Easing.in(Easing.cubic), reduceMotion: ReduceMotion.System };
const SIDES = gutter + 4;
/** Below that, what is pinned would leave nothing to see of a field that somebody types into. */
const ROOM_FOR_ALL = 520;
/** A subtitle of more lines than that is long, and so is one with letters for more. */
const LINES = 3;
const LETTERS = 140;
const PATIENT_MS = 400;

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
   * By itself the sheet stays while a button in its footer is busy, unless no answer comes for long. This keeps it open,
   * and its page too, until something has arrived that must not be missed; `false` lets it be closed all the same.
   */
  stays?: boolean;
  children?: ReactNode;
};

/** A panel that rises from the bottom edge over the dimmed screen. */
export function Sheet({ open, ...props }: SheetProps) {
  const { isOpen, onSunk, reading, isUp } = useOpenState(open);
  const [sunk, setSunk] = useState(!isOpen);
  if (isOpen && sunk) setSunk(false);
  const hasSunk = () => {
    setSunk(true);
    onSunk();
  };
  return (
    (isOpen || !sunk) && <Panel {...props} open={isOpen} onSunk={hasSunk} reading={reading} isUp={isUp} />
  );
}

function Panel({
  open,
  onClose: close,
  onSunk,
  title,
  subtitle,
  footer,
  pinned,
  scroll = true,
  part,
  children,
  holds,
  stays,
  reading,
  isUp = false,
}: SheetProps & Pick<Opening, 'onSunk' | 'reading' | 'isUp'> & { open: boolean }) {
  const palette = usePalette();
  const { t } = useI18n();
  const { height, fontScale } = useWindowDimensions();
  const { bottom } = useSafeAreaInsets();
  const page = useRef<View>(null);
  const keyboard = useKeyboardOverlap(page);
  const offset = useSharedValue(isUp ? 0 : height);
  const shade = useSharedValue(isUp ? 1 : 0);
  const touchedAt = useSharedValue(0);
  const [pulls, setPulls] = useState(0);
  const [isSaving, setSaving] = useState(false);
  const [isUploading, setUploading] = useState(false);
  const [slips, tellSlips] = useReducer((count: number, change: 1 | -1) => count + change, 0);
  const isRead = !reading || reading.data !== undefined;
  // On a good line the record is there before the sheet has risen.
  const isAwaited = useDebounced(!isRead, PATIENT_MS) && !isRead;

  const { hasMuch, tell } = useMuchWritten();
  const isHeld = open && (holds ?? hasMuch);
  const leaving = { message: t('saving.notSaved'), isBusy: stays };
  const mayClose = useMayLeave(leaving);
  // Who closed it before the answer would miss a refusal with all that they wrote, or fill it in and send it again. Where
  // none comes for long they may, once they know that.
  const isLineDead = useDebounced(isSaving, PATIENCE_MS) && isSaving && stays === undefined;
  const isLocked = isSaving && !isLineDead && stays !== false;
  const mayGiveUp = () =>
    ask({
      title: t('saving.noAnswer'),
      message: t('saving.asFirstSentDetail'),
      yes: t('marks.discard'),
      no: t('common.cancel'),
    });
  const onClose = async () => {
    if (isLocked) return;
    if (isLineDead ? await mayGiveUp() : (!isHeld && !stays) || (await mayClose())) close();
  };

  const sink = useEffectEvent(onSunk);
  // A pull past the threshold asks the owner to close. If the owner keeps the sheet open, it rises again.
  useEffect(() => {
    if (open) {
      offset.set(withSpring(0, RISE));
      shade.set(withTiming(1, { duration: 240 }));
    } else {
      shade.set(withTiming(0, { duration: 200 }));
      offset.set(withTiming(height, SINK, finished => finished && scheduleOnRN(sink)));
    }
  }, [open, height, pulls, offset, shade]);

  const pulledDown = () => {
    setPulls(count => count + 1);
    onClose();
  };
  // Measured from where the finger came down; the gesture itself counts only from where it was recognised.
  const pull = Gesture.Pan()
    .onBegin(({ absoluteY }) => touchedAt.set(absoluteY))
    .onUpdate(({ absoluteY }) => {
      const travel = absoluteY - touchedAt.get();
      offset.set(travel > 0 ? travel : travel * 0.15);
    })
    .onEnd(({ absoluteY, velocityY }) => {
      if (absoluteY - touchedAt.get() > 110 || velocityY > 900) scheduleOnRN(pulledDown);
      else offset.set(withSpring(0, RISE));
    });

  const shadeStyle = useAnimatedStyle(() => ({ opacity: shade.get() }));
  const panelStyle = useAnimatedStyle(() => ({ transform: [{ translateY: offset.get() }] }));
  // Pinned above what scrolls it would leave no room for that on a small phone. Larger letters make lines higher, and
  // more of them.
  const isLong =
    !!subtitle &&
    (subtitle.length * fontScale ** 2 > LETTERS || subtitle.split('\n').length * fontScale > LINES);
  const content = (
    <>
      {isLong && (
        <Text
          variant="subhead"
          tone="secondary"
          style={{ paddingHorizontal: SIDES, paddingBottom: space.lg }}
        >
          {subtitle}
        </Text>
      )}
      {isAwaited && reading?.isFetching && (
        <Spinner style={{ position: 'absolute', top: 0, alignSelf: 'center', zIndex: 1 }} />
      )}
      {reading?.error && !isRead && (
        <View style={{ paddingHorizontal: SIDES, paddingBottom: space.lg }}>
          <Reading of={reading} inForm loading={null} />
        </View>
      )}
      <Fields
        closed={isSaving || !isRead}
        dimmed={isSaving || isAwaited}
        style={{ flexShrink: 1, paddingHorizontal: SIDES, paddingBottom: space.lg, gap: space.lg }}
      >
        <SlipContext value={tellSlips}>{children}</SlipContext>
      </Fields>
    </>
  );

  return (
    <Modal
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      aria-label={title}
      onRequestClose={onClose}
    >
      <GestureHandlerRootView style={{ flex: 1 }}>
        <View
          ref={page}
          collapsable={false}
          // A second tap must not send the form again while the sheet sinks.
          pointerEvents={open ? 'auto' : 'none'}
          style={{ flex: 1, justifyContent: 'flex-end', paddingBottom: keyboard }}
        >
          <Animated.View
            style={[{ position: 'absolute', inset: 0, backgroundColor: 'rgba(0, 0, 0, 0.32)' }, shadeStyle]}
          >
            <Pressable aria-hidden tabIndex={-1} onPress={tapped(onClose, false)} style={{ flex: 1 }} />
          </Animated.View>
          <Animated.View
            style={[
              {
                flexShrink: 1,
                maxHeight: height * 0.92,
                paddingTop: space.sm,
                paddingBottom: Math.max(bottom, space.lg),
                backgroundColor: palette.canvas,
                borderTopLeftRadius: radius.xl,
                borderTopRightRadius: radius.xl,
                borderCurve: 'continuous',
              },
              panelStyle,
            ]}
          >
            <GestureDetector gesture={pull}>
              <View>
                <View
                  style={{
                    alignSelf: 'center',
                    width: 36,
                    height: 5,
                    borderRadius: 3,
                    marginTop: 2,
                    marginBottom: space.md,
                    backgroundColor: palette.surfaceMuted,
                  }}
                />
                {!!title && (
                  <Header
                    title={title}
                    subtitle={isLong ? undefined : subtitle}
                    closable={!isLocked}
                    onClose={onClose}
                  />
                )}
              </View>
            </GestureDetector>
            <WithinSheet>
              <WrittenContext value={tell}>
                <UploadContext value={setUploading}>
                  {pinned && height - keyboard > ROOM_FOR_ALL && (
                    <View style={{ paddingHorizontal: SIDES }}>{pinned}</View>
                  )}
                  {scroll ? (
                    <ScrollArea key={part} style={{ flexGrow: 0, flexShrink: 1 }}>
                      {content}
                    </ScrollArea>
                  ) : (
                    content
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
                        <SavingContext value={setSaving}>{footer}</SavingContext>
                      </UnreadContext>
                    </Fields>
                  )}
                </UploadContext>
              </WrittenContext>
            </WithinSheet>
            <Skirt />
          </Animated.View>
        </View>
        <ToastWindow />
        {(isHeld || stays) && <HeldPage {...leaving} />}
      </GestureHandlerRootView>
    </Modal>
  );
}

/** With the page below it a sheet would be gone, too. */
function HeldPage(leaving: Leaving) {
  useHeldPage(true, leaving);
  return null;
}

/** Keeps the ground closed under a panel that is pulled up or swings past its place. */
function Skirt() {
  const { canvas } = usePalette();
  return (
    <View
      style={{ position: 'absolute', top: '100%', left: 0, right: 0, height: 200, backgroundColor: canvas }}
    />
  );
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
        style={({ pressed }) => ({
          width: 30,
          height: 30,
          borderRadius: 15,
          alignItems: 'center',
          justifyContent: 'center',
          backgroundColor: palette.surface,
          opacity: !closable ? 0.4 : pressed ? 0.6 : 1,
        })}
      >
        <Icon name="x" size={16} strokeWidth={2.6} color={palette.secondaryLabel} />
      </Pressable>
    </View>
  );
}
