import { Image } from 'expo-image';
import { View } from 'react-native';
import { ZoomArea } from '@/device/ZoomArea';
import { useI18n } from '@/i18n/app';
import { space } from '@/ui/tokens';
import { picturesHtml, type ReportCardPictures } from './cardPages';
import { Paper, PaperActions } from './Paper';
import { usePaper } from './usePaper';

interface CardPicturesProps {
  pictures: ReportCardPictures;
  title: string;
}

/** The pages of a report card as pictures, to look at, print and share. They scroll: a sheet around them does not. */
export function CardPictures({ pictures: { pages }, title }: CardPicturesProps) {
  const { t } = useI18n();
  const paper = usePaper(() => picturesHtml(pages, title), title, {
    printFailed: t('reportCard.downloadFailed'),
    pdfFailed: t('reportCard.downloadFailed'),
    saved: t('reportCard.saved'),
  });
  return (
    <View style={{ flexShrink: 1, gap: space.md }}>
      <ZoomArea most={3}>
        <View style={{ gap: space.md }}>
          {pages.map(({ src, width, height }, index) => (
            <Paper key={src}>
              <Image
                source={{ uri: src }}
                contentFit="contain"
                // Drawn for the small size on screen, it would be a blur once enlarged.
                allowDownscaling={false}
                accessibilityLabel={index ? undefined : title}
                style={{ width: '100%', aspectRatio: width / height }}
              />
            </Paper>
          ))}
        </View>
      </ZoomArea>
      <PaperActions
        paper={paper}
        note={t('reportCard.copyNote')}
        printLabel={t('reportCard.print')}
        saveLabel={t('reportCard.savePdf')}
      />
    </View>
  );
}
