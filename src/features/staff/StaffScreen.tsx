/*
 * Lists the staff with a search and a filter by kind, under a few figures for the whole school.
 * Figures and list are separate queries, so filtering changes the list and leaves the figures
 * alone. What is typed passes through a delay into the list's key, and a new key fetches a new
 * list. Tapping a row opens that member's record in a sheet, with the rights of the viewer worked
 * out here and passed along.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { View } from 'react-native';
import { hr, type StaffMember } from '@/client/endpoints/hr';
import { useCan } from '@/shell/access';
import { Banner } from '@/ui/Banner';
import { ChipPick } from '@/ui/Chip';
import { LongList } from '@/ui/LongList';
import { formatBirr } from '@/ui/money';
import { plural } from '@/ui/numbers';
import { PersonRow } from '@/ui/PersonRow';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { SearchBar } from '@/ui/SearchBar';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';
import { space } from '@/ui/tokens';
import { useDebounced } from '@/ui/useDebounced';
import { useSheet } from '@/ui/useSheet';
import { dotted, inOnePiece } from '@/ui/words';
import { STAFF_KINDS, standingOf } from './staff';
import { StaffSheet } from './StaffSheet';

/**
 * Counts for the school as a whole; the search and the chosen kind do not enter into them.
 */
interface Summary {
  /** Records on file, with those who have left. */
  total: number;
  active: number;
  onLeave: number;
  leaveRequestsWaiting: number;
  contractsExpiring: number;
}

/** Everybody who works at the school, and on which terms. */
export function StaffScreen() {
  const can = useCan();
  // Without full sight of the payroll, `false` takes the place of the salary in a row's detail.
  const maySeePay = can('payroll:view', 'FULL');
  const [typed, setTyped] = useState('');
  // '' stands for everybody, as in the first chip.
  const [kind, setKind] = useState('');
  // Follows `typed` after a pause of 250 ms. The field shows `typed` at once, while the query uses
  // this, so a name typed quickly costs one request and not one for each letter.
  const search = useDebounced(typed, 250);
  // The key begins with 'hr', as the list's does, so a change that touches ['hr'] reaches both.
  const summary = useQuery({ queryKey: ['hr', 'dashboard'], queryFn: () => hr.dashboard<Summary>() });
  // Both filters are part of the key, so each combination is cached by itself and an answer for
  // one cannot appear under another.
  const list = useQuery({
    queryKey: ['hr', 'staff', kind, search],
    // An empty filter becomes undefined, so that it counts as not given instead of as a search for
    // ''.
    queryFn: () =>
      hr.staff<{ items: StaffMember[] }>({ category: kind || undefined, search: search || undefined }),
  });
  // Carries the tapped member into the sheet, which gets the list query beside it.
  const record = useSheet<StaffMember>();

  // The count above the list is that of the items received, so it follows the filters. Editing
  // asks for 'staff:update' at no particular level, whereas ending an employment asks for it in
  // full.
  return (
    <>
      <Screen title="Staff" shows={[summary, list]} gap="xl">
        {summary.data && <Overview {...summary.data} />}
        <View style={{ gap: space.md }}>
          <SearchBar placeholder="Name or staff number" value={typed} onChangeText={setTyped} />
          <ChipPick
            options={[{ value: '', label: 'Everybody' }, ...STAFF_KINDS]}
            value={kind}
            onChange={setKind}
          />
        </View>
        <Reading
          of={list}
          loading={8}
          empty={{
            icon: 'teacher',
            title: 'No staff here',
            detail:
              typed || kind
                ? 'Nothing matches those filters.'
                : 'A staff record is made when a person is added under People with a staff role.',
          }}
        >
          {({ items }) => (
            <Section title={plural(items.length, 'person')}>
              <LongList items={items}>
                {member => (
                  <PersonRow
                    name={member.person?.fullName ?? '—'}
                    photoUrl={member.person?.avatarUrl ?? null}
                    detail={dotted(
                      member.employeeNumber,
                      member.jobTitle,
                      member.department,
                      maySeePay && inOnePiece(formatBirr(member.basicSalary)),
                    )}
                    action={<Pill {...standingOf(member)} />}
                    onPress={() => record.open(member)}
                  />
                )}
              </LongList>
            </Section>
          )}
        </Reading>
      </Screen>
      {record.show((member, close) => (
        <StaffSheet
          member={member}
          list={list}
          mayEdit={can('staff:update')}
          mayEnd={can('staff:update', 'FULL')}
          onClose={close}
        />
      ))}
    </>
  );
}

/**
 * The large figure is the active staff and the total stands below it: 40 active among 52 records
 * reads "40" and "52 on record". The banner about contracts appears from one upwards, so a count
 * of zero takes no room.
 */
const Overview = ({ total, active, onLeave, leaveRequestsWaiting, contractsExpiring }: Summary) => (
  <>
    <StatRow>
      <Stat icon="people" hue="indigo" label="Staff" value={active} detail={`${total} on record`} />
      <Stat
        icon="calendar"
        hue="amber"
        label="On leave"
        value={onLeave}
        detail={`${leaveRequestsWaiting} asking`}
      />
    </StatRow>
    {contractsExpiring > 0 && (
      <Banner
        tone="caution"
        icon="hourglass"
        title={`${plural(contractsExpiring, 'contract')} ending soon`}
        detail="Renew or let them run out from each person's record."
      />
    )}
  </>
);
