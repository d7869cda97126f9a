import type { MediaItem } from '@/client/endpoints/cms';
import { Sheet } from '@/ui/Sheet';
import { MediaLibrary } from './MediaLibrary';

type MediaPickSheetProps = {
  /** Without it the sheet is open for as long as its `useSheet` says. */
  open?: boolean;
  onClose: () => void;
  /** Closes the sheet, too. */
  onPick: (picture: MediaItem) => void;
  title?: string;
};

export const MediaPickSheet = ({ title = 'Choose a picture', onPick, ...sheet }: MediaPickSheetProps) => (
  <Sheet title={title} {...sheet}>
    <MediaLibrary onPick={onPick} />
  </Sheet>
);
