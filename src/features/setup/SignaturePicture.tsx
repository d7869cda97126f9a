/*
 * Fits a whole picture into a box of the size the caller gives, without cropping it. The image is
 * positioned absolutely and lends the box no size, so a box given no height would have none of its
 * own.
 */
import { Image } from 'expo-image';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { imageAt } from '@/ui/imageAt';
import { radius } from '@/ui/tokens';

type SignaturePictureProps = { uri: string } & Pick<ViewStyle, 'width' | 'height'>;

/** Ink on paper, whatever the theme. Decoration: who signed stands beside it. */
export const SignaturePicture = ({ uri, width, height }: SignaturePictureProps) => (
  <View aria-hidden style={[styles.paper, { width, height }]}>
    <Image source={imageAt(uri)} contentFit="contain" style={StyleSheet.absoluteFill} />
  </View>
);

const styles = StyleSheet.create({
  paper: { overflow: 'hidden', borderRadius: radius.sm, backgroundColor: '#FFFFFF' },
});
