/*
 * Draws the receipt of a payment: a preview when the file is an image, and for every type a row
 * that opens it. Without a file id nothing is fetched and a row says that there is no receipt.
 */
import { useQuery } from '@tanstack/react-query';
import { Image } from 'expo-image';
import { approvals } from '@/client/endpoints/app';
import { errorText } from '@/client/errorText';
import { useI18n } from '@/i18n/app';
import { imageAt } from '@/ui/imageAt';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { useOpenLink } from '@/ui/useOpenLink';

/** What a family has sent as proof of its payment. */
export function Receipt({ fileId }: { fileId: string | null }) {
  const { t } = useI18n();
  const openLink = useOpenLink();
  const file = useQuery({
    queryKey: ['file', fileId],
    // The assertion rests on `enabled`, which keeps the query from running for a null or empty id.
    queryFn: () => approvals.file(fileId!),
    enabled: !!fileId,
  });
  // A disabled query is pending but not loading. Testing isPending instead would leave the spinner
  // up for good when fileId is null.
  if (file.isLoading) return <StateView loading />;
  // Reached without an id or after a failed first read; fileId tells the two apart.
  if (!file.data) {
    return (
      <Section title={t('approvals.receipt')}>
        <Row title={fileId ? errorText(file.error, t) : t('approvals.noReceipt')} />
      </Section>
    );
  }
  const { url, mimeType, originalName } = file.data;
  return (
    <Section title={t('approvals.receipt')}>
      {mimeType.startsWith('image/') && (
        <Image
          source={imageAt(url)}
          accessible
          accessibilityLabel={t('approvals.receipt')}
          contentFit="contain"
          transition={150}
          style={{ width: '100%', height: 320 }}
        />
      )}
      <Row
        icon="safari"
        title={t('approvals.openReceipt')}
        detail={originalName}
        onPress={() => openLink(url, t('approvals.openReceipt'))}
      />
    </Section>
  );
}
