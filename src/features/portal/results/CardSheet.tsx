import type { ReportCardPictures } from '@/features/results/cardPages';
import { CardPictures } from '@/features/results/CardPictures';
import { useI18n } from '@/i18n/app';
import { Reading, type ReadingState } from '@/ui/Reading';
import { Sheet } from '@/ui/Sheet';
import { StateView } from '@/ui/StateView';

interface CardSheetProps {
  pictures: ReadingState<ReportCardPictures>;
  title: string;
  /** Which term or year it is of. */
  subtitle: string;
  onClose: () => void;
}

/** The pages of a report card. */
export function CardSheet({ pictures, title, subtitle, onClose }: CardSheetProps) {
  const { t } = useI18n();
  return (
    <Sheet title={title} subtitle={subtitle} scroll={false} onClose={onClose}>
      <Reading of={pictures} loading={<StateView loading title={t('reportCard.drawing')} />}>
        {pages => <CardPictures pictures={pages} title={`${title} · ${subtitle}`} />}
      </Reading>
    </Sheet>
  );
}
