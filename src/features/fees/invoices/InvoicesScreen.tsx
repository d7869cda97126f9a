/*
 * Shows up to one page of a year's invoices below the year's totals, found by text and status, and
 * lets several be ticked for a joint step. The typed text is slowed down, then joins the status
 * and the year in the query key. Each answer carries the question that it was fetched for, so the
 * totals of the previous answer can stay in view while its rows are held back. The button for
 * generating and the footer for ticked invoices take turns: one shows only while nothing is
 * ticked, the other only while something is.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useState } from 'react';
import { path } from '@/client/adapter';
import { finance } from '@/client/endpoints/finance';
import { ChipPick } from '@/ui/Chip';
import { formatDate } from '@/ui/dates';
import { Fab } from '@/ui/Fab';
import { LongList } from '@/ui/LongList';
import { formatBirr, formatBirrCompact, invoiceStatusLabel } from '@/ui/money';
import { MoneyRow } from '@/ui/MoneyRow';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { noYear, useYears } from '@/ui/schoolYear';
import { Screen } from '@/ui/Screen';
import { SearchBar } from '@/ui/SearchBar';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';
import { isCurrentYear } from '@/ui/terms';
import { useDebounced } from '@/ui/useDebounced';
import { useSheet } from '@/ui/useSheet';
import { useTicks } from '@/ui/useTicks';
import { inOnePiece, onlyTheFirstOf, sentences } from '@/ui/words';
import { GenerateInvoices } from './GenerateInvoices';
import { INVOICE_TONE } from './invoiceTone';
import { TickedInvoices } from './TickedInvoices';

/**
 * One row of the list. Section, year group and term may each be null, and the row then falls back
 * or leaves that part out.
 */
export interface ListedInvoice {
  id: string;
  status: string;
  student: { name: string };
  invoiceNumber: string;
  section: string | null;
  gradeLevel: string | null;
  term: { name: string } | null;
  dueDate: string;
  /** Decimal texts of Birr. */
  total: string;
  balance: string;
}

/**
 * The totals are optional, and the row of figures is left out when an answer comes without them.
 */
interface InvoiceList {
  items: ListedInvoice[];
  /** Of the whole year, whatever is being looked for. */
  summary?: { billed: string; collected: string; outstanding: string; count: number };
}

/**
 * These are the words that the school is asked with, not a list of what a row's status can be:
 * ISSUED and PARTIALLY_PAID can be ticked below but have no chip of their own. The empty value
 * asks for every status.
 */
const FILTERS = [
  { value: '', label: 'Every status' },
  { value: 'DRAFT', label: 'Drafted' },
  { value: 'UNPAID', label: 'Unpaid' },
  { value: 'OVERDUE', label: 'Overdue' },
  { value: 'PAID', label: 'Paid' },
  { value: 'WAIVED', label: 'Waived' },
  { value: 'CANCELLED', label: 'Cancelled' },
] as const;

/** The statuses in which something can be done with several invoices at once. */
const TICKABLE = ['DRAFT', 'ISSUED', 'PARTIALLY_PAID', 'OVERDUE'];

/** The list is one page. */
const AT_MOST = 50;

/** The year's invoices: looked through, issued, chased and made. */
export function InvoicesScreen({ initialStatus = '' }: { initialStatus?: string }) {
  const [typed, setTyped] = useState('');
  // The given status is only the starting choice. Once the screen is open the chips decide, and a
  // changed prop doesn't move them.
  const [status, setStatus] = useState(initialStatus);
  // The field follows each key at once, while the query follows this copy, a quarter of a second
  // behind. Three letters typed quickly lead to one request for the whole word, not one for each
  // letter.
  const search = useDebounced(typed, 250);
  // The footer looks the ticked ids up among the rows now on show, so an invoice that a new search
  // has hidden isn't handed to the joint step, even if its id is still ticked.
  const ticks = useTicks();
  const generating = useSheet();

  const years = useYears();
  // Takes the current year, or the first in the list when none is current. With no years at all it
  // is undefined, which hides the Generate button and turns the empty message into the one about a
  // missing year.
  const year = years.data?.items.find(isCurrentYear) ?? years.data?.items[0];
  // The line break keeps the two parts apart, so a status can't be mistaken for the end of the
  // searched text. Looking for "abe" among the paid gives "abe", a line break and "PAID".
  const question = `${search}\n${status}`;
  const invoices = useQuery({
    queryKey: ['finance', 'invoices', search, status, year?.id],
    // The question is stored inside the answer, so it stays with it in the cache. Held outside, it
    // would already be the new one while the previous answer is still standing in.
    queryFn: async () => ({
      ...(await finance.invoices<InvoiceList>({ academicYearId: year?.id, search, status, limit: AT_MOST })),
      question,
    }),
    // The year's figures stay while something else is looked for; the rows are only shown for their own question.
    placeholderData: keepPreviousData,
  });
  const { summary, items } = invoices.data ?? {};
  // On a change from paid to overdue, the answer that stands in still carries the question for the
  // paid ones. The two differ, so the rows are undefined and the list doesn't show paid invoices
  // under the overdue chip, while the totals above remain.
  const rows = invoices.data?.question === question ? items : undefined;

  return (
    <>
      <Screen
        title="Invoices"
        shows={[invoices]}
        footer={
          ticks.ids.length > 0 && (
            <TickedInvoices ticks={ticks} invoices={(rows ?? []).filter(({ id }) => ticks.has(id))} />
          )
        }
      >
        {summary && (
          <StatRow>
            <Stat
              icon="receipt"
              label="Billed"
              value={formatBirrCompact(summary.billed)}
              detail={`${summary.count} invoices`}
            />
            <Stat icon="check" label="Collected" value={formatBirrCompact(summary.collected)} />
            <Stat icon="money" label="Owed" value={formatBirrCompact(summary.outstanding)} />
          </StatRow>
        )}
        <SearchBar value={typed} onChangeText={setTyped} placeholder="Invoice number, or a student's name" />
        <ChipPick options={FILTERS} value={status} onChange={setStatus} />
        <Reading
          of={{ ...invoices, data: rows }}
          empty={
            typed || status
              ? {
                  icon: 'receipt',
                  title: 'Nothing matches',
                  detail: 'Try a different search, or clear the status filter.',
                }
              : years.data && !year
                ? noYear('Invoices are made for the terms of a year.')
                : {
                    icon: 'receipt',
                    title: 'No invoices yet',
                    detail: 'Generate a term’s invoices once each year group’s fees are set.',
                  }
          }
        >
          {list => (
            <Section
              title={`${list.length} invoices`}
              footer={sentences(
                onlyTheFirstOf(list, AT_MOST),
                'Long-press to tick several, then issue the drafts or remind families together.',
              )}
            >
              <LongList items={list}>
                {invoice => (
                  <InvoiceRow
                    invoice={invoice}
                    isTicked={ticks.has(invoice.id)}
                    taps={ticks.row(invoice.id, () => router.push(path('/finance/invoices', invoice.id)), {
                      canTick: TICKABLE.includes(invoice.status),
                    })}
                  />
                )}
              </LongList>
            </Section>
          )}
        </Reading>
      </Screen>
      {year && !ticks.ids.length && <Fab label="Generate" onPress={() => generating.open()} />}
      {year &&
        generating.show((_, close) => (
          <GenerateInvoices yearId={year.id} terms={year.terms ?? []} onClose={close} />
        ))}
    </>
  );
}

type InvoiceRowProps = {
  invoice: ListedInvoice;
  isTicked: boolean;
  /**
   * Taken from what the ticks hook returns, so the props follow the hook when its handlers change.
   */
  taps: ReturnType<ReturnType<typeof useTicks>['row']>;
};

/**
 * The amount shown is what is still owed, or the full total once nothing is. A total of 4,000 with
 * a balance of 1,500 shows 1,500; with a balance of 0 it shows 4,000. The balance is a text, so it
 * is turned into a number for the comparison and passed on as it came.
 */
function InvoiceRow({ invoice, isTicked, taps }: InvoiceRowProps) {
  const { status, student, invoiceNumber, section, gradeLevel, term, dueDate, total, balance } = invoice;
  return (
    <MoneyRow
      {...taps}
      icon={isTicked ? 'check' : 'receipt'}
      hue={isTicked ? 'green' : 'indigo'}
      title={student.name}
      detail={`${invoiceNumber} · ${section ?? gradeLevel ?? ''}${term ? ` · ${term.name}` : ''} · due ${inOnePiece(formatDate(dueDate))}`}
      value={formatBirr(Number(balance) > 0 ? balance : total)}
      note={<Pill label={invoiceStatusLabel(status)} tone={INVOICE_TONE[status]} />}
    />
  );
}
