import { useState } from 'react';
import { View } from 'react-native';
import { errorText } from '@/client/errorText';
import { pickPhoto, uploadTo } from '@/client/files';
import { useI18n } from '@/i18n/app';
import { Avatar } from '@/ui/Avatar';
import { Button } from '@/ui/Button';
import { Text } from '@/ui/Text';
import { useToast } from '@/ui/toast';
import { space } from '@/ui/tokens';

/** An uploaded picture. */
export type PickedPhoto = { id: string; url: string | null };

type Source = 'camera' | 'library';

export type PhotoPickProps = {
  value: PickedPhoto | null;
  onChange: (value: PickedPhoto | null) => void;
  label?: string;
  hint?: string;
  purpose?: string;
};

/** Takes or chooses a picture and uploads it for everyone to see. */
export function PhotoPick({
  value,
  onChange,
  label = 'Photograph',
  hint,
  purpose = 'website',
}: PhotoPickProps) {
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
        const { id, url } = await uploadTo<{ id: string; url?: string | null }>('/files', picked, fields);
        onChange({ id, url: url ?? null });
      }
    } catch (failure) {
      toast.error('Not uploaded', errorText(failure, t));
    }
    setUploading(null);
  };
  const button = (source: Source) => ({
    variant: 'tinted' as const,
    disabled: !!uploading && uploading !== source,
    busy: uploading === source,
    onPress: () => pickFrom(source),
    style: { paddingHorizontal: 14 },
  });

  return (
    <View style={{ gap: space.sm }}>
      <Text variant="footnote" tone="secondary">
        {label}
      </Text>
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.sm }}>
        <Avatar name={label} uri={value?.url} size={56} />
        <Button label="Take" icon="camera" {...button('camera')} />
        <Button label="Choose" icon="photo" {...button('library')} />
        {value && (
          <Button
            label="Remove"
            variant="plain"
            style={{ paddingHorizontal: 8 }}
            onPress={() => onChange(null)}
          />
        )}
      </View>
      {!!hint && (
        <Text variant="caption" tone="secondary">
          {hint}
        </Text>
      )}
    </View>
  );
}
