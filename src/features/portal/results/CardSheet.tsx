import type { ReportCardPictures } from '@/features/results/cardPages';
import { useChild } from '@/features/portal/child';
import { CardPictures } from '@/features/results/CardPictures';
import { useI18n } from '@/i18n/app';
import { Reading, type ReadingState } from '@/ui/Reading';
import { Sheet } from '@/ui/Sheet';
import { StateView } from '@/ui/StateView';
import { dotted } from '@/ui/words';

/** What the phone calls a card that it keeps. A brother's or sister's must not take its place. */
export function useCardName(studentId: string, title: string, period: string) {
  const { child } = useChild(studentId);
  return dotted(title, period, child?.firstName);
}

interface CardSheetProps {
  studentId: string;
  pictures: ReadingState<ReportCardPictures>;
  title: string;
  /** Which term or year it is of. */
  subtitle: string;
  onClose: () => void;
}

/** The pages of a report card. */
export function CardSheet({ studentId, pictures, title, subtitle, onClose }: CardSheetProps) {
  const { t } = useI18n();
  const name = useCardName(studentId, title, subtitle);
  return (
    <Sheet title={title} subtitle={subtitle} scroll={false} onClose={onClose}>
      <Reading of={pictures} loading={<StateView loading title={t('reportCard.drawing')} />}>
        {pages => <CardPictures pictures={pages} title={name} />}
      </Reading>
    </Sheet>
  );
}
