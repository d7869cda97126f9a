import { useState } from 'react';
import { errorText } from '@/client/errorText';
import { pickPhoto, uploadTo } from '@/client/files';
import { useI18n } from '@/i18n/app';
import { useToast } from '@/ui/toast';

type Source = 'camera' | 'library';

/** Takes or chooses a picture and uploads it for everyone to see. One at a time; what fails is told in a toast. */
export function usePictureUpload<Picture>(onUploaded: (picture: Picture) => void, purpose = 'website') {
  const { t } = useI18n();
  const toast = useToast();
  const [uploading, setUploading] = useState<Source | null>(null);

  const pickFrom = async (source: Source) => {
    try {
      const picked = await pickPhoto(source);
      if (picked === 'denied') toast.error('Not uploaded', 'The phone did not allow access to photos.');
      else if (picked) {
        setUploading(source);
        const fields = { purpose, entity: 'SitePage', isPublic: true };
        onUploaded(await uploadTo<Picture>('/files', picked, fields));
      }
    } catch (failure) {
      toast.error('Not uploaded', errorText(failure, t));
    }
    setUploading(null);
  };
  /** For the `Button` of a source. */
  return (source: Source) => ({
    disabled: !!uploading && uploading !== source,
    busy: uploading === source,
    onPress: () => void pickFrom(source),
  });
}
