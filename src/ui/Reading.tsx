import type { ReactNode } from 'react';
import { errorText } from '@/client/errorText';
import { isUnanswered } from '@/client/unanswered';
import { useI18n } from '@/i18n/app';
import { Banner } from '@/ui/Banner';
import { Failed, type FailedProps } from '@/ui/Failed';
import { SkeletonList } from '@/ui/Skeleton';
import { StateView, type StateViewProps } from '@/ui/StateView';

/** What `useQuery` and `usePaged` give. */
export interface ReadingState<Data> {
  data: Data | undefined;
  error: Error | null;
  isFetching: boolean;
  /** One that waits for an earlier answer has nothing to ask for yet. */
  isEnabled?: boolean;
  refetch: () => unknown;
}

export type ReadingProps<Data> = {
  of: ReadingState<Data>;
  /** Drawn instead of the data where there are no records; without it the data says so itself. */
  empty?: StateViewProps;
  /** How to tell, for data that is neither a list nor an answer with `items`. */
  isEmpty?: (data: Data) => boolean;
  /** Drawn while the first answer is awaited: this many rows, or something of the page's own. */
  loading?: number | ReactNode;
  /** What the page calls a refusal; the reason stands below it, and alone where no answer came. */
  failed?: string;
  /** What it calls any failure, where that is true without an answer, too. */
  unread?: string;
  /** A failure is told in a banner: for one part of a form. */
  inForm?: boolean;
  /** A failed re-read takes what is on screen away. Otherwise it stays. */
  strict?: boolean;
  /** A failed re-read is told above what stays on screen: for a page that people pull down to see what is new. */
  tellsFailure?: boolean;
  /** Absent where the data itself is drawn elsewhere. */
  children?: (data: Data) => ReactNode;
};

const hasNothing = (data: unknown) => {
  const items = Array.isArray(data) ? data : (data as { items?: unknown } | null)?.items;
  return Array.isArray(items) && items.length === 0;
};

/** What the school was asked for, once it is there; until then how the reading goes. */
export function Reading<Data>({
  of: { data, error, isFetching, refetch },
  empty,
  isEmpty = hasNothing,
  loading = 4,
  failed,
  unread,
  inForm = false,
  strict = false,
  tellsFailure = false,
  children,
}: ReadingProps<Data>) {
  const title = unread ?? (isUnanswered(error) ? undefined : failed);
  if (error && !isFetching && (strict || data === undefined)) {
    const Telling = inForm ? FailedBanner : Failed;
    return <Telling error={error} title={title} retry={refetch} />;
  }
  if (data === undefined) return typeof loading === 'number' ? <SkeletonList rows={loading} /> : loading;
  const failure = tellsFailure && error;
  if (empty && isEmpty(data)) {
    return failure ? <Failed error={failure} title={title} retry={refetch} /> : <StateView {...empty} />;
  }
  return (
    <>
      {failure && <FailedBanner error={failure} title={title} retry={refetch} />}
      {children?.(data)}
    </>
  );
}

/** Says in a line or two what could not be read, such as above older records. */
function FailedBanner({ error, title, retry }: FailedProps) {
  const { t } = useI18n();
  const reason = errorText(error, t);
  return (
    <Banner
      tone="critical"
      title={title ?? reason}
      detail={title && reason}
      action={{ label: t('common.retry'), onPress: retry }}
    />
  );
}

/** Several readings as one, for a page that needs them all: `of={together(years, classes)}`. */
export function together<Answers extends readonly unknown[]>(
  ...readings: { [Place in keyof Answers]: ReadingState<Answers[Place]> }
): ReadingState<Answers> {
  const missing = readings.filter(({ data }) => data === undefined);
  const awaited = missing.length ? missing : readings;
  const failed = awaited.find(({ error, isFetching }) => error && !isFetching);
  return {
    data: missing.length ? undefined : (readings.map(({ data }) => data) as unknown as Answers),
    error: failed?.error ?? null,
    isFetching: !failed && awaited.some(({ isFetching }) => isFetching),
    refetch: () =>
      Promise.all(awaited.filter(({ isEnabled }) => isEnabled !== false).map(({ refetch }) => refetch())),
  };
}
