/*
 * Offers a term's report card in two ways: as pages in a sheet and as a PDF. Both draw on one
 * query for the pictures, which begins when the panel appears, so opening the sheet starts no
 * request of its own. The figures and the verification code come from the card passed in and show
 * without waiting for the pictures.
 */
import { useQuery } from '@tanstack/react-query';
import { StyleSheet, View } from 'react-native';
import { portal } from '@/client/endpoints/portal';
import { sharePdf } from '@/device/paper';
import { picturesHtml, type ReportCardPictures } from '@/features/results/cardPages';
import { useI18n } from '@/i18n/app';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Card } from '@/ui/Card';
import { IconBadge } from '@/ui/Icon';
import { Pill } from '@/ui/Pill';
import { Text } from '@/ui/Text';
import { useToast } from '@/ui/toast';
import { HUES, space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { dotted } from '@/ui/words';
import { CardSheet, useCardName } from './CardSheet';
import { KEPT, type TermCard } from './reportCard';

interface ReportCardPanelProps {
  studentId: string;
  termId: string;
  /** The term with its year. */
  heading: string;
  /**
   * Has a card of its own inside: the counts of subjects are read from card.card, the total and
   * the verification from the outer object.
   */
  card: TermCard;
}

/** A term's report card, to look at and to keep. */
export function ReportCardPanel({ studentId, termId, heading, card }: ReportCardPanelProps) {
  const { t } = useI18n();
  const toast = useToast();
  // Goes both into the PDF's markup and to sharePdf. CardSheet builds its name from the same title
  // and heading, so the two ways of keeping a card agree.
  const name = useCardName(studentId, t('reportCard.title'), heading);
  const sheet = useSheet();
  // The key holds the pupil and the term, as pictures cached under less could turn up on another
  // child's or another term's panel.
  const pictures = useQuery({
    queryKey: ['portal', 'card-image', studentId, termId],
    queryFn: () => portal.reportCardImage<ReportCardPictures>(studentId, termId),
    ...KEPT,
  });
  // The toast names the place only when sharePdf gives one back; otherwise the download ends
  // without a message.
  const download = useChange(
    async () => {
      // Pictures already read are used as they are, and only without them is the read tried again.
      // By default refetch resolves with the error instead of throwing it, so it is thrown here to
      // make the change fail.
      const { data, error } = pictures.data ? pictures : await pictures.refetch();
      if (!data) throw error;
      const place = await sharePdf(picturesHtml(data.pages, name), name);
      if (place) toast.info(t('reportCard.saved'), place);
    },
    { failed: t('reportCard.downloadFailed') },
  );
  const { subjectsPassed: passed, subjectsFailed: failed } = card.card;
  const { total, verification } = card;

  // The two digits added to the colour are its alpha in hex: 33 is 51 of 255, or 20%. This works
  // only while the hue is a six-digit hex colour.
  return (
    <Card style={[styles.panel, { borderColor: `${HUES.violet[0]}33` }]}>
      <View style={styles.head}>
        <IconBadge icon="medal" hue="violet" size={46} />
        <View style={styles.name}>
          <Text variant="headline">{t('reportCard.title')}</Text>
          <Text variant="footnote" tone="secondary">
            {heading}
          </Text>
        </View>
        <Pill tone="positive" icon="check" label={t('reportCard.ready')} />
      </View>
      <Text variant="subhead" tone="secondary">
        {dotted(t('reportCard.passedFailed', { passed, failed }), total && t('reportCard.total', total))}
      </Text>
      <ButtonPair>
        <Button variant="tinted" icon="eye" label={t('reportCard.view')} onPress={() => sheet.open()} />
        <Button
          icon="download"
          label={t('reportCard.download')}
          busy={download.busy}
          onPress={() => download.run()}
        />
      </ButtonPair>
      {verification && (
        <Text variant="footnote" tone="tertiary" style={{ textAlign: 'center' }}>
          {t('reportCard.verify', { code: verification.code })}
        </Text>
      )}
      {sheet.show((_, close) => (
        <CardSheet
          studentId={studentId}
          pictures={pictures}
          title={t('reportCard.title')}
          subtitle={heading}
          onClose={close}
        />
      ))}
    </Card>
  );
}

const styles = StyleSheet.create({
  panel: { gap: space.md, borderWidth: 1 },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  name: { flex: 1, gap: 2 },
});
