import { useI18n } from '@/i18n/app';
import { Button } from '@/ui/Button';
import { FormProblem } from '@/ui/FormProblem';
import type { usePaged } from '@/ui/usePaged';

export type ShowMoreProps = { of: ReturnType<typeof usePaged<unknown>> };

/** Below a list that is read page by page: reads the next page, for as long as there is one. */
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
