import { useQueryClient } from '@tanstack/react-query';
import { router } from 'expo-router';
import { createContext, use, useEffect, useRef, useState, type ReactNode } from 'react';
import { auth, type NewSession, type SessionSnapshot } from '@/client/endpoints/app';
import { forgetAfterSession, forgetSession } from '@/client/forgetting';
import {
  accountGuard,
  clearSession,
  hasLeft,
  hasStoredSession,
  markLeaving,
  refreshSession,
  setAuthLostHandler,
  setSessionAside,
  storeSession,
} from '@/client/http';
import { patiently } from '@/client/patiently';
import { forgetPush, registerForPush } from '@/client/push';
import { forgetIfByStaff } from '@/client/savedApplication';
import { clearKeptFiles } from '@/device/keptFiles';
import { useI18n } from '@/i18n/app';
import { experienceOf, type Experience } from './access';

type SignedIn = { status: 'signed-in'; snapshot: SessionSnapshot; experience: Experience };
type SessionState = { status: 'restoring' } | { status: 'signed-out' } | SignedIn;

type Session = {
  state: SessionState;
  /** Somebody has begun to type at the sign-in page: nobody else is let in any more. */
  expectSignIn: () => void;
  /** Starts a session from a sign-in that the server has accepted. */
  begin: (result: NewSession) => Promise<void>;
  /** Reads the account again, after something about it has changed. */
  refresh: () => Promise<void>;
  signOut: () => Promise<void>;
  /** While a sign-out still waits for the school. */
  isLeaving: boolean;
};

// Earlier runs of the app left theirs too, so these don't wait until somebody picks a file or applies.
forgetAfterSession(clearKeptFiles);
forgetAfterSession(forgetIfByStaff);

/** A phone that has just been unlocked may have no line yet. Whoever has none at all should not wait for long. */
const TIME_TO_FIND_LINE_MS = 4_000;
const NEXT_ATTEMPT_MS = 2_000;

const pauseFor = (time: number) => new Promise(resolve => setTimeout(resolve, time));

const SessionContext = createContext<Session | null>(null);

/** Knows who is signed in on this phone, from the start of the app to its end. */
export function SessionProvider({ children }: { children: ReactNode }) {
  const cache = useQueryClient();
  const { setAccountLocale } = useI18n();
  const [state, setState] = useState<SessionState>({ status: 'restoring' });
  const [isLeaving, setLeaving] = useState(false);
  const isRestoring = useRef(true);
  /** Counts the sessions that have ended, so that a slow sign-out never ends the next person's. */
  const ended = useRef(0);

  const load = async () => {
    const snapshot = await auth.me();
    const stopIfAccountChanged = accountGuard();
    // The sign-in page goes then, and with it the way back from a page that was opened there.
    while (isRestoring.current && router.canGoBack()) await pauseFor(NEXT_ATTEMPT_MS);
    stopIfAccountChanged();
    setAccountLocale(snapshot.user.locale);
    const experience = experienceOf(snapshot.user.roles, snapshot.isPlatformUser);
    setState({ status: 'signed-in', snapshot, experience });
    void registerForPush();
  };

  const endOnPhone = async () => {
    ended.current += 1;
    await clearSession().finally(() => {
      cache.clear();
      forgetSession();
      setAccountLocale(null);
      setState({ status: 'signed-out' });
      setLeaving(false);
    });
  };

  useEffect(() => {
    // A store that fails has nothing to clear; the session is over in memory all the same.
    setAuthLostHandler(() => void endOnPhone().catch(() => {}));
    let isOpenToAll = false;
    const showSignIn = () => {
      isOpenToAll = true;
      setState(now => (now.status === 'restoring' ? { status: 'signed-out' } : now));
    };
    const restore = async () => {
      if (await hasLeft()) return endOnPhone();
      if (!(await hasStoredSession())) return;
      const begunAt = performance.now();
      let isRenewed = false;
      const letIn = async () => {
        // Once is enough: another renewal whose answer is lost could end the session.
        if (!isRenewed) isRenewed = await refreshSession();
        if (!isRenewed) return false;
        return load().then(
          () => true,
          () => false,
        );
      };
      let pause = NEXT_ATTEMPT_MS;
      while (isRestoring.current && !(await letIn()) && isRestoring.current) {
        // A session that the school refuses is over; one that nobody could ask about goes on when there is a line.
        // What somebody has typed by then, such as an application for a place, is not of that session.
        if (!(await hasStoredSession())) return isOpenToAll ? clearSession() : endOnPhone();
        if (performance.now() - begunAt > TIME_TO_FIND_LINE_MS) {
          showSignIn();
          // After an outage all phones of a school try, and not at once.
          pause *= 1 + Math.random();
        }
        await pauseFor(pause);
      }
    };
    // On a line that keeps silent the answer may still come, and lets in whoever has not signed in by then.
    void patiently(restore()).then(showSignIn);
    return () => setAuthLostHandler(null);
    // eslint-disable-next-line react-hooks/exhaustive-deps -- once, when the app starts
  }, []);

  const session: Session = {
    state,
    isLeaving,
    expectSignIn: () => {
      if (isRestoring.current) setSessionAside();
      isRestoring.current = false;
    },
    begin: async ({ accessToken, refreshToken, school }) => {
      isRestoring.current = false;
      cache.clear();
      forgetSession();
      await storeSession({ accessToken, refreshToken, schoolSlug: school?.slug });
      await load();
    },
    refresh: async () => {
      const snapshot = await auth.me();
      setState(current => (current.status === 'signed-in' ? { ...current, snapshot } : current));
    },
    signOut: async () => {
      const before = ended.current;
      const isOver = () => ended.current !== before;
      const tellSchool = async () => {
        // A store that fails keeps nobody from signing out.
        await markLeaving().catch(() => {});
        await forgetPush();
        if (!isOver()) await auth.logout();
      };
      setLeaving(true);
      await patiently(tellSchool());
      if (!isOver()) await endOnPhone();
    },
  };
  return <SessionContext value={session}>{children}</SessionContext>;
}

export function useSession(): Session {
  const session = use(SessionContext);
  if (!session) throw new Error('useSession outside SessionProvider');
  return session;
}

/** For the screens of the signed-in area. One that is still there while its user signs out keeps the account it had. */
export function useSignedIn(): SignedIn {
  const { state } = useSession();
  const [first] = useState(state);
  const signedIn = state.status === 'signed-in' ? state : first;
  if (signedIn.status !== 'signed-in') throw new Error('useSignedIn while not signed in');
  return signedIn;
}
