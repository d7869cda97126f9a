/*
 * Shows the school's fee figures above a grid of tiles that lead to the finance pages, with the
 * latest payments below. One dashboard query feeds the figures, the count on the payments tile and
 * the payment list. The tiles are drawn outside the Reading, so they can be used while the query
 * is loading or has failed. Taps on tiles, figures and the banner all navigate through go.
 */
import { useQuery } from '@tanstack/react-query';
import { router, type Href } from 'expo-router';
import { View } from 'react-native';
import { finance } from '@/client/endpoints/finance';
import { Banner } from '@/ui/Banner';
import { formatDate } from '@/ui/dates';
import type { IconName } from '@/ui/Icon';
import { formatBirr, formatBirrCompact } from '@/ui/money';
import { MoneyRow } from '@/ui/MoneyRow';
import { plural } from '@/ui/numbers';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';
import { Text } from '@/ui/Text';
import { Tile, TileGrid } from '@/ui/Tile';
import { space, type HueName } from '@/ui/tokens';
import { humanise, inOnePiece } from '@/ui/words';

/** Amounts are decimal texts of Birr. */
interface FinanceDashboard {
  /**
   * The money texts go straight to the formatters and nothing is calculated from them here. What
   * is outstanding is therefore shown as sent, not worked out as billed less collected.
   */
  billed: string;
  collected: string;
  /** In percent of what was billed. */
  collectionRate: number | string;
  outstanding: string;
  invoices: number;
  overdueValue: string;
  overdueCount: number;
  /** Receipts that families have sent and nobody has checked. */
  awaitingVerification: number;
  /**
   * MoneyIn draws these in the order they arrive while its heading promises the most recent first,
   * so the sorting has to be done before the data gets here.
   */
  recentPayments: {
    id: string;
    student: string;
    paymentNumber: string;
    method: string;
    paidOn: string;
    amount: string;
  }[];
  /**
   * Goes into the footer of MoneyIn together with paymentsValue. Neither is counted from
   * recentPayments, so the footer can speak of 40 payments above a list of five.
   */
  paymentsReceived: number;
  paymentsValue: string;
}

/**
 * The page is the last part of the route and also the React key, so it has to be unique. The text
 * 'payments' is compared again where the tile's count is set; renaming it in one place alone would
 * lose the count.
 */
const TILES: readonly [label: string, icon: IconName, hue: HueName, detail: string, page: string][] = [
  ['Paid & unpaid', 'people', 'blue', 'Who owes, and reminders', 'students'],
  ['Invoices', 'receipt', 'indigo', 'Bill, issue, chase', 'invoices'],
  ['Payments', 'card', 'green', 'Verify receipts', 'payments'],
  ['Fee setup', 'sliders', 'teal', 'What each year group pays', 'fees'],
  ['Refunds', 'refund', 'orange', 'Money going back', 'refunds'],
  ['Reports', 'chart', 'violet', 'Collection and ageing', 'reports'],
];

/**
 * Returns a handler instead of navigating at once, so go('invoices') can be called while rendering
 * and pushes /finance/invoices only on a tap. The cast to Href stops the compiler from checking
 * the route, so a misspelt page shows up only when it is tapped.
 */
const go = (page: string) => () => router.push(`/finance/${page}` as Href);

/** What the school has billed, what has come in, and the way to the desks of the fees office. */
export function FinanceHomeScreen() {
  const dashboard = useQuery({
    queryKey: ['finance', 'dashboard'],
    // Null is a valid answer here, not a failure: isEmpty catches it and the empty text explains
    // how the page fills up.
    queryFn: () => finance.dashboard<FinanceDashboard | null>(),
  });
  // Falls back to 0 while the query has no data and when the answer is null, so the payments tile
  // gets a number in each case.
  const waiting = dashboard.data?.awaitingVerification ?? 0;

  return (
    <Screen title="Finance" shows={[dashboard]}>
      <Text tone="secondary">What the school has billed, what has come in, and what is still owed.</Text>
      <Reading
        of={dashboard}
        loading={3}
        failed="Nothing to report yet"
        isEmpty={data => !data}
        empty={{
          icon: 'money',
          title: 'Nothing to report yet',
          detail: "Set fees and generate a term's invoices, and this fills in.",
        }}
      >
        {data => data && <Figures {...data} />}
      </Reading>
      <TileGrid>
        {TILES.map(([label, icon, hue, detail, page]) => (
          <Tile
            key={page}
            icon={icon}
            hue={hue}
            label={label}
            detail={detail}
            count={page === 'payments' ? waiting : undefined}
            onPress={go(page)}
          />
        ))}
      </TileGrid>
      {!!dashboard.data?.recentPayments.length && <MoneyIn {...dashboard.data} />}
    </Screen>
  );
}

/**
 * The count of unchecked receipts is used twice: 0 reads "nothing waiting" and leaves the banner
 * out, while 3 reads "receipts uploaded" and adds the banner, which leads to the same page as the
 * figure above it.
 */
function Figures(figures: FinanceDashboard) {
  // The rate is already in per cent and is printed as it comes: 62 gives "62% of" the billed sum,
  // so it must not be multiplied by 100.
  const { billed, collected, collectionRate, outstanding, invoices } = figures;
  const { overdueValue, overdueCount, awaitingVerification: waiting } = figures;
  return (
    <View style={{ gap: space.md }}>
      <StatRow>
        <Stat
          icon="money"
          label="Outstanding"
          value={formatBirrCompact(outstanding)}
          detail={`${invoices} invoices`}
          onPress={go('invoices')}
        />
        <Stat
          icon="trend"
          label="Collected"
          value={formatBirrCompact(collected)}
          detail={`${collectionRate}% of ${inOnePiece(formatBirrCompact(billed))}`}
        />
      </StatRow>
      <StatRow>
        <Stat
          icon="warning"
          label="Overdue"
          value={formatBirrCompact(overdueValue)}
          detail={`${overdueCount} past due`}
          onPress={go('reports')}
        />
        <Stat
          icon="check"
          label="To verify"
          value={waiting}
          detail={waiting ? 'receipts uploaded' : 'nothing waiting'}
          onPress={go('payments')}
        />
      </StatRow>
      {waiting > 0 && (
        <Banner
          tone="caution"
          title={`${plural(waiting, 'uploaded receipt')} nobody has looked at yet`}
          detail="None has reduced a family’s balance."
          action={{ label: 'Open the queue', onPress: go('payments') }}
        />
      )}
    </View>
  );
}

/**
 * Drawn only when there is at least one recent payment. The caller turns the length into a boolean
 * first, because a bare 0 would itself be rendered, which React Native does not allow outside a
 * Text.
 */
const MoneyIn = ({ recentPayments, paymentsReceived, paymentsValue }: FinanceDashboard) => (
  <Section
    title="Money in, most recent first"
    footer={`${paymentsReceived} payments totalling ${formatBirr(paymentsValue)}`}
  >
    {recentPayments.map(({ id, student, paymentNumber, method, paidOn, amount }) => (
      <MoneyRow
        key={id}
        icon="money"
        hue="green"
        title={student}
        detail={`${paymentNumber} · ${humanise(method)} · ${formatDate(paidOn)}`}
        value={formatBirr(amount)}
      />
    ))}
  </Section>
);
