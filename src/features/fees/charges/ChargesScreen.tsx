/*
 * Lists one school year's extra charges under two money totals, narrows them by status and opens a
 * sheet for making a new one. A single query, keyed by the chosen year, feeds the totals, the
 * count on the "All" chip and the cards. The status filter works on the answer already here, so
 * changing it asks nothing of the school. Pressing a card and saving the sheet both lead to the
 * same navigation, to the page of one charge.
 */
import { useQuery } from '@tanstack/react-query';
import { router, type Href } from 'expo-router';
import { useState } from 'react';
import { path } from '@/client/adapter';
import { ChipPick } from '@/ui/Chip';
import { Fab } from '@/ui/Fab';
import { LongList } from '@/ui/LongList';
import { formatBirr } from '@/ui/money';
import { Reading } from '@/ui/Reading';
import { FadeIn } from '@/ui/Rise';
import { useChosenYear } from '@/ui/schoolYear';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';
import { Text } from '@/ui/Text';
import { useSheet } from '@/ui/useSheet';
import { YearChips } from '@/ui/YearChips';
import { chargesQuery, totalsOf } from './charge';
import { ChargeCard } from './ChargeCard';
import { ChargeSheet } from './ChargeSheet';

/**
 * These values must match the status texts of a FeeCharge exactly, because a card is kept by plain
 * comparison. The "All" choice is added while rendering, since its label carries a count that
 * changes.
 */
const STATUSES = [
  { value: 'SENT', label: 'Sent' },
  { value: 'DRAFT', label: 'Draft' },
  { value: 'CANCELLED', label: 'Cancelled' },
] as const;

/**
 * The cast goes past the router's own route types, so the compiler won't report it here if this
 * route is renamed.
 */
const open = (id: string) => router.push(path`/finance/charges/${id}` as Href);

/** What the school asks of families beside the fees. */
export function ChargesScreen() {
  // Empty means no filter. Both the emptiness test and the list filter let every charge through on
  // that value, and the two conditions have to stay the same, or an empty list could show without
  // its message.
  const [status, setStatus] = useState('');
  const creating = useSheet<string>();
  const { years, yearId, setYearId } = useChosenYear();
  // Held back until the query for the years has settled, in success or failure. Without the wait,
  // a request could go out before the year is known and be cached under an undefined year.
  const charges = useQuery({ ...chargesQuery(yearId), enabled: !years.isPending });
  const all = charges.data?.items ?? [];
  // Taken over all charges of the year, not the filtered ones, so the figures stand still when a
  // chip is pressed. A sent charge expecting 1,000 with 400 collected and a cancelled one with 50
  // collected give 450 collected and 600 still to collect: cancelled money counts as received but
  // nothing more is awaited from it.
  const { collected, toCollect } = totalsOf(all);

  return (
    <>
      <Screen title="Extra payments" shows={[charges]}>
        <Text tone="secondary">
          Money asked of families on top of fees: a T-shirt, a trip, an exam fee. Families pay it on their
          fees page.
        </Text>
        <YearChips years={years.data?.items} selected={yearId} onChange={setYearId} />
        {charges.data && (
          <StatRow>
            <Stat icon="check" hue="green" label="Collected" value={formatBirr(collected)} />
            <Stat icon="money" hue="orange" label="Still to collect" value={formatBirr(toCollect)} />
          </StatRow>
        )}
        <ChipPick
          options={[{ value: '', label: `All · ${all.length}` }, ...STATUSES]}
          value={status}
          onChange={setStatus}
        />
        <Reading
          of={charges}
          isEmpty={({ items }) => !items.some(charge => !status || charge.status === status)}
          empty={
            all.length
              ? { icon: 'sparkles', title: 'Nothing here', detail: 'No payment matches this filter.' }
              : {
                  icon: 'sparkles',
                  title: 'No extra payments yet',
                  detail: 'Set one up for a T-shirt, a trip or anything families pay for on top of fees.',
                }
          }
        >
          {({ items }) => (
            <Section plain>
              <LongList items={items.filter(charge => !status || charge.status === status)}>
                {(charge, index) => (
                  <FadeIn index={index} style={{ marginBottom: 10 }}>
                    <ChargeCard charge={charge} onPress={() => open(charge.id)} />
                  </FadeIn>
                )}
              </LongList>
            </Section>
          )}
        </Reading>
      </Screen>
      <Fab label="New" onPress={() => creating.open(yearId)} />
      {creating.show((chosenYear, close) => (
        <ChargeSheet chosenYear={chosenYear} onClose={close} onSaved={open} />
      ))}
    </>
  );
}
