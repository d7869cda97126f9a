/*
 * Lists the year groups with the plan and amount each one pays, and opens a sheet that sets both
 * for one group or several. One query feeds the whole page, while the ticks hold ids that are
 * matched against its rows to build the footer. A tap on a row and the footer button both pass an
 * array of rows to the same sheet, so SetPayment handles one group and many alike. A successful
 * save removes the ticks of the groups it covered and then closes the sheet.
 */
import { useQuery } from '@tanstack/react-query';
import { finance } from '@/client/endpoints/finance';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { formatBirr } from '@/ui/money';
import { MoneyRow } from '@/ui/MoneyRow';
import { plural } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { noYear } from '@/ui/schoolYear';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { TickBar } from '@/ui/TickBar';
import { useSheet } from '@/ui/useSheet';
import { useTicks } from '@/ui/useTicks';
import { inOnePiece } from '@/ui/words';
import { planOf, type FeeSetupRow } from './plans';
import { SetPayment } from './SetPayment';

interface FeeSetup {
  /** The open year; none before the school has opened one. */
  academicYear: { id: string; label: string } | null;
  items: FeeSetupRow[];
}

/** How each year group pays, and the exact amount of one payment. */
export function FeeSetupScreen() {
  const setup = useQuery({ queryKey: ['finance', 'fee-setup'], queryFn: () => finance.feeSetup<FeeSetup>() });
  const ticks = useTicks();
  // This callback reads the setup again and picks out the tapped groups by id, so it yields their
  // present plan and amount instead of what the page held at the tap. Without throwOnError a
  // failed refetch would still resolve, carrying the older cached data as if it were fresh.
  const payment = useSheet<FeeSetupRow[]>(async tapped => {
    const { data } = await setup.refetch({ throwOnError: true });
    const ids = tapped.map(({ gradeLevel }) => gradeLevel.id);
    // A group that is no longer in the answer drops out, so the result can be shorter than what
    // was tapped. The order is that of the answer.
    return data?.items.filter(({ gradeLevel }) => ids.includes(gradeLevel.id));
  });
  // Undefined until the first answer and null when no year is open; in both cases the footer and
  // the sheet stay away, as a save needs the id of a year.
  const year = setup.data?.academicYear;
  // Counts only ticked ids that have a row in the present data, so the number on the button equals
  // the number of rows passed to the sheet.
  const ticked = setup.data?.items.filter(({ gradeLevel }) => ticks.has(gradeLevel.id)) ?? [];

  return (
    <>
      <Screen
        title="Fee setup"
        shows={[setup]}
        footer={
          year &&
          ticked.length > 0 && (
            <TickBar>
              <Button variant="outline" label="Clear" onPress={ticks.clear} />
              <Button label={`Set payment for ${ticked.length}`} onPress={() => payment.open(ticked)} />
            </TickBar>
          )
        }
      >
        <Text tone="secondary">
          How each year group pays{year ? ` in ${year.label}` : ''}, and the exact amount of each payment.
          Families pay these amounts, whole, and nothing else.
        </Text>
        <Reading
          of={setup}
          isEmpty={({ academicYear, items }) => !!academicYear && !items.length}
          empty={{
            icon: 'school',
            title: 'No year groups yet',
            detail: 'Fees are set per year group. Add them first, under Curriculum.',
          }}
        >
          {({ academicYear, items }) =>
            academicYear ? (
              <>
                <NotSet count={items.filter(({ paymentPlan }) => !paymentPlan).length} />
                <Section title="Year groups" footer="Long-press to tick several and set them at once.">
                  {items.map(row => (
                    <YearGroup
                      key={row.gradeLevel.id}
                      row={row}
                      isTicked={ticks.has(row.gradeLevel.id)}
                      taps={ticks.row(row.gradeLevel.id, () => payment.open([row]))}
                    />
                  ))}
                </Section>
              </>
            ) : (
              <StateView {...noYear('Fees are set per academic year.')} />
            )
          }
        </Reading>
      </Screen>
      {year &&
        payment.show((rows, close) => (
          <SetPayment
            academicYearId={year.id}
            rows={rows}
            onClose={close}
            onSaved={() => {
              ticks.remove(rows.map(({ gradeLevel }) => gradeLevel.id));
              close();
            }}
          />
        ))}
    </>
  );
}

/**
 * A count of zero yields false, which React renders as nothing.
 */
const NotSet = ({ count }: { count: number }) =>
  count > 0 && (
    <Banner
      tone="caution"
      title={`${plural(count, 'year group has', 'year groups have')} no fees set`}
      detail="Their families cannot be billed until you set them. Tap a year group, or tick several and set them together."
    />
  );

type YearGroupProps = {
  row: FeeSetupRow;
  isTicked: boolean;
  /**
   * Derived from the hook itself, so the handlers expected here follow whatever ticks.row returns.
   */
  taps: ReturnType<ReturnType<typeof useTicks>['row']>;
};

/**
 * A tick outranks the plan in how the row looks: green when ticked, otherwise indigo with a plan
 * and amber without one. The yearly total and the amount are left out when they are null.
 */
function YearGroup({ row, isTicked, taps }: YearGroupProps) {
  const { gradeLevel, students, paymentPlan, itemised, yearTotal, amountPerPeriod } = row;
  // A plan wins over a price list: MONTHLY reads "Monthly" even where itemised is true, and
  // "Itemised list" needs a null plan.
  const plan = paymentPlan ? planOf(paymentPlan).label : itemised ? 'Itemised list' : 'Not set';
  return (
    <MoneyRow
      {...taps}
      icon={isTicked ? 'check' : 'school'}
      hue={isTicked ? 'green' : paymentPlan ? 'indigo' : 'amber'}
      title={gradeLevel.name}
      detail={`${plural(students, 'student')} · ${plan}${yearTotal ? ` · ${inOnePiece(formatBirr(yearTotal))} a year` : ''}`}
      value={amountPerPeriod ? formatBirr(amountPerPeriod) : undefined}
      accessory={!paymentPlan && <Pill label="Not set" tone="caution" />}
    />
  );
}
