import { useI18n } from '@/i18n/app';
import { Button } from '@/ui/Button';
import { FormProblem } from '@/ui/FormProblem';

export type ShowMoreProps = {
  /** What `usePaged` gives, or `useNewest` as its `more`. */
  of: {
    hasNextPage: boolean;
    isFetchingNextPage: boolean;
    isFetchNextPageError: boolean;
    error: Error | null;
    fetchNextPage: () => unknown;
  };
};

/** Below a list of which only a part was read: reads more, for as long as there is more. */
export function ShowMore({ of: list }: ShowMoreProps) {
  const { t } = useI18n();
  if (!list.hasNextPage) return null;
  return (
    <>
      <FormProblem error={list.isFetchNextPageError ? list.error : null} />
      <Button
        variant="tinted"
        label={t('common.showMore')}
        busy={list.isFetchingNextPage}
        onPress={() => void list.fetchNextPage()}
      />
    </>
  );
}
