import { Image } from 'expo-image';
import { ScrollView, View } from 'react-native';
import { useI18n } from '@/i18n/app';
import { space } from '@/ui/tokens';
import { picturesHtml, type ReportCardPictures } from './cardPages';
import { Paper, PaperActions, usePaperWidth } from './Paper';
import { usePaper } from './usePaper';

interface CardPicturesProps {
  pictures: ReportCardPictures;
  title: string;
}

/** The pages of a report card as pictures, to look at, print and share. */
export function CardPictures({ pictures: { pages }, title }: CardPicturesProps) {
  const { t } = useI18n();
  const width = usePaperWidth();
  const paper = usePaper(() => picturesHtml(pages, title), title, {
    printFailed: t('reportCard.downloadFailed'),
    pdfFailed: t('reportCard.downloadFailed'),
    saved: t('reportCard.saved'),
  });
  return (
    <View style={{ gap: space.md }}>
      <ScrollView
        maximumZoomScale={3}
        minimumZoomScale={1}
        bouncesZoom
        contentContainerStyle={{ gap: space.md }}
      >
        {pages.map(({ src, width: pixels, height }, index) => (
          <Paper key={src}>
            <Image
              source={{ uri: src }}
              contentFit="contain"
              accessibilityLabel={index ? undefined : title}
              style={{ width, height: Math.round((width * height) / pixels) }}
            />
          </Paper>
        ))}
      </ScrollView>
      <PaperActions
        paper={paper}
        note={t('reportCard.copyNote')}
        printLabel={t('reportCard.print')}
        saveLabel={t('reportCard.savePdf')}
      />
    </View>
  );
}
