/*
 * Lists the boarding houses as cards and opens the sheets that add a house, add a room, fill beds
 * or show residents. Each card only reports which button was pressed; the list above it owns the
 * sheets and passes them the house concerned. Sheets are drawn beside the list, not inside the
 * cards, so a card being redrawn does not disturb an open one.
 */
import type { UseQueryResult } from '@tanstack/react-query';
import { StyleSheet, View } from 'react-native';
import type { Hostel, HostelRoom } from '@/client/endpoints/wellbeing';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { plural } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { ProgressBar } from '@/ui/Progress';
import { Reading } from '@/ui/Reading';
import { oneOf } from '@/ui/schoolLists';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useSheet } from '@/ui/useSheet';
import { dotted, humanise } from '@/ui/words';
import { AddHouseSheet } from './AddHouseSheet';
import { AddRoomSheet } from './AddRoomSheet';
import { AllocateSheet } from './AllocateSheet';
import { ResidentsSheet } from './ResidentsSheet';

/**
 * Takes the whole query result rather than just the items, so that `Reading` can handle the states
 * before and besides success.
 */
type HousesProps = { houses: UseQueryResult<{ items: Hostel[] }>; mayWrite: boolean };

export function Houses({ houses, mayWrite }: HousesProps) {
  // One holder for each sheet. Adding a house needs no subject, while the other three are opened
  // with a house and hand that same value to the sheet they show.
  const adding = useSheet();
  const furnishing = useSheet<Hostel>();
  const filling = useSheet<Hostel>(oneOf(houses));
  const looking = useSheet<Hostel>();
  return (
    <>
      <Button variant="tinted" icon="plus" label="Add a house" onPress={adding.open} />
      <Reading
        of={houses}
        tellsFailure
        empty={{
          icon: 'buildings',
          title: 'No boarding houses yet',
          detail: 'Add a house, give it rooms, then put children in beds. A bed holds one child at a time.',
        }}
      >
        {({ items }) =>
          items.map(house => (
            <House
              key={house.id}
              house={house}
              onLook={() => looking.open(house)}
              onFurnish={() => furnishing.open(house)}
              onFill={() => filling.open(house)}
            />
          ))
        }
      </Reading>
      {adding.show((_, close) => (
        <AddHouseSheet onClose={close} />
      ))}
      {furnishing.show((house, close) => (
        <AddRoomSheet house={house} onClose={close} />
      ))}
      {filling.show((house, close) => (
        <AllocateSheet house={house} onClose={close} />
      ))}
      {looking.show((house, close) => (
        <ResidentsSheet house={house} mayMoveOut={mayWrite} onClose={close} />
      ))}
    </>
  );
}

/**
 * The callbacks take no arguments because the list has already bound each one to its house.
 */
type HouseProps = { house: Hostel; onLook: () => void; onFurnish: () => void; onFill: () => void };

/**
 * The counts steer the card: with no free beds the pill reads "Full" and "Fill beds" is disabled,
 * and with nobody in residence "Who sleeps here" is. The bar shows a percentage, so 18 of 24 beds
 * gives 75. A house without rooms has a capacity of 0, and the check on it avoids dividing by
 * zero, which would give NaN.
 */
function House({ house, onLook, onFurnish, onFill }: HouseProps) {
  const { name, kind, rooms, occupied, capacity, bedsLeft } = house;
  return (
    <Card gap="md">
      <View style={styles.top}>
        <View style={styles.words}>
          <Text variant="headline">{name}</Text>
          <Text variant="footnote" tone="secondary">
            {`${humanise(kind)} · ${plural(rooms.length, 'room')} · ${occupied} of ${capacity} beds taken`}
          </Text>
        </View>
        {bedsLeft > 0 ? <Pill tone="positive" label={`${bedsLeft} free`} /> : <Pill label="Full" />}
      </View>
      <ProgressBar value={capacity ? (100 * occupied) / capacity : 0} />
      {rooms.length > 0 && (
        <View style={{ gap: space.xs }}>
          {rooms.map(room => (
            <Text key={room.id} variant="footnote" tone="secondary">
              {describe(room)}
            </Text>
          ))}
        </View>
      )}
      <View style={styles.buttons}>
        <Button
          compact
          variant="plain"
          label="Who sleeps here"
          disabled={!occupied}
          style={styles.plain}
          onPress={onLook}
        />
        <Button compact variant="plain" label="Add a room" style={styles.plain} onPress={onFurnish} />
        <Button compact variant="tinted" label="Fill beds" disabled={!bedsLeft} onPress={onFill} />
      </View>
    </Card>
  );
}

/**
 * A room on no recorded floor passes a falsy value in that place instead of the words "floor" and
 * nothing after them. Three of four beds taken reads "3/4".
 */
const describe = ({ number, kind, floor, occupied, beds }: HostelRoom) =>
  dotted(`Room ${number}`, humanise(kind), floor && `floor ${floor}`, `${occupied}/${beds}`);

/**
 * `words` takes the width left over by the pill, so a long house name wraps instead of pushing the
 * pill off the card.
 */
const styles = StyleSheet.create({
  top: { flexDirection: 'row', alignItems: 'flex-start', gap: space.md },
  words: { flex: 1, gap: 2 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', gap: space.xs },
  // Without a ground of their own they begin where the words above them do.
  plain: { paddingHorizontal: 0 },
});
