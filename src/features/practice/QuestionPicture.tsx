import { Image } from 'expo-image';
import { useState } from 'react';
import { Modal, useWindowDimensions, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { practice } from '@/client/endpoints/practice';
import { refreshSession } from '@/client/http';
import { ZoomArea } from '@/device/ZoomArea';
import { useWebT } from '@/i18n/web';
import { IconButton } from '@/ui/IconButton';
import { Press } from '@/ui/Press';
import { gutter, radius, space } from '@/ui/tokens';

/** Wide and low, until the picture says how it is. */
const LIKELY_SHAPE = 0.4;

type QuestionPictureProps = {
  attemptId: string;
  questionId: string;
  index: number;
  studentId: string | null;
};

/** A figure or a map that belongs to a question. A tap enlarges it. */
export function QuestionPicture({ attemptId, questionId, index, studentId }: QuestionPictureProps) {
  const t = useWebT('practice');
  const { width } = useWindowDimensions();
  const { top } = useSafeAreaInsets();
  const here = () => practice.picture(attemptId, questionId, index, studentId);
  const [source, setSource] = useState(here);
  const [hasTriedAgain, setTriedAgain] = useState(false);
  const [shape, setShape] = useState(LIKELY_SHAPE);
  const [isLarge, setLarge] = useState(false);
  const close = () => setLarge(false);

  /** The picture loads by itself, so nobody renews the session for it when a long paper outlasts its token. */
  const tryAgain = async () => {
    if (hasTriedAgain) return;
    setTriedAgain(true);
    await refreshSession();
    setSource(here());
  };

  const picture = (
    <Image
      source={source}
      contentFit="contain"
      onLoad={({ source: loaded }) => loaded.width > 0 && setShape(loaded.height / loaded.width)}
      onError={tryAgain}
      style={{ width: '100%', aspectRatio: 1 / shape, backgroundColor: '#FFFFFF' }}
    />
  );
  return (
    <>
      <Press
        accessibilityLabel={t('practiceEnlarge')}
        onPress={() => setLarge(true)}
        style={{ borderRadius: radius.md, overflow: 'hidden' }}
      >
        {picture}
      </Press>
      <Modal visible={isLarge} transparent animationType="fade" statusBarTranslucent onRequestClose={close}>
        <GestureHandlerRootView style={{ flex: 1 }}>
          <View style={{ flex: 1, justifyContent: 'center', backgroundColor: 'rgba(0, 0, 0, 0.92)' }}>
            <ZoomArea most={4} width={width * 1.8}>
              {picture}
            </ZoomArea>
            <View style={{ position: 'absolute', top: top + space.md, right: gutter }}>
              <IconButton icon="x" label={t('practiceClosePicture')} onPress={close} />
            </View>
          </View>
        </GestureHandlerRootView>
      </Modal>
    </>
  );
}
