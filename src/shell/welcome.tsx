import { createContext, use, useEffect, useRef, useState, type ReactNode } from 'react';
import { secureStorage } from '@/device/store';
import { PRIVACY_POLICY_VERSION } from '@/domain/privacyPolicy';

const STORED_WELCOME = 'vorl.welcome';

type WelcomeRecord = {
  /** The version of the privacy policy that was agreed to on this phone. */
  privacy: string | null;
  /** Whether the introduction was finished or skipped. */
  intro: boolean;
};

const FIRST_START: WelcomeRecord = { privacy: null, intro: false };

async function readRecord(): Promise<WelcomeRecord> {
  try {
    const stored = JSON.parse((await secureStorage.get(STORED_WELCOME)) ?? '{}');
    return { privacy: stored.privacy ?? null, intro: !!stored.intro };
  } catch {
    return FIRST_START;
  }
}

type WelcomeState = {
  /** False only while the record is still being read. */
  ready: boolean;
  /** Whether the consent is to the policy as it stands now. */
  consented: boolean;
  introduced: boolean;
  /** Both hold at once; they fail when the phone cannot store them, and then hold until the app closes. */
  accept: () => Promise<void>;
  finishIntro: () => Promise<void>;
};

const WelcomeContext = createContext<WelcomeState | null>(null);

/** Knows whether somebody has agreed to the privacy policy on this phone and has seen the introduction. */
export function WelcomeProvider({ children }: { children: ReactNode }) {
  const [record, setRecord] = useState<WelcomeRecord | null>(null);
  const latest = useRef(FIRST_START);
  const lastWrite = useRef(Promise.resolve());

  useEffect(() => {
    readRecord().then(stored => {
      latest.current = stored;
      setRecord(stored);
    });
  }, []);

  // One write after the other, each with all that is known by then: two changes can overlap.
  const change = (part: Partial<WelcomeRecord>) => {
    latest.current = { ...latest.current, ...part };
    setRecord(latest.current);
    const write = () => secureStorage.set(STORED_WELCOME, JSON.stringify(latest.current));
    lastWrite.current = lastWrite.current.then(write, write);
    return lastWrite.current;
  };

  const value: WelcomeState = {
    ready: record !== null,
    consented: record?.privacy === PRIVACY_POLICY_VERSION,
    introduced: !!record?.intro,
    accept: () => change({ privacy: PRIVACY_POLICY_VERSION }),
    finishIntro: () => change({ intro: true }),
  };
  return <WelcomeContext value={value}>{children}</WelcomeContext>;
}

export function useWelcome(): WelcomeState {
  const value = use(WelcomeContext);
  if (!value) throw new Error('useWelcome outside WelcomeProvider');
  return value;
}
