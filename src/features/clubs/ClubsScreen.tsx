/*
 * Lists clubs with a few totals above and category chips between, and opens sheets over the list
 * for starting a club or working on one. The chosen category feeds clubsQuery, whose key contains
 * it, so a tap on a chip switches to another cached answer, and the totals and the cards follow
 * together. A card passes its club's id to the sheet that opens, while the sheet for a new club
 * needs no value. What the user may do decides the wording and whether the button for a new club
 * is there.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { useCan } from '@/shell/access';
import { Card } from '@/ui/Card';
import { ChipPick } from '@/ui/Chip';
import { Fab } from '@/ui/Fab';
import { Flow } from '@/ui/Flow';
import { formatBirr } from '@/ui/money';
import { plural } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Stat, StatRow } from '@/ui/Stat';
import { Text } from '@/ui/Text';
import { useSheet } from '@/ui/useSheet';
import { humanise } from '@/ui/words';
import { CATEGORIES, clubsQuery, meetingLine, placesLine, type ListedClub } from './club';
import { ClubDesk } from './ClubDesk';
import { ClubFormSheet } from './ClubFormSheet';

/** What runs outside lessons: all clubs for the office, the own ones for those who run them. */
export function ClubsScreen() {
  const can = useCan();
  // Only the title, the introduction and the empty text depend on this. The request is the same
  // either way, so the narrowing to a person's own clubs does not happen on this screen.
  const seesAll = can('club:view', 'FULL');
  // The starting value is that of the All chip, for which clubsQuery sends no category. The chips
  // take the first five entries of CATEGORIES, so clubs of the last two kinds are found under All.
  const [category, setCategory] = useState('');
  const clubs = useQuery(clubsQuery(category));
  const starting = useSheet();
  // Holds the id rather than the club, so what the list knew at the time of the tap is not carried
  // into the sheet.
  const looking = useSheet<string>();

  return (
    <>
      <Screen title={seesAll ? 'Clubs' : 'My clubs'} shows={[clubs]} gap="lg">
        <Text variant="footnote" tone="secondary">
          {seesAll
            ? 'What runs outside lessons, who is in it, and what they have done.'
            : 'The clubs you run: their members, who is asking to join, and what they have done.'}
        </Text>
        {clubs.data && <Figures clubs={clubs.data.items} />}
        <ChipPick
          options={[{ value: '', label: 'All' }, ...CATEGORIES.slice(0, 5)]}
          value={category}
          onChange={setCategory}
        />
        <Reading
          of={clubs}
          strict
          empty={
            seesAll
              ? {
                  icon: 'star',
                  title: 'No clubs yet',
                  detail:
                    'Start one, give it a place and a time, then add members. Where a club has a capacity the system will not let you go over it.',
                }
              : {
                  icon: 'star',
                  title: 'You are not running a club',
                  detail:
                    'When the school puts you in charge of a club, it appears here with its members, its applications and what it has done.',
                }
          }
        >
          {({ items }) =>
            items.map(club => <ClubCard key={club.id} club={club} onPress={() => looking.open(club.id)} />)
          }
        </Reading>
      </Screen>
      {can('club:create') && <Fab label="Start a club" onPress={starting.open} />}
      {starting.show((_, close) => (
        <ClubFormSheet onClose={close} />
      ))}
      {looking.show((id, close) => (
        <ClubDesk id={id} onClose={close} />
      ))}
    </>
  );
}

/**
 * Adds up the clubs it is given, so with a category chosen the totals cover that category alone.
 * Somebody in two clubs counts as two memberships. Clubs with 30, 20 and 11 members and null, 0
 * and 4 places left give 3 clubs, 61 memberships and 1 full: null means no limit and must not
 * count as full, hence the strict comparison with 0.
 */
const Figures = ({ clubs }: { clubs: readonly ListedClub[] }) => (
  <StatRow>
    <Stat icon="star" hue="pink" label="Clubs" value={clubs.length} />
    <Stat
      icon="students"
      hue="indigo"
      label="Memberships"
      value={clubs.reduce((sum, { memberCount }) => sum + memberCount, 0)}
    />
    <Stat
      icon="warning"
      hue="amber"
      label="Full"
      value={clubs.filter(({ placesLeft }) => placesLeft === 0).length}
    />
  </StatRow>
);

/**
 * Null has to be told apart from 0 here too: null gives "No limit", 0 gives "Full", and 4 gives "4
 * places left". The fee arrives as text, so it is turned into a number before the comparison;
 * "0.00" is a non-empty string, yet shows no fee.
 */
function ClubCard({ club, onPress }: { club: ListedClub; onPress: () => void }) {
  const { name, category, description, memberCount, placesLeft, feePerTerm, isActive } = club;
  return (
    <Card padded={false}>
      <Row
        icon="star"
        hue="pink"
        title={name}
        detail={`${humanise(category)} · ${plural(memberCount, 'member')}\n${meetingLine(club)}`}
        onPress={onPress}
        below={
          <>
            {description && (
              <Text variant="footnote" tone="secondary">
                {description}
              </Text>
            )}
            <Flow>
              {placesLeft === null ? (
                <Pill label="No limit" />
              ) : placesLeft === 0 ? (
                <Pill tone="caution" label="Full" />
              ) : (
                <Pill tone="positive" label={placesLine(placesLeft)} />
              )}
              {Number(feePerTerm) > 0 && <Pill tone="accent" label={`${formatBirr(feePerTerm)} a term`} />}
              {!isActive && <Pill label="Not running" />}
            </Flow>
          </>
        }
      />
    </Card>
  );
}
