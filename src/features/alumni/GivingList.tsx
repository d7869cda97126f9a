/*
 * Shows the totals of giving and below them a row for each gift or pledge. Reading hands over the
 * answer of the giving query, and GiftRow turns one entry into a line of money.
 */
import { formatDate } from '@/ui/dates';
import { LongList } from '@/ui/LongList';
import { formatBirr } from '@/ui/money';
import { MoneyRow } from '@/ui/MoneyRow';
import { fullName } from '@/ui/names';
import { Pill } from '@/ui/Pill';
import { Reading, type ReadingState } from '@/ui/Reading';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';
import { StateView } from '@/ui/StateView';
import { dotted, humanise, inOnePiece } from '@/ui/words';
import type { Gift, Giving } from './alumnus';

/**
 * The totals and the number of donors come with the answer and are not added up from the items.
 * They therefore stand above the empty state too.
 */
export const GivingList = ({ giving }: { giving: ReadingState<Giving> }) => (
  <Reading of={giving} strict>
    {({ items, totalReceived, totalPledged, donorCount }) => (
      <>
        <StatRow>
          <Stat icon="money" hue="green" label="Received" value={formatBirr(totalReceived)} />
          <Stat
            icon="clock"
            hue="amber"
            label="Pledged"
            value={formatBirr(totalPledged)}
            detail="Promised, not yet in"
          />
          <Stat icon="heart" hue="rose" label="Donors" value={donorCount} />
        </StatRow>
        {items.length === 0 ? (
          <StateView
            icon="heart"
            title="Nothing recorded"
            detail="A gift is recorded against a person even when it is shown anonymously — the school keeps an accurate record either way."
          />
        ) : (
          <Section title="What has come in, and what has been promised">
            <LongList items={items}>{gift => <GiftRow {...gift} />}</LongList>
          </Section>
        )}
      </>
    )}
  </Reading>
);

/**
 * Anonymity is tested before the name, so the name of an anonymous giver does not reach the title
 * even when the entry carries it. An entry without a person, or with an empty name, reads
 * 'Unnamed', and one without a purpose 'Unrestricted'. A pledge differs by its amber hue and its
 * pill.
 */
const GiftRow = ({ alumni, amount, purpose, method, isPledge, isAnonymous, receivedOn }: Gift) => (
  <MoneyRow
    icon="heart"
    hue={isPledge ? 'amber' : 'rose'}
    title={isAnonymous ? 'Anonymous' : fullName(alumni ?? {}) || 'Unnamed'}
    detail={dotted(purpose || 'Unrestricted', humanise(method), inOnePiece(formatDate(receivedOn)))}
    value={formatBirr(amount)}
    note={isPledge && <Pill tone="caution" label="Pledge" />}
  />
);
