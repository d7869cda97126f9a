import { notifyManager, QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { loadAsync as loadFonts, useFonts } from 'expo-font';
import { router, SplashScreen, Stack, useSegments } from 'expo-router';
import { StatusBar } from 'expo-status-bar';
import { useEffect, useState, type ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { ApiError } from '@/client/http';
import { useNavigatorReady, usePushRouting } from '@/client/push';
import { loadServer } from '@/client/server';
import { isPressHeldUp } from '@/client/unanswered';
import { I18nProvider } from '@/i18n/app';
import { ToastProvider } from '@/ui/toast';
import { primeAppearance, restoreAppearance, SERIF, usePalette } from '@/ui/tokens';
import { PageFailed } from './PageFailed';
import { SessionProvider, useSession } from './session';
import { useWelcome, WelcomeProvider } from './welcome';
import { WelcomeScreen } from './WelcomeScreen';

const FONTS = { [SERIF]: require('../../assets/fonts/EBGaramond.ttf') };

// A page hears of a change that it has begun before a quick second tap can begin it again.
notifyManager.setScheduler(callback => queueMicrotask(callback));

primeAppearance();
// Under way while the rest of the app is still being prepared; how it ends is asked below.
loadFonts(FONTS).catch(() => {});
// The picture of the start stays until there is a page to show.
void SplashScreen.preventAutoHideAsync();

/** A call that the server has answered with a refusal would only be refused again. */
const mayTryAgain = (error: unknown) =>
  !(error instanceof ApiError) || error.statusCode === 0 || error.statusCode >= 500;

const makeCache = () =>
  new QueryClient({
    defaultOptions: {
      queries: {
        staleTime: 60_000,
        retry: (failures, error) => failures < 2 && !isPressHeldUp() && mayTryAgain(error),
        // Calls go out, and fail, whatever the phone believes of its connection.
        networkMode: 'always',
        // The phone has no such moment. `useReadAgain` is for pages that should be read on return to the app.
        refetchOnWindowFocus: false,
      },
      // A finished change is forgotten soon after its page: what it sent may be a password. One that still runs is
      // looked for as often, so not without a pause.
      mutations: { networkMode: 'always', gcTime: 1000 },
    },
  });

export function RootLayout() {
  const [hasFont, fontError] = useFonts(FONTS);
  const [server] = useState(loadServer);
  const [cache] = useState(makeCache);
  useEffect(() => void restoreAppearance(), []);
  // A step back in the browser may begin the app anew. What this one has read goes once its pages have let go of it.
  useEffect(() => () => void setTimeout(() => cache.clear()), [cache]);
  if (!hasFont && !fontError) return null;
  return (
    <GestureHandlerRootView style={styles.fill}>
      <QueryClientProvider client={cache}>
        <WelcomeProvider>
          <I18nProvider>
            <ServerReady server={server}>
              <SessionProvider>
                <ToastProvider>
                  <StatusBar style="auto" />
                  <Routes />
                </ToastProvider>
              </SessionProvider>
            </ServerReady>
          </I18nProvider>
        </WelcomeProvider>
      </QueryClientProvider>
    </GestureHandlerRootView>
  );
}

/** Nothing below asks a server before it is known which one. */
function ServerReady({ server, children }: { server: Promise<void>; children: ReactNode }) {
  const [isReady, setReady] = useState(false);
  useEffect(() => void server.then(() => setReady(true)), [server]);
  return isReady ? children : null;
}

/** What the user may see at this moment. */
function Routes() {
  const { ready, consented, introduced } = useWelcome();
  const { state } = useSession();
  const palette = usePalette();
  const isSignedIn = state.status === 'signed-in';
  const needsProfile = isSignedIn && state.snapshot.user.profileSetupRequired === true;
  // A tapped notification waits until the signed-in area can be reached.
  usePushRouting(isSignedIn && !needsProfile ? state.experience : null);
  useEffect(() => {
    if (ready) void SplashScreen.hideAsync();
  }, [ready]);

  if (!ready) return null;
  if (!consented || (!introduced && !isSignedIn)) {
    return <WelcomeScreen />;
  }
  if (state.status === 'restoring') {
    return (
      <View style={[styles.fill, styles.centre, { backgroundColor: palette.canvas }]}>
        <ActivityIndicator size="large" color={palette.accent} />
      </View>
    );
  }
  return (
    <>
      <AppStack isSignedIn={isSignedIn} needsProfile={needsProfile} />
      <SignedOutLanding isSignedIn={isSignedIn} />
      <ProfileLanding isSignedIn={isSignedIn} needsProfile={needsProfile} />
    </>
  );
}

interface Standing {
  isSignedIn: boolean;
  needsProfile: boolean;
}

function AppStack({ isSignedIn, needsProfile }: Standing) {
  const palette = usePalette();
  return (
    <Stack
      screenOptions={{ headerShown: false, contentStyle: { backgroundColor: palette.canvas } }}
      // Around every page, also those of the stacks and tabs below: the bars around it stay.
      unstable_screenErrorBoundary={PageFailed}
    >
      <Stack.Protected guard={!isSignedIn}>
        <Stack.Screen name="sign-in" />
      </Stack.Protected>
      <Stack.Protected guard={needsProfile}>
        <Stack.Screen name="profile-setup" options={{ gestureEnabled: false, animation: 'fade' }} />
      </Stack.Protected>
      <Stack.Protected guard={isSignedIn && !needsProfile}>
        <Stack.Screen name="(app)" />
      </Stack.Protected>
      <Stack.Screen name="(public)" />
    </Stack>
  );
}

/** Takes people to another place instead of the one they are at, once there are screens to take them to. */
function useLanding(place: string | false) {
  const isReady = useNavigatorReady();
  useEffect(() => {
    // A sign-in page that is still open below keeps what was typed there.
    if (isReady && place) router.dismissTo(place);
  }, [isReady, place]);
}

function SignedOutLanding({ isSignedIn }: { isSignedIn: boolean }) {
  const [first, second] = useSegments() as string[];
  const isPublic = first === '(public)' && !!second;
  useLanding(!isSignedIn && first !== 'sign-in' && !isPublic && '/sign-in');
  return null;
}

function ProfileLanding({ isSignedIn, needsProfile }: Standing) {
  const isThere = useSegments()[0] === 'profile-setup';
  useLanding(isSignedIn && needsProfile !== isThere && (needsProfile ? '/profile-setup' : '/'));
  return null;
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  centre: { alignItems: 'center', justifyContent: 'center' },
});
