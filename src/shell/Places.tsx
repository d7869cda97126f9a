/*
 * Draws one menu section under its heading, people first in a flowing row and then the remaining
 * places in a grid. Both kinds of entry push the route that routeFor makes of their href. The
 * caller passes in labels ready to show and the count of tiles above, so the entrance order runs
 * on from section to section.
 */
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { featureOf, routeFor, type NavItem } from '@/shell/menu';
import { Avatar } from '@/ui/Avatar';
import { Flow } from '@/ui/Flow';
import { Press } from '@/ui/Press';
import { FadeIn } from '@/ui/Rise';
import { Text } from '@/ui/Text';
import { Tile, TileGrid } from '@/ui/Tile';
import { radius, space, usePalette } from '@/ui/tokens';

interface PlacesProps {
  /**
   * An empty string leaves the heading out altogether.
   */
  heading: string;
  items: NavItem[];
  /** How many tiles stand above these, which enter after them. */
  tilesBefore: number;
}

/** One section of the menu: a parent's children as people, everything else as tiles. */
export function Places({ heading, items, tilesBefore }: PlacesProps) {
  // An item lands in exactly one of the two lists, and an empty list draws no container. With 4
  // tiles above, the first tile here enters with index 5.
  const people = items.filter(({ person }) => person);
  const tiles = items.filter(({ person }) => !person);
  return (
    <View style={{ gap: space.md }}>
      {heading !== '' && (
        <Text variant="title3" accessibilityRole="header" style={{ paddingHorizontal: space.xs }}>
          {heading}
        </Text>
      )}
      {people.length > 0 && (
        <Flow>
          {people.map(child => (
            <Person key={child.href} child={child} />
          ))}
        </Flow>
      )}
      {tiles.length > 0 && (
        <TileGrid>
          {tiles.map(({ href, label }, index) => (
            <FadeIn key={href} index={tilesBefore + index + 1} style={styles.tile}>
              <PlaceTile href={href} label={label} />
            </FadeIn>
          ))}
        </TileGrid>
      )}
    </View>
  );
}

/** Apart from the list, so that a tile which stays while somebody types is not drawn again. */
function PlaceTile({ href, label }: { href: string; label: string }) {
  // Takes two strings instead of the item because Explore copies its items on each render: a new
  // object would look like a change, equal strings do not.
  return <Tile {...featureOf(href)} label={label} onPress={() => router.push(routeFor(href))} />;
}

function Person({ child: { href, label, person } }: { child: NavItem }) {
  const palette = usePalette();
  // The full name is read aloud and given to the avatar, while the card shows the menu's label. A
  // missing or empty name falls back to that label.
  const name = person?.name || label;
  return (
    <Press
      accessibilityLabel={name}
      onPress={() => router.push(routeFor(href))}
      style={[styles.person, { backgroundColor: palette.surface }]}
    >
      <Avatar name={name} uri={person?.photoUrl} size={52} />
      <Text variant="subhead" numberOfLines={1} style={{ fontWeight: '600' }}>
        {label}
      </Text>
    </Press>
  );
}

const styles = StyleSheet.create({
  person: {
    minWidth: 104,
    alignItems: 'center',
    gap: space.sm,
    paddingVertical: 16,
    paddingHorizontal: 12,
    borderRadius: radius.lg,
    borderCurve: 'continuous',
  },
  tile: { flexGrow: 1 },
});
