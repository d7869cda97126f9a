/*
 * Shows one picture of a question inline and, after a tap, the same picture in a full-screen modal
 * that can be zoomed. Both places use PatientImage with the same sourceNow, so they ask for the
 * same picture. The transparent Press lies over the inline image and sets isLarge, which alone
 * decides whether the modal is visible.
 */
import { useState } from 'react';
import { Modal, StyleSheet, useWindowDimensions, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { practice } from '@/client/endpoints/practice';
import { ZoomArea } from '@/device/ZoomArea';
import { useWebT } from '@/i18n/web';
import { IconButton } from '@/ui/IconButton';
import { Press } from '@/ui/Press';
import { gutter, radius, space } from '@/ui/tokens';
import { PatientImage } from './PatientImage';

type QuestionPictureProps = {
  attemptId: string;
  questionId: string;
  index: number;
  studentId: string | null;
};

/** A figure or a map that belongs to a question. A tap enlarges it. */
export function QuestionPicture({ attemptId, questionId, index, studentId }: QuestionPictureProps) {
  const t = useWebT('practice');
  // Follows the window when it turns. The enlarged picture gets 1.8 times this width, so 720 in a
  // window 400 wide.
  const { width } = useWindowDimensions();
  // The modal reaches under the status bar, so the close button has to be moved down by this
  // inset.
  const { top } = useSafeAreaInsets();
  // Handed on as a function, so the source is made when PatientImage asks for it and not at each
  // render here.
  const sourceNow = () => practice.picture(attemptId, questionId, index, studentId);
  const [isLarge, setLarge] = useState(false);
  // Serves the button and the system's own request to close, such as Android's back button.
  const close = () => setLarge(false);
  return (
    <>
      <View style={{ borderRadius: radius.md, overflow: 'hidden' }}>
        <PatientImage sourceNow={sourceNow}>
          <Press
            accessibilityLabel={t('practiceEnlarge')}
            onPress={() => setLarge(true)}
            style={StyleSheet.absoluteFill}
          />
        </PatientImage>
      </View>
      <Modal visible={isLarge} transparent animationType="fade" statusBarTranslucent onRequestClose={close}>
        <GestureHandlerRootView style={{ flex: 1 }}>
          <View style={{ flex: 1, justifyContent: 'center', backgroundColor: 'rgba(0, 0, 0, 0.92)' }}>
            <ZoomArea most={4} width={width * 1.8}>
              <PatientImage sourceNow={sourceNow} />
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
