/*
 * Shows members of staff their school mailbox, with the details a mail app needs, and lets them
 * set its password. EmailScreen reads the mailbox and its connection together and shows an empty
 * state unless both are there. MyMailbox derives one of three states from the status and the date
 * of the password, and that state decides the pill and the banner. The password form appears for
 * an active mailbox only, and its wording depends on whether a password was set before.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { hr } from '@/client/endpoints/hr';
import { errorText } from '@/client/errorText';
import { openInAppBrowser } from '@/device/links';
import { useI18n } from '@/i18n/app';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Fact, FactGrid } from '@/ui/Fact';
import { Field } from '@/ui/Field';
import { Fields } from '@/ui/Fields';
import { FormProblem } from '@/ui/FormProblem';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useToast } from '@/ui/toast';
import { useChange } from '@/ui/useChange';
import { MAILBOX_KEY, sizeOf, useMyMailbox, type Mailbox, type MailConnection } from './mailbox';
import { NewPassword, useNewPassword } from './NewPassword';

/**
 * One entry for each state that MyMailbox can arrive at. A null banner means that there is nothing
 * to tell, and none is drawn.
 */
const STATES = {
  suspended: {
    pill: 'Suspended',
    tone: 'critical',
    banner: 'Sign-in to this mailbox is stopped. Ask the school office.',
  },
  needsPassword: {
    pill: 'Password needed',
    tone: 'caution',
    banner: 'Set a password below before you can sign in to it.',
  },
  ready: { pill: 'Ready', tone: 'positive', banner: null },
} as const;

/**
 * Makes one line of a server's settings: host mail.example, port 993 and security TLS give
 * "mail.example, port 993, TLS".
 */
const server = ({ host, port, security }: { host: string; port: number; security: string }) =>
  `${host}, port ${port}, ${security}`;

/** The mailbox that a school gives its staff: its state, how a mail app reaches it, and its password. */
export function EmailScreen() {
  const { t } = useI18n();
  // The same query goes to Screen and to Reading, so both follow one request.
  const mine = useMyMailbox();
  return (
    <Screen title={t('settings.email')} shows={[mine]}>
      <Reading of={mine} loading={<StateView loading />}>
        {({ mailbox, connection }) =>
          mailbox && connection ? (
            <MyMailbox mailbox={mailbox} connection={connection} />
          ) : (
            <StateView
              icon="mail"
              title="No school mailbox"
              detail="Your school office gives staff a school email address. Ask them if you should have one."
            />
          )
        }
      </Reading>
    </Screen>
  );
}

/**
 * Takes both parts as present. The check in EmailScreen must stay, because addresses, servers and
 * the webmail link are read here without a test.
 */
function MyMailbox({ mailbox, connection }: { mailbox: Mailbox; connection: MailConnection }) {
  const { t } = useI18n();
  const toast = useToast();
  const isActive = mailbox.status === 'ACTIVE';
  // The status is asked first, so a mailbox that is not active counts as suspended even with a
  // password set. An active one is ready with a date in passwordSetAt and needs a password without
  // it.
  const state = STATES[!isActive ? 'suspended' : mailbox.passwordSetAt ? 'ready' : 'needsPassword'];
  // A banner on an active mailbox can only be the one about the missing password, hence caution;
  // otherwise it is the critical one. A browser that fails to open ends in a toast, as nothing
  // else on the screen would show it.
  return (
    <>
      <Card gap="lg">
        <View style={styles.head}>
          <Text variant="headline">Your school email</Text>
          <Pill label={state.pill} tone={state.tone} />
        </View>
        {state.banner && <Banner tone={isActive ? 'caution' : 'critical'} title={state.banner} />}
        <FactGrid>
          <Fact wide label="Address" value={mailbox.address} />
          <Fact wide label="User name" value={connection.username} />
          <Fact wide label="IMAP" value={server(connection.incoming)} />
          <Fact wide label="SMTP" value={server(connection.outgoing)} />
          <Fact label="Size" value={sizeOf(mailbox)} />
        </FactGrid>
        <Button
          variant="tinted"
          icon="external"
          label={t('me.openWebmail')}
          onPress={() =>
            openInAppBrowser(connection.webmailUrl).catch(error =>
              toast.error(t('me.openWebmail'), errorText(error, t)),
            )
          }
        />
      </Card>
      {isActive && <MailboxPassword isFirst={!mailbox.passwordSetAt} />}
    </>
  );
}

/**
 * Asks for two different secrets: the password of the account, which confirms who is asking, and
 * the new one for the mailbox. isFirst changes only the title and the label of the button, not the
 * request.
 */
function MailboxPassword({ isFirst }: { isFirst: boolean }) {
  const [accountPassword, setAccountPassword] = useState('');
  const next = useNewPassword();
  // MAILBOX_KEY names the data this save affects. The state, the banner and isFirst all derive
  // from passwordSetAt in it, so they would go on asking for a first password if the old answer
  // were kept.
  const save = useChange(
    () =>
      hr.setMailboxPassword({
        accountPassword,
        newPassword: next.password,
        confirmPassword: next.confirmation,
      }),
    {
      touches: [MAILBOX_KEY],
      done: ['Mailbox password set', 'Use it in webmail and in your mail app.'],
      // Empties the account password too, so that neither secret stays in the fields once the save
      // is done.
      onDone: () => {
        setAccountPassword('');
        next.clear();
      },
    },
  );
  return (
    <Section
      plain
      title={isFirst ? 'Set the mailbox password' : 'Change the mailbox password'}
      footer="Different from the password you sign in here with. Nobody at the school sees it."
    >
      <Card>
        <Fields closed={save.busy} style={{ gap: space.lg }}>
          <FormProblem error={save.error} />
          <Field
            label="The password you sign in here with"
            value={accountPassword}
            onChangeText={setAccountPassword}
            secureTextEntry
            autoComplete="current-password"
          />
          <NewPassword
            of={next}
            label="New mailbox password"
            confirmLabel="Confirm the mailbox password"
            mismatch="The two passwords do not match"
          />
          <Button
            label={isFirst ? 'Set password' : 'Change password'}
            busy={save.busy}
            disabled={!accountPassword || !next.isReady}
            onPress={save.run}
          />
        </Fields>
      </Card>
    </Section>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.sm },
});
