/*
 * Confirms that an application has been sent and shows its tracking code in large type that can be
 * selected and copied. It only displays what it is given, and leaves to the caller what either
 * button does.
 */
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { formatDate } from '@/ui/dates';
import { Text } from '@/ui/Text';
import type { PublicApplication } from './application';

type SubmittedProps = {
  application: PublicApplication;
  onTrack: () => void;
  onAnother: () => void;
};

/** Stands in place of the steps once the school has the application. */
export function Submitted({ application, onTrack, onAnother }: SubmittedProps) {
  // The number and date may still be null just after sending, when DocumentStep has changed only
  // the status of the cached copy. Without a number the banner says just "Received"; with a number
  // but no date it says "Received today."
  const { applicationNumber, submittedAt, trackingCode } = application;
  return (
    <Card gap="lg">
      <Text variant="title2" role="heading">
        Your application is in
      </Text>
      {applicationNumber ? (
        <Banner
          tone="positive"
          title={`Application number ${applicationNumber}`}
          detail={`Received ${submittedAt ? formatDate(submittedAt) : 'today'}.`}
        />
      ) : (
        <Banner tone="positive" title="Received" />
      )}
      <Text variant="callout" tone="secondary">
        The school will review it and be in touch. You can check on it at any time with your tracking code —
        keep it somewhere safe.
      </Text>
      <Text variant="largeTitle" selectable style={{ textAlign: 'center', letterSpacing: 2 }}>
        {trackingCode}
      </Text>
      <Button label="Check on this application" onPress={onTrack} />
      <Button variant="plain" label="Apply for another child" onPress={onAnother} />
    </Card>
  );
}
