/*
 * Draws one club activity as a card: its pictures, a badge for its kind, the title, a line with
 * day, hours and place, then the description and the outcome where there are any. The number of
 * pictures picks the layout, a wide one on top for a single picture or a sideways strip at the
 * bottom for several. The card keeps no state of its own; a tap on a picture hands its full-size
 * address to onPhoto, and the card itself loads just the thumbnails.
 */
import { Image } from 'expo-image';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { Badge } from '@/features/portal/Badge';
import { useI18n } from '@/i18n/app';
import { Card } from '@/ui/Card';
import { clock, shortDate } from '@/ui/dates';
import { Icon } from '@/ui/Icon';
import { imageAt } from '@/ui/imageAt';
import { Press } from '@/ui/Press';
import { Text } from '@/ui/Text';
import { HUES, radius, space } from '@/ui/tokens';
import { dotted } from '@/ui/words';
import { postKind, type Post } from './portal';

type PostCardProps = {
  post: Post;
  /** Shows a picture large. */
  onPhoto: (url: string) => void;
};

/** What a club plans or has done. */
export function PostCard({ post, onPhoto }: PostCardProps) {
  const { t, locale } = useI18n();
  // Read through the hook, so the height of the wide picture is worked out again when the window
  // changes size, as on rotation.
  const { width } = useWindowDimensions();
  const { kind, title, heldOn, startsAt, endsAt, place, description, outcome, photos } = post;
  // An unknown kind gets a fallback from postKind, so label, icon and hue can be used without a
  // check.
  const { label, icon, hue } = postKind(kind);
  const [color] = HUES[hue];
  // Without a start there are no hours, even if an end is known. With a start alone the filter
  // drops the missing end, so one time stands there with no dash after it.
  const hours =
    startsAt &&
    [startsAt, endsAt]
      .filter(time => !!time)
      .map(time => clock(time!))
      .join('–');
  // Splitting off the first picture tells the three cases apart: none, exactly one, or several.
  // The strip still runs over all of photos, not over others, or the first picture would be
  // missing from it.
  const [photo, ...others] = photos;
  // A window 390 wide gives the single picture a height of 0.6 × 358 = 214.8, rounded to 215.
  return (
    <Card padded={false}>
      {photo && !others.length && (
        <Press accessibilityLabel={title} onPress={() => onPhoto(photo.url)}>
          <Image
            source={imageAt(photo.thumbnailUrl)}
            style={{ width: '100%', height: Math.round(0.6 * (width - 32)) }}
            contentFit="cover"
          />
        </Press>
      )}
      <View style={styles.words}>
        <View style={styles.line}>
          <Badge hue={hue} icon={icon} label={t(label)} />
        </View>
        <Text variant="headline">{title}</Text>
        <View style={styles.line}>
          <Icon name="clock" size={15} color={color} />
          <Text variant="footnote" tone="secondary" style={styles.when}>
            {dotted(shortDate(heldOn, locale), hours, place)}
          </Text>
        </View>
        {description && <Text variant="callout">{description}</Text>}
        {outcome && (
          <View style={[styles.line, styles.outcome]}>
            <Icon name="medal" size={17} color={HUES.orange[0]} />
            <Text variant="callout" style={styles.when}>
              {outcome}
            </Text>
          </View>
        )}
      </View>
      {others.length > 0 && (
        <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.strip}>
          {photos.map(({ id, url, thumbnailUrl }, index) => (
            <Press key={id} accessibilityLabel={`${title}, ${index + 1}`} onPress={() => onPhoto(url)}>
              <Image source={imageAt(thumbnailUrl)} style={styles.thumbnail} contentFit="cover" />
            </Press>
          ))}
        </ScrollView>
      )}
    </Card>
  );
}

/**
 * The 22 put after the orange is read as its opacity, about 13%, which works only while that
 * colour is written as a six-digit hex value.
 */
const styles = StyleSheet.create({
  words: { gap: space.sm, padding: space.lg },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  when: { flex: 1 },
  // Orange, thin enough for both grounds.
  outcome: { padding: space.md, borderRadius: radius.md, backgroundColor: `${HUES.orange[0]}22` },
  strip: { gap: space.sm, paddingHorizontal: space.lg, paddingBottom: space.lg },
  thumbnail: { width: 160, height: 120, borderRadius: radius.md },
});
