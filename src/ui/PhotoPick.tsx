/*
 * Shows the picked picture beside buttons to take, choose or remove one. The parent holds the
 * value: a finished upload reaches it through `onChange`, and so does the null that Remove sends.
 * Nothing is kept here, so what is drawn follows from `value` alone.
 */
import { View } from 'react-native';
import { Avatar } from '@/ui/Avatar';
import { Button } from '@/ui/Button';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { usePictureUpload } from '@/ui/usePictureUpload';

/** An uploaded picture. */
export type PickedPhoto = { id: string; url: string | null };

export type PhotoPickProps = {
  /**
   * Null means no picture, which also hides the Remove button. A picture whose `url` is null still
   * counts as picked and can be removed.
   */
  value: PickedPhoto | null;
  onChange: (value: PickedPhoto | null) => void;
  label?: string;
  hint?: string;
  purpose?: string;
};

/** Takes or chooses a picture and uploads it for everyone to see. */
export function PhotoPick({ value, onChange, label = 'Photograph', hint, purpose }: PhotoPickProps) {
  // An answer without a `url` is passed on with null, so the parent never gets undefined there.
  const uploadFrom = usePictureUpload<{ id: string; url?: string | null }>(
    ({ id, url }) => onChange({ id, url: url ?? null }),
    { purpose },
  );
  const look = { variant: 'tinted', style: { paddingHorizontal: 14 } } as const;

  return (
    <View style={{ gap: space.sm }}>
      <Text variant="footnote" tone="secondary">
        {label}
      </Text>
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.sm }}>
        <Avatar name={label} uri={value?.url} size={56} />
        <Button label="Take" icon="camera" {...look} {...uploadFrom('camera')} />
        <Button label="Choose" icon="photo" {...look} {...uploadFrom('library')} />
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
