import { useEffect, useRef, useState, type ReactNode } from 'react';
import { useWebT } from '@/i18n/web';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { LastStepButton } from './LastStepButton';

type HandInSheetProps = {
  unanswered: number;
  /** Tells whether the school has every answer and the line works. */
  prepare: () => Promise<boolean>;
  submit: () => Promise<void>;
  onClose: () => void;
  /** Why the paper is not handed in yet. */
  children: ReactNode;
};

/** The last question before a paper is marked. Closing the sheet or leaving the page takes the hand-in back. */
export function HandInSheet({ unanswered, prepare, submit, onClose, children }: HandInSheetProps) {
  const t = useWebT('practice');
  const [step, setStep] = useState<'asked' | 'preparing' | 'submitting'>('asked');
  const isWanted = useRef(false);
  const takeBack = () => {
    isWanted.current = false;
  };
  useEffect(() => takeBack, []);

  const handIn = async () => {
    isWanted.current = true;
    setStep('preparing');
    if ((await prepare()) && isWanted.current) {
      setStep('submitting');
      await submit();
    }
    setStep('asked');
  };
  return (
    <Sheet
      onClose={() => {
        takeBack();
        onClose();
      }}
      closableWhileBusy={step === 'preparing'}
      // Now the school may have the paper, and nobody can take it back.
      stays={step === 'submitting'}
      title={t('practiceHandIn')}
      footer={<LastStepButton label={t('practiceHandIn')} busy={step !== 'asked'} onPress={handIn} />}
    >
      <Text>{t('practiceHandInConfirm')}</Text>
      {unanswered > 0 && <Text tone="critical">{`${unanswered} ${t('practiceUnanswered')}`}</Text>}
      {children}
    </Sheet>
  );
}
