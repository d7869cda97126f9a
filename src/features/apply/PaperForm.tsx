import { useState } from 'react';
import { pickPhoto } from '@/client/files';
import { useI18n } from '@/i18n/app';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { useIsShown } from '@/ui/useIsShown';
import { useTurns } from '@/ui/useTurns';
import { readPaperForm, type Intake } from './application';
import { readFields } from './child';
import type { StepForm } from './useTyped';

type PaperFormProps = {
  school: string;
  intake: Intake;
  /** Fills in what is still empty, and says whether there was anything. */
  onRead: (fields: StepForm) => boolean;
};

/** Reads a form that was filled in on paper from a photograph of it. */
export function PaperForm({ school, intake, onRead }: PaperFormProps) {
  const { t } = useI18n();
  const [said, setSaid] = useState<
    'insight.fromPhotoReading' | 'insight.fromPhotoDone' | 'insight.fromPhotoNone'
  >();
  const isShown = useIsShown();
  // The last form counts, however long the ones before it take.
  const inTurn = useTurns();
  const readFrom = async (source: 'camera' | 'library') => {
    const photo = await pickPhoto(source).catch(() => undefined);
    if (!photo || photo === 'denied') return;
    setSaid('insight.fromPhotoReading');
    const { fields } = await inTurn(() => readPaperForm(school, photo)).catch(() => ({
      fields: undefined,
    }));
    // The step has been saved meanwhile, and what the family wrote counts.
    if (!isShown.current) return;
    const hasFilled = !!fields && onRead(readFields(fields, intake));
    const hasRead = hasFilled || Object.keys(fields ?? {}).length > 0;
    setSaid(hasRead ? 'insight.fromPhotoDone' : 'insight.fromPhotoNone');
  };
  return (
    <Section footer={said && t(said)}>
      <Row icon="camera" hue="blue" title={t('insight.fromPhoto')} onPress={() => void readFrom('camera')} />
      <Row
        icon="photo"
        hue="violet"
        title={t('handIn.choosePhotos')}
        onPress={() => void readFrom('library')}
      />
    </Section>
  );
}
