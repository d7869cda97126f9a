/*
 * Guides the office through putting the forwarding app on the school's phone, in two steps:
 * install, then pair. It holds no state and does not check that the install took place; the footer
 * button simply calls onPair, and the caller decides what follows.
 */
import { WEB_URL } from '@/client/server';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { QrCode } from '@/ui/QrCode';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { ShareButton } from '@/ui/ShareButton';
import { Sheet } from '@/ui/Sheet';
import { useOpenLink } from '@/ui/useOpenLink';

/** How the app that forwards the bank’s messages comes onto the school’s payment phone. */
export function GetAppSheet({ onClose, onPair }: { onClose: () => void; onPair: () => void }) {
  const openLink = useOpenLink();
  // Built once so that the QR code, the shared text and the button that opens it here all carry
  // the same address. The code suits the payment phone itself, while sharing and opening work from
  // the device that shows this sheet.
  const link = `${WEB_URL}/downloads/vorl-payment-forwarder.apk`;
  return (
    <Sheet
      onClose={onClose}
      title="Set up the payment phone"
      subtitle="An Android phone that stays at school, plugged in and online, with the SIM that gets the bank’s messages."
      footer={<Button label="It’s installed — show the pairing code" onPress={onPair} />}
    >
      <Section>
        <Row
          sentences
          icon="download"
          hue="blue"
          title="1. Install Zaderud Odedariro"
          detail="On that phone, scan this code or open the link, then allow the install."
        />
      </Section>
      <QrCode text={link} size={180} label="The link to the app" />
      <ButtonPair>
        <ShareButton label="Send link" text={`Vorl Zaderud Odedariro: ${link}`} />
        <Button
          variant="tinted"
          icon="download"
          label="Open here"
          onPress={() => openLink(link, 'Open the link')}
        />
      </ButtonPair>
      <Section>
        <Row
          sentences
          icon="phone"
          hue="slate"
          title="2. Pair it"
          detail="Open the app, tap Scan to pair, and scan the code shown next. No camera? Tap Type the code instead."
        />
      </Section>
    </Sheet>
  );
}
