import { Image, type ImageSource } from 'expo-image';
import { useEffect, useEffectEvent, useRef, useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { refreshSession } from '@/client/http';
import { patiently } from '@/client/patiently';
import { useWebT } from '@/i18n/web';
import { Button } from '@/ui/Button';
import { Spinner } from '@/ui/Spinner';
import { usePalette } from '@/ui/tokens';

/** Wide and low, until the picture says how it is. */
const LIKELY_SHAPE = 0.4;
/** How much longer it waits after each failure before the picture is asked for again by itself. */
const PAUSE_MS = 5000;

type PatientImageProps = {
  /** The picture's address, with the headers that open it at this moment. */
  sourceNow: () => ImageSource;
  /** Drawn over the picture once it is there. */
  children?: ReactNode;
};

/** A picture that is asked for until it comes. */
export function PatientImage({ sourceNow, children }: PatientImageProps) {
  const t = useWebT('practice');
  const palette = usePalette();
  const [{ source, retries }, setAsked] = useState(() => ({ source: sourceNow(), retries: 0 }));
  const [failures, setFailures] = useState(0);
  const [shape, setShape] = useState<number>();
  const [isRenewing, setRenewing] = useState(false);
  const isRenewed = useRef(false);

  const tryAgain = async () => {
    // The picture loads by itself, so nobody renews the session for it when a long paper outlasts its token.
    setRenewing(true);
    const renewal = async () => {
      if (!isRenewed.current) isRenewed.current = await refreshSession();
    };
    await patiently(renewal());
    setRenewing(false);
    setAsked({ source: sourceNow(), retries: failures });
  };
  const tryByItself = useEffectEvent(tryAgain);
  const isLost = failures > retries;
  useEffect(() => {
    if (!isLost) return;
    const wait = setTimeout(() => void tryByItself(), (failures - 1) * PAUSE_MS);
    return () => clearTimeout(wait);
  }, [isLost, failures]);

  return (
    <View
      style={{
        aspectRatio: 1 / (shape ?? LIKELY_SHAPE),
        alignItems: 'center',
        justifyContent: 'center',
        backgroundColor: shape ? '#FFFFFF' : palette.surface,
      }}
    >
      <Image
        key={retries}
        source={source}
        contentFit="contain"
        onLoad={({ source: { width, height } }) => setShape(width > 0 ? height / width : LIKELY_SHAPE)}
        onError={() => setFailures(retries + 1)}
        style={StyleSheet.absoluteFill}
      />
      {shape ? (
        children
      ) : isLost ? (
        <Button
          compact
          variant="tinted"
          icon="refresh"
          label={t('retry')}
          busy={isRenewing}
          onPress={tryAgain}
        />
      ) : (
        <Spinner />
      )}
    </View>
  );
}
