import { Share } from 'react-native';

/** Offers a text to the other apps of the phone. It fails where there is no way to, or the text is too long for it. */
export const shareText = async (message: string, title?: string): Promise<void> => {
  await Share.share({ message, title });
};
