/*
 * Lets the user tick pupils of one class, with the chosen ids held by the parent. The present year
 * leads to its classes, the shown class to its roster, and each new roster is reported through
 * `onChange` as a fresh choice or a trimmed one. Ticks and the All and None buttons go through
 * `pick`, which also notes whether somebody was left out. Changing class clears the choice before
 * the next roster arrives.
 */
import { useQuery } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useState } from 'react';
import { View } from 'react-native';
import { academic } from '@/client/endpoints/academic';
import { Button } from '@/ui/Button';
import { ChipPick } from '@/ui/Chip';
import { optionsOf, toggled } from '@/ui/lists';
import { LongList } from '@/ui/LongList';
import { fullName } from '@/ui/names';
import { Row } from '@/ui/Row';
import { useClasses, usePresentYear } from '@/ui/schoolYear';
import { SearchBar } from '@/ui/SearchBar';
import { Section } from '@/ui/Section';
import { SkeletonList } from '@/ui/Skeleton';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChosen } from '@/ui/useChosen';

export type RosterPickProps = {
  /** The ids of the chosen pupils. */
  value: readonly string[];
  onChange: (value: string[]) => void;
  /** Pupils who are left out of the roster entirely. */
  unavailable?: ReadonlySet<string>;
};

/** Chooses several pupils of one class of the current year, beginning with the whole class. */
export function RosterPick({ value, onChange, unavailable }: RosterPickProps) {
  const [search, setSearch] = useState('');

  const year = usePresentYear();
  const classes = useClasses(year.data?.id);
  const [shown, choose] = useChosen(classes.data);
  /** Somebody of this class was left out: another reading of it ticks nobody by itself. */
  const [isPicked, setPicked] = useState(false);
  const roster = useQuery({
    queryKey: ['academic', 'roster', shown?.id],
    // The query is enabled only once a class is shown, so `shown` is there when this runs.
    queryFn: () => academic.roster(shown!.id),
    enabled: !!shown,
  });

  // Empty until the roster has come. The count, the buttons and the ticks all work on this list,
  // without those who are unavailable.
  const pupils = (roster.data?.students ?? []).filter(({ id }) => !unavailable?.has(id));
  const all = pupils.map(({ id }) => id);
  // Every choice made by hand passes here. In a class of 24, a choice of 23 or of none marks it as
  // picked, and ticking all 24 again lifts the mark.
  const pick = (ids: string[]) => {
    setPicked(ids.length < all.length);
    onChange(ids);
  };
  // An effect event sees the latest `value` and pupils without making the effect depend on them;
  // otherwise each tick would set it off again. Say 23 of 24 are chosen and a re-read brings a
  // 25th pupil: the 23 stay and the new one is not ticked. Had nobody been left out, all 25 would
  // be chosen.
  const takeUp = useEffectEvent(() => onChange(isPicked ? value.filter(id => all.includes(id)) : all));
  // Waits for data, since the empty list before it would be reported as a choice of nobody. A
  // re-read that brings the same roster keeps the same object and changes nothing.
  useEffect(() => {
    if (roster.data) takeUp();
  }, [roster.data]);

  /** Nobody of the former class stays chosen, unseen, while the pupils of this one come, or where they don't. */
  const openClass = (id: string) => {
    // Opening the class already shown must not clear the choice: its roster would not change, so
    // nothing would tick the pupils again.
    if (id === shown?.id) return;
    onChange([]);
    setPicked(false);
    choose(id);
  };

  // A year of null is an answer, while undefined is still awaited and goes on to the skeleton
  // below. `isLoadingError` holds only where no classes were ever read, so a failed re-read leaves
  // the roster on screen.
  if (year.data === null || classes.isLoadingError || classes.data?.length === 0) {
    return <StateView icon="students" title="No classes for this year yet" />;
  }
  if (!shown) return <SkeletonList />;

  const query = search.trim().toLowerCase();
  // The search narrows only what is listed; All, None and the count still concern the whole class.
  // An empty query is part of every name and so lists everybody.
  const listed = pupils.filter(pupil => fullName(pupil).toLowerCase().includes(query));
  const toggle = (id: string) => pick(toggled(value, id));

  return (
    <View style={{ gap: space.md }}>
      <ChipPick options={optionsOf(classes.data)} value={shown.id} onChange={openClass} />
      <SearchBar value={search} onChangeText={setSearch} placeholder="Find one" />
      <View style={{ flexDirection: 'row', alignItems: 'center', marginRight: -space.md }}>
        <Text variant="subhead" tone="secondary" style={{ flex: 1 }}>
          {`${value.length} of ${pupils.length} chosen`}
        </Text>
        <Button
          variant="plain"
          label="All"
          disabled={!roster.data}
          style={{ paddingHorizontal: space.md }}
          onPress={() => pick(all)}
        />
        <Button
          variant="plain"
          label="None"
          disabled={!roster.data}
          style={{ paddingHorizontal: space.md }}
          onPress={() => pick([])}
        />
      </View>
      {roster.isPending ? (
        <SkeletonList />
      ) : listed.length === 0 ? (
        <Text variant="callout" tone="secondary">
          {query ? 'Nobody in this class matches that.' : 'This class has nobody in it.'}
        </Text>
      ) : (
        <Section>
          <LongList items={listed}>
            {pupil => {
              const chosen = value.includes(pupil.id);
              return (
                <Row
                  sentences
                  icon={chosen ? 'check' : 'person'}
                  hue={chosen ? 'green' : 'slate'}
                  title={fullName(pupil)}
                  detail={pupil.studentNumber}
                  selected={chosen}
                  onPress={() => toggle(pupil.id)}
                />
              );
            }}
          </LongList>
        </Section>
      )}
    </View>
  );
}
