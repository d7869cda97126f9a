/*
 * A form field that stores a picture as its id and shows a small preview of it. The id belongs to
 * the caller, who receives a new one through onChange, or null when the picture is removed. The
 * preview comes from the picture just picked or, failing that, from the media map.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { MediaItem } from '@/client/endpoints/cms';
import { Button } from '@/ui/Button';
import { FieldFrame } from '@/ui/FieldFrame';
import { space } from '@/ui/tokens';
import { useSheet } from '@/ui/useSheet';
import { MediaPickSheet } from './MediaPickSheet';
import { MediaThumb } from './MediaThumb';
import { useMediaMap } from './useMediaMap';

type MediaFieldProps = {
  label: string;
  hint?: string;
  /** A picture's id. */
  value?: string | null;
  onChange: (id: string | null) => void;
};

/** A field that holds a picture of the library. */
export function MediaField({ label, hint, value, onChange }: MediaFieldProps) {
  // Kept so that a fresh choice can be previewed even if the media map does not hold it yet.
  const [picked, setPicked] = useState<MediaItem>();
  const picking = useSheet();
  const pictures = useMediaMap();
  // The picked picture counts only while its id is still the field's value. If the caller sets
  // another id, the map is asked instead, and without a value nothing is shown.
  const shown = value ? (picked?.id === value ? picked : pictures.get(value)) : undefined;
  return (
    <FieldFrame label={label} hint={hint}>
      <View style={styles.field}>
        <MediaThumb size={56} of={shown} />
        <Button
          compact
          variant="tinted"
          icon="image"
          label={value ? 'Change' : 'Choose'}
          onPress={() => picking.open()}
        />
        {!!value && <Button compact variant="plain" label="Remove" onPress={() => onChange(null)} />}
      </View>
      {picking.show((_, close) => (
        <MediaPickSheet
          title={label}
          onClose={close}
          onPick={picture => {
            setPicked(picture);
            onChange(picture.id);
            close();
          }}
        />
      ))}
    </FieldFrame>
  );
}

const styles = StyleSheet.create({
  field: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
});
