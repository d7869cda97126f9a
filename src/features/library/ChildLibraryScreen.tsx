/*
 * Brings together a child's loans, fines and requests with a few suggested books. The child's own
 * library record decides when the page can show; the catalogue and the requests fill their parts
 * as they arrive. Pressing a suggestion lets a pupil ask for that book, while a family member is
 * taken to the finder. The loan figures open a sheet of what is out. Requests handles cancelling
 * and writes the new list into the cache entry that this screen reads.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useWindowDimensions } from 'react-native';
import { errorText } from '@/client/errorText';
import { portal } from '@/client/endpoints/app';
import {
  library,
  type LibraryHoldRequest,
  type LibraryItem,
  type LibraryLoan,
} from '@/client/endpoints/library';
import { notice } from '@/device/question';
import { childPage } from '@/features/portal/pages';
import { Siblings } from '@/features/portal/Siblings';
import { Pending } from '@/features/portal/Pending';
import { useI18n } from '@/i18n/app';
import { Button } from '@/ui/Button';
import { confirm } from '@/ui/confirm';
import { shortDate } from '@/ui/dates';
import { LongList } from '@/ui/LongList';
import { isZero, money } from '@/ui/money';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { Stat, StatRow } from '@/ui/Stat';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { TileGrid } from '@/ui/Tile';
import { LARGE, usePalette } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { dotted } from '@/ui/words';
import { AskForIt } from './AskForIt';
import { BookTile } from './BookTile';
import { canCancel, catalogueQuery, requestsQuery, requestStanding } from './borrowing';
import { suggestBooks } from './suggestBooks';

interface ChildLibrary {
  items: LibraryLoan[];
  /** `finesOwed` in Birr. */
  summary: { onLoan: number; overdue: number; finesOwed: string };
  /**
   * Goes to suggestBooks along with the catalogue, and may be null.
   */
  gradeLevelId: string | null;
}

/**
 * An overdue loan is still out, so both statuses count. Loans with any other status stay off the
 * sheet.
 */
const isOut = ({ status }: LibraryLoan) => status === 'ON_LOAN' || status === 'OVERDUE';

type ChildLibraryScreenProps = { studentId: string; isStudent: boolean };

/** What a child has borrowed and asked for, and what to read next. */
export function ChildLibraryScreen({ studentId, isStudent }: ChildLibraryScreenProps) {
  const { t } = useI18n();
  const { fontScale } = useWindowDimensions();
  // Everything below the siblings waits for this query. The two after it don't hold the page back:
  // without a catalogue the suggestions are missing, and the request section shows its own loading
  // or error state.
  const own = useQuery({
    queryKey: ['portal', 'library', studentId],
    queryFn: () => portal.library<ChildLibrary>(studentId),
  });
  const catalogue = useQuery(catalogueQuery);
  const requests = useQuery(requestsQuery(studentId));
  // Opened with a list that is already filtered, so LoansSheet draws what it is given.
  const loans = useSheet<LibraryLoan[]>();
  // Opened from the tiles for pupils only; for others a tile leads to the finder.
  const asking = useSheet<LibraryItem>();
  const openFinder = () => router.push(childPage(studentId, 'library-find'));

  return (
    <>
      <Screen title={t('library.title')} shows={[own, catalogue, requests]}>
        <Siblings studentId={studentId} />
        <Pending query={own}>
          {({ items, summary: { onLoan, overdue, finesOwed }, gradeLevelId }) => {
            // Until the catalogue is there this works on an empty list. The whole section, heading
            // included, is left out while there is nothing to suggest.
            const suggested = suggestBooks(catalogue.data?.items ?? [], gradeLevelId);
            // Both figures open this same list, so pressing the overdue one also shows loans that
            // are not late yet.
            const openLoans = () => loans.open(items.filter(isOut));
            return (
              <>
                {suggested.length > 0 && (
                  <Section plain title={t('library.suggested')} footer={t('library.suggestedFooter')}>
                    <TileGrid single={fontScale > LARGE}>
                      {suggested.map(book => (
                        <BookTile
                          key={book.id}
                          book={book}
                          onPress={isStudent ? () => asking.open(book) : openFinder}
                        />
                      ))}
                    </TileGrid>
                  </Section>
                )}
                <StatRow>
                  <Stat icon="book" label={t('library.onLoan')} value={onLoan} onPress={openLoans} />
                  <Stat
                    icon="warning"
                    label={t('library.overdue')}
                    value={overdue}
                    tone={overdue > 0 ? 'critical' : 'positive'}
                    onPress={openLoans}
                  />
                </StatRow>
                {!isZero(finesOwed) && <Fines amount={finesOwed} />}
                <Button variant="tinted" icon="books" label={t('library.seeAll')} onPress={openFinder} />
                <Section title={t('library.requests')}>
                  {requests.data ? (
                    <Requests studentId={studentId} requests={requests.data.items} />
                  ) : requests.error ? (
                    <Row title={errorText(requests.error, t)} />
                  ) : (
                    <StateView loading />
                  )}
                </Section>
              </>
            );
          }}
        </Pending>
      </Screen>
      {loans.show((out, close) => (
        <LoansSheet loans={out} onClose={close} />
      ))}
      {asking.show((book, close) => (
        <AskForIt book={book} studentId={studentId} onClose={close} />
      ))}
    </>
  );
}

/**
 * Rendered only when the sum is not zero. The amount is text in Birr and is formatted by money for
 * display.
 */
function Fines({ amount }: { amount: string }) {
  const { t } = useI18n();
  const { critical } = usePalette();
  return (
    <Section>
      <Row icon="money" iconTint={critical} title={t('library.fines')} value={money(amount)} />
    </Section>
  );
}

/**
 * Lists the requests and lets those be cancelled that canCancel allows. A press goes through
 * askAndCancel to cancel, which sends withdraw and turns a failure into a notice.
 */
function Requests({ studentId, requests }: { studentId: string; requests: readonly LibraryHoldRequest[] }) {
  const { t } = useI18n();
  const cache = useQueryClient();
  // Does the actual withdrawing. It is called through send inside cancel, so that its failure can
  // be caught there and shown as a dialog.
  const withdraw = useChange((id: string) => library.cancelRequest(studentId, id), {
    touches: [['library', 'requests']],
    // Reads the list again to see what became of the request. If it is there and can't be
    // cancelled any more, the answer is the whole list, which onDone can store like the answer of
    // cancelRequest. If it is still open or not in the list, the answer is false.
    lookUp: async id => {
      const now = await library.myRequests(studentId);
      return now.items.some(request => request.id === id && !canCancel(request)) && now;
    },
    // Stores the answer under the key from requestsQuery, the same one the screen reads, so the
    // rows redraw from it.
    onDone: answer => cache.setQueryData(requestsQuery(studentId).queryKey, answer),
  });
  // What the school refuses stands in a dialog until somebody has read it.
  const cancel = useChange((id: string) =>
    withdraw.send(id).catch(failure => void notice(t('library.title'), errorText(failure, t))),
  );
  // The title of the book goes into the question, so that somebody who pressed the wrong row can
  // notice it.
  const askAndCancel = async ({ id, item }: LibraryHoldRequest) => {
    const isSure = await confirm(
      t('library.cancelConfirm'),
      t('library.cancel'),
      t('library.keep'),
      item.title,
    );
    // Nothing is sent unless the question is answered with yes. Running it under the request's id
    // lets isBusyWith block that row alone while the others can still be pressed.
    if (isSure) cancel.run(id);
  };
  if (!requests.length) return <Row title={t('library.noRequests')} />;
  return (
    <LongList items={requests}>
      {request => {
        // The label is a translation key, not finished text, and has to pass through t.
        const { label, tone } = requestStanding(request);
        // A row without onPress can't be pressed. That is the case for requests that can no longer
        // be cancelled and for one whose cancelling is under way.
        return (
          <Row
            sentences
            title={request.item.title}
            detail={dotted(request.item.author, request.decisionNote) || undefined}
            accessory={<Pill label={t(label)} tone={tone} />}
            onPress={
              canCancel(request) && !cancel.isBusyWith(request.id)
                ? () => void askAndCancel(request)
                : undefined
            }
          />
        );
      }}
    </LongList>
  );
}

/**
 * Shows the open loans with their due days. The OVERDUE status decides both the critical tint and
 * the pill with the number of late days. The list can be empty, since the figures can be pressed
 * at zero too, and then a sentence takes its place.
 */
function LoansSheet({ loans, onClose }: { loans: readonly LibraryLoan[]; onClose: () => void }) {
  const { t, locale } = useI18n();
  const { accent, critical } = usePalette();
  return (
    <Sheet onClose={onClose} title={t('library.onLoan')}>
      {loans.length === 0 ? (
        <Text>{t('library.nothingOut')}</Text>
      ) : (
        <Section>
          {loans.map(({ id, status, dueOn, overdueDays, copy: { item } }) => (
            <Row
              key={id}
              icon="book"
              iconTint={status === 'OVERDUE' ? critical : accent}
              title={item.title}
              detail={dotted(item.author, t('library.due', { date: shortDate(dueOn, locale) }))}
              accessory={
                status === 'OVERDUE' && (
                  <Pill tone="critical" label={t('library.late', { count: overdueDays })} />
                )
              }
            />
          ))}
        </Section>
      )}
    </Sheet>
  );
}
