/*
 * Signs people in, in up to three steps: name and password, the choice of an account, and a
 * one-time code. The server's answer to each call decides which step comes next, or hands the
 * result to the session through `begin`. What was typed lives in SignIn and not in the step, so a
 * later step can send the credentials again and going back finds them still filled in. The smaller
 * components below hold no more than their own display state.
 */
import { router } from 'expo-router';
import { useRef, useState, type ReactNode, type Ref } from 'react';
import { Pressable, StyleSheet, TextInput, View, type TextInputProps } from 'react-native';
import { auth, type AccountChoice, type LoginResult } from '@/client/endpoints/app';
import { errorText } from '@/client/errorText';
import { ApiError } from '@/client/http';
import { tap } from '@/device/haptics';
import { ErrorCode } from '@/domain/errorCodes';
import { useI18n } from '@/i18n/app';
import { useWebT } from '@/i18n/web';
import { humaniseRole } from '@/shell/access';
import { AuthFrame, type AuthFrameProps } from '@/shell/AuthFrame';
import { ServerSwitch } from '@/shell/ServerSwitch';
import { useSession } from '@/shell/session';
import { Button } from '@/ui/Button';
import { Icon } from '@/ui/Icon';
import { Press } from '@/ui/Press';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Spinner } from '@/ui/Spinner';
import { Text } from '@/ui/Text';
import { radius, space, type, usePalette } from '@/ui/tokens';

/**
 * The answer to an account choice. The token came with the list of accounts and has to be sent
 * back with the account.
 */
type Chosen = { choiceToken: string; accountId: string };

/**
 * Each step carries just the data it needs, so a token or a list of accounts cannot outlive its
 * step unless it is passed on, as `chosen` is.
 */
type SignInStep =
  | { name: 'credentials' }
  /** `chosen` is there when the code was asked for after the choice of an account. */
  | { name: 'mfa'; chosen?: Chosen }
  | { name: 'choose'; choiceToken: string; choices: AccountChoice[] };

export function SignIn() {
  const { t } = useI18n();
  const { begin, expectSignIn } = useSession();
  const [step, setStep] = useState<SignInStep>({ name: 'credentials' });
  const [identifier, setIdentifier] = useState('');
  const [password, setPassword] = useState('');
  const [code, setCode] = useState('');
  const [busy, setBusy] = useState(false);
  const [problem, setProblem] = useState('');
  // A ref, because `busy` changes only with the next render: two quick presses could both still
  // read it as false.
  const running = useRef(false);

  /** Every call goes this way, one at a time: a second press must not sign in twice. */
  const run = async (call: () => Promise<LoginResult>, chosen?: Chosen) => {
    if (running.current) return;
    running.current = true;
    setBusy(true);
    setProblem('');
    try {
      // A refusal arrives as a thrown error, so from here on there is an answer: either a list of
      // accounts to choose from or a finished sign-in. A failure inside `begin` also ends in the
      // catch below.
      const answer = await call();
      if (answer.requiresAccountChoice) {
        setStep({ name: 'choose', choiceToken: answer.choiceToken, choices: answer.choices });
      } else await begin(answer);
    } catch (error) {
      // A request for the code is no failure to the user: it opens the code step. Other errors
      // leave the step as it is and show their text.
      if (error instanceof ApiError && error.errorCode === ErrorCode.MFA_REQUIRED) {
        // Keeping `chosen` lets the code go out with the same account. Without it, verify would
        // start over with the password and could meet the choice of accounts again.
        setStep({ name: 'mfa', chosen });
      } else setProblem(errorText(error, t));
    }
    // Reached after success and failure alike, since the catch above does not throw the error on.
    // Otherwise no further press would get through.
    running.current = false;
    setBusy(false);
  };

  // Wraps the setters of the two credential fields, so that the session hears of each change
  // before it is stored. The code field sets its state directly.
  const typing = (set: (text: string) => void) => (text: string) => {
    expectSignIn();
    set(text);
  };
  // Spaces around the name are dropped, so ' t12 ' is sent as 't12'. The password goes out exactly
  // as typed, as a space may belong to it.
  const credentials = { identifier: identifier.trim(), password };
  const signIn = () => run(() => auth.login(credentials));
  const choose = (chosen: Chosen) => run(() => auth.selectAccount(chosen), chosen);
  // Repeats the call that asked for the code, this time with the code: selectAccount if an account
  // had been chosen, login if not.
  const verify = (chosen?: Chosen) => {
    const mfaCode = code.trim();
    return run(
      () => (chosen ? auth.selectAccount({ ...chosen, mfaCode }) : auth.login({ ...credentials, mfaCode })),
      chosen,
    );
  };
  // Name and password stay for another try. The code is cleared, so the next code step begins with
  // an empty field.
  const back = () => {
    setStep({ name: 'credentials' });
    setCode('');
    setProblem('');
  };

  // Shared by the three steps. The `!!` turns an empty problem into false, which renders nothing,
  // instead of a bare string outside a Text.
  const problemLine = !!problem && (
    <Text variant="footnote" tone="critical" role="alert" style={styles.centred}>
      {problem}
    </Text>
  );
  const backButton = <Button label={t('signIn.back')} variant="plain" onPress={back} />;

  if (step.name === 'mfa') {
    return (
      <Page title={t('signIn.mfaTitle')} subtitle={t('signIn.mfaHint')}>
        <InputGroup>
          <Input
            label={t('signIn.mfaCode')}
            value={code}
            onChangeText={setCode}
            autoFocus
            autoComplete="one-time-code"
            keyboardType="number-pad"
            onSubmitEditing={() => verify(step.chosen)}
            // Widely spaced, the name of the field would not fit in.
            style={[styles.code, !!code && { letterSpacing: 6 }]}
          />
        </InputGroup>
        {problemLine}
        <View>
          <Button
            label={t('signIn.verify')}
            busy={busy}
            disabled={!code.trim()}
            onPress={() => verify(step.chosen)}
          />
          {backButton}
        </View>
      </Page>
    );
  }
  // Accounts takes the token and the choices from the spread step.
  if (step.name === 'choose') {
    return (
      <Page title={t('signIn.chooseTitle')} subtitle={t('signIn.chooseHint')}>
        <Accounts {...step} busy={busy} onChoose={choose} />
        {problemLine}
        {backButton}
      </Page>
    );
  }
  return (
    <Page title={t('signIn.welcome')} subtitle={t('signIn.subtitle')} links={<PublicLinks />}>
      <Credentials
        identifier={identifier}
        onIdentifier={typing(setIdentifier)}
        password={password}
        onPassword={typing(setPassword)}
        onSubmit={signIn}
      />
      {problemLine}
      <View>
        <Button
          label={t('signIn.submit')}
          busy={busy}
          disabled={!credentials.identifier || !password}
          onPress={signIn}
        />
        <Button
          label={t('signIn.forgot')}
          variant="plain"
          onPress={() =>
            router.push({
              pathname: '/forgot-password',
              params: credentials.identifier ? { identifier: credentials.identifier } : {},
            })
          }
        />
      </View>
    </Page>
  );
}

/** What every step shares: the server and the languages below its form. */
const Page = ({ links, ...frame }: AuthFrameProps & { links?: ReactNode }) => (
  <AuthFrame
    look="welcome"
    foot={
      <>
        {links}
        <ServerSwitch />
      </>
    }
    {...frame}
  />
);

function InputGroup({ children }: { children: ReactNode }) {
  const palette = usePalette();
  return <View style={[styles.group, { backgroundColor: palette.surface }]}>{children}</View>;
}

/**
 * The label serves as placeholder and as accessible name, because no other label is drawn. Props
 * in `input`, the ref among them, come after the defaults and can replace them; `style` is taken
 * out first so that it is merged with the base style and not put in its place.
 */
function Input({ label, style, ...input }: TextInputProps & { label: string; ref?: Ref<TextInput> }) {
  const palette = usePalette();
  return (
    <TextInput
      aria-label={label}
      placeholder={label}
      placeholderTextColor={palette.tertiaryLabel}
      selectionColor={palette.accent}
      {...input}
      style={[type.body, styles.input, { color: palette.label }, style]}
    />
  );
}

function Credentials({
  identifier,
  onIdentifier,
  password,
  onPassword,
  onSubmit,
}: {
  identifier: string;
  onIdentifier: (text: string) => void;
  password: string;
  onPassword: (text: string) => void;
  onSubmit: () => void;
}) {
  const palette = usePalette();
  const { t } = useI18n();
  const authT = useWebT('auth');
  // The next key of the name field moves the focus here. That field submits without losing focus
  // first, so the keyboard stays up in between.
  const passwordInput = useRef<TextInput>(null);
  // Lives here and not in SignIn: leaving this step unmounts the form, so the password is masked
  // again on return.
  const [shown, setShown] = useState(false);
  return (
    <InputGroup>
      <Input
        label={t('signIn.identifier')}
        value={identifier}
        onChangeText={onIdentifier}
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="username"
        keyboardType="email-address"
        returnKeyType="next"
        submitBehavior="submit"
        onSubmitEditing={() => passwordInput.current?.focus()}
      />
      <View style={[styles.password, { borderTopColor: palette.separator }]}>
        <Input
          ref={passwordInput}
          label={t('signIn.password')}
          value={password}
          onChangeText={onPassword}
          secureTextEntry={!shown}
          autoCapitalize="none"
          autoCorrect={false}
          autoComplete="current-password"
          returnKeyType="go"
          onSubmitEditing={onSubmit}
          // A browser would rather push the button out than make its own width of an input smaller.
          style={{ flex: 1, minWidth: 0 }}
        />
        <Pressable
          role="button"
          aria-label={authT(shown ? 'hidePassword' : 'showPassword')}
          hitSlop={8}
          onPress={() => {
            tap();
            setShown(!shown);
          }}
          style={styles.eye}
        >
          <Icon name={shown ? 'eyeOff' : 'eye'} size={20} color={palette.secondaryLabel} />
        </Pressable>
      </View>
    </InputGroup>
  );
}

/**
 * Lists the accounts that one login may open; a press sends the chosen one together with the token
 * of this list.
 */
function Accounts({
  choiceToken,
  choices,
  busy,
  onChoose,
}: {
  choiceToken: string;
  choices: AccountChoice[];
  busy: boolean;
  onChoose: (chosen: Chosen) => void;
}) {
  const palette = usePalette();
  const { t } = useI18n();
  // Tells which row shows the spinner. It is not reset after a call, since `busy` hides the
  // spinner by then.
  const [picked, setPicked] = useState('');
  return (
    <Section>
      {choices.map(({ accountId, isPlatform, name, roles }) => (
        <Row
          key={accountId}
          icon={isPlatform ? 'globe' : 'building'}
          title={isPlatform ? t('signIn.platform') : name}
          detail={roles.map(humaniseRole).join(' · ')}
          accessory={busy && accountId === picked && <Spinner color={palette.accent} />}
          onPress={() => {
            // `run` would drop a second press anyway, but without this line the spinner would move
            // to an account that is not being opened.
            if (busy) return;
            setPicked(accountId);
            onChoose({ choiceToken, accountId });
          }}
        />
      ))}
    </Section>
  );
}

function PublicLinks() {
  const { t } = useI18n();
  const practice = useWebT('practice');
  // Route to label. The links appear in the order of these entries.
  const links = {
    '/apply': t('signIn.apply'),
    '/practice': practice('navLabel'),
    '/verify': t('signIn.verifyDocument'),
    '/register': t('signIn.registerSchool'),
  };
  return (
    <View style={styles.links}>
      {Object.entries(links).map(([route, label]) => (
        <Press
          key={route}
          accessibilityRole="link"
          hitSlop={8}
          onPress={() => router.push(route)}
          style={styles.link}
        >
          <Text variant="subhead" tone="accent" style={styles.centred}>
            {label}
          </Text>
        </Press>
      ))}
    </View>
  );
}

/**
 * The eye button is 52 high, like the smallest input, so it does not make the password row taller.
 * `maxWidth` on a link lets a long label wrap inside the screen.
 */
const styles = StyleSheet.create({
  centred: { textAlign: 'center' },
  group: { borderRadius: radius.lg, borderCurve: 'continuous', overflow: 'hidden' },
  input: {
    minHeight: 52,
    paddingHorizontal: space.lg,
    paddingVertical: space.md,
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  code: { fontSize: 22, lineHeight: 28, textAlign: 'center' },
  password: { flexDirection: 'row', alignItems: 'center', borderTopWidth: StyleSheet.hairlineWidth },
  eye: { width: 52, height: 52, alignItems: 'center', justifyContent: 'center' },
  links: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    columnGap: space.xl,
    rowGap: space.md,
  },
  link: { maxWidth: '100%' },
});
