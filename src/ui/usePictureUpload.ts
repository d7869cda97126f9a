import { useQueryClient, type QueryKey } from '@tanstack/react-query';
import { createContext, use, useEffect, useState } from 'react';
import { errorText } from '@/client/errorText';
import { pickPhoto, uploadTo } from '@/client/files';
import { failureTitle } from '@/client/unanswered';
import { useI18n } from '@/i18n/app';
import { useToast } from '@/ui/toast';

type Source = 'camera' | 'library';

interface Upload {
  purpose?: string;
  /** What kind of record the picture belongs to, if any. Those of the website are for everyone to see. */
  entity?: string | null;
  /** From 0 to 1: how much of the picture the compression keeps. */
  quality?: number;
  /** Keeps every point, for what is printed. */
  whole?: boolean;
  failed?: string;
  /** Begins the keys of what is read again however it ends: the school may have a picture whose answer was lost. */
  touches?: QueryKey;
}

/** Where a sheet hears that a picture is on its way: what is saved before it has arrived would be without it. */
export const UploadContext = createContext<((isUploading: boolean) => void) | null>(null);

/** Takes or chooses a picture and uploads it. One at a time; what fails is told in a toast. */
export function usePictureUpload<Picture>(
  onUploaded: (picture: Picture) => void,
  { purpose = 'website', entity = 'SitePage', quality, whole, failed = 'Not uploaded', touches }: Upload = {},
) {
  const { t } = useI18n();
  const cache = useQueryClient();
  const toast = useToast();
  const [uploading, setUploading] = useState<Source | null>(null);
  const tellSheet = use(UploadContext);
  useEffect(() => {
    if (!uploading || !tellSheet) return;
    tellSheet(true);
    return () => tellSheet(false);
  }, [uploading, tellSheet]);

  const pickFrom = async (source: Source) => {
    try {
      const picked = await pickPhoto(source, { quality, whole, seeThrough: true });
      if (picked === 'denied') toast.error(failed, 'The phone did not allow access to photos.');
      else if (picked) {
        setUploading(source);
        const fields = { purpose, entity, isPublic: entity === 'SitePage' || null };
        const upload = uploadTo<Picture>('/files', picked, fields);
        onUploaded(
          await upload.finally(() => touches && void cache.invalidateQueries({ queryKey: touches })),
        );
      }
    } catch (failure) {
      toast.error(failureTitle(failure, failed, t), errorText(failure, t));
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
