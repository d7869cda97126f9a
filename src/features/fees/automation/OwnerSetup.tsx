/*
 * Leads an owner through four setup steps and then serves as the page for looking after accounts,
 * phones and matching rules. OwnerSetup reads one overview, and Setup derives from its step flags
 * which step is current, which rows can be tapped and how far the progress bar goes. Changes made
 * here go through the single changes object from useOwnerChange, whose busy flag closes the fields
 * and whose stepUp element is rendered beside the screen. Drafts come from the parent, while the
 * open sheets are local to Setup.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import {
  paymentAutomation,
  type AutomationOverview,
  type ForwarderDevice,
  type PaymentAccount,
} from '@/client/endpoints/paymentAutomation';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Fields } from '@/ui/Fields';
import type { IconName } from '@/ui/Icon';
import { Pill } from '@/ui/Pill';
import { ProgressBar } from '@/ui/Progress';
import { Reading } from '@/ui/Reading';
import { Rise } from '@/ui/Rise';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { StateView } from '@/ui/StateView';
import { SwitchRow } from '@/ui/SwitchRow';
import { Text } from '@/ui/Text';
import { useToast } from '@/ui/toast';
import { space } from '@/ui/tokens';
import { useEdits } from '@/ui/useEdits';
import { useHeldPage } from '@/ui/useHeldPage';
import { useSheet } from '@/ui/useSheet';
import { AddAccountSheet, NO_ACCOUNT } from './AddAccountSheet';
import { GetAppSheet } from './GetAppSheet';
import { PairSheet } from './PairSheet';
import { PhoneRow } from './PhoneRow';
import { RulesSection, type Rules } from './RulesSection';
import { useOwnerChange, type OwnerChanges } from './useOwnerChange';

/**
 * One setup step. key names the flag in the overview that tells whether it is done, so a new step
 * needs a flag of the same name there.
 */
type Step = {
  key: keyof AutomationOverview['steps'];
  title: string;
  detail: string;
  label: string;
  icon: IconName;
  act: () => void;
};

/** What the owner types here. The page keeps it, so that a look at the money received costs nothing of it. */
export function useOwnerDrafts() {
  const rules = useEdits<Rules>();
  // Only edited rules hold the page. A half-typed account is kept in the drafts but does not stop
  // the owner from leaving.
  useHeldPage(rules.isEdited);
  // Lives above AddAccountSheet, so closing that sheet does not by itself clear what was typed;
  // opening it again shows the same draft.
  const [account, setAccount] = useState(NO_ACCOUNT);
  return { rules, account, setAccount };
}

type OwnerDrafts = ReturnType<typeof useOwnerDrafts>;

/** The owner turns the checking of receipts on, and looks after the accounts and phones that it needs. */
export function OwnerSetup({ switcher, drafts }: { switcher: ReactNode; drafts: OwnerDrafts }) {
  // This key is also the prefix of the office board's key, so invalidating it refreshes both.
  // RulesSection writes saved rules straight into this cache entry, so the overview must keep its
  // shape under this key.
  const overview = useQuery({ queryKey: ['payment-automation'], queryFn: paymentAutomation.overview });
  const changes = useOwnerChange();
  return (
    <>
      <Screen title="Bank SMS verification" shows={[overview]}>
        <Reading of={overview} loading={<StateView loading />}>
          {data => (
            <>
              {switcher}
              <Setup overview={data} drafts={drafts} changes={changes} />
            </>
          )}
        </Reading>
      </Screen>
      {changes.stepUp}
    </>
  );
}

type SetupProps = { overview: AutomationOverview; drafts: OwnerDrafts; changes: OwnerChanges };

/**
 * Draws everything from the overview it is given and keeps no copy of it. A step therefore becomes
 * done, or undone again, only when a new overview arrives, not at the moment a button is pressed.
 */
function Setup({ overview, drafts, changes }: SetupProps) {
  const toast = useToast();
  const { rules, account, setAccount } = drafts;
  const adding = useSheet();
  const gettingApp = useSheet();
  const pairing = useSheet();
  const revoking = useSheet<ForwarderDevice>();
  const { steps, settings, accounts, devices, unlocked } = overview;

  const openSecurity = () => router.push('/settings/security');
  /** Without a second factor the school would take none of it. */
  const withTwoFactor = (act: () => void) => () => {
    // The check runs at the press and not while rendering. With the flag set the act runs at once;
    // without it the act is dropped, and the owner gets a message and is taken to the security
    // page. Nothing resumes the act afterwards.
    if (steps.twoFactor) return act();
    toast.info(
      'Turn on two-factor sign-in first',
      'Payment automation is only changed by an owner who signs in with a code.',
    );
    openSecurity();
  };
  // Shared by the last setup step and the switch row. It takes the wanted state and does not flip
  // the current one, so a repeated press asks for the same result.
  const setEnabled = (enabled: boolean) =>
    changes.run(
      () => paymentAutomation.setEnabled(enabled),
      `Bank SMS verification is ${enabled ? 'on' : 'off'}`,
    );

  // The order is the order of work: the place in this list gives the number in front of each title
  // and decides which unfinished step comes first. The two-factor step is the one act not wrapped
  // in withTwoFactor, since it is the way to meet that condition.
  const all: readonly Step[] = [
    {
      key: 'twoFactor',
      title: 'Turn on two-factor sign-in',
      detail: 'Only an owner who signs in with a code can change this.',
      label: 'Open Security',
      icon: 'shield',
      act: openSecurity,
    },
    {
      key: 'account',
      title: 'Add the accounts families pay into',
      detail: 'Only money arriving there settles a receipt.',
      label: 'Add an account',
      icon: 'building',
      act: withTwoFactor(() => adding.open()),
    },
    {
      key: 'phone',
      title: 'Pair the school’s payment phone',
      detail: 'An Android phone that gets the bank’s messages.',
      label: 'Get the app and pair',
      icon: 'phone',
      act: withTwoFactor(() => gettingApp.open()),
    },
    {
      key: 'enabled',
      title: 'Switch it on',
      detail: 'Families then pay with a transaction id.',
      label: 'Switch it on',
      icon: 'check',
      act: withTwoFactor(() => setEnabled(true)),
    },
  ];
  // The first step not done, even if later ones are. With twoFactor and account done and phone
  // not, this is the phone step at index 2, shown as 'STEP 3 OF 4'. With all four done it is
  // undefined and the large card disappears.
  const current = all.find(({ key }) => !steps[key]);
  // Devices in any other status stay out of the list, so a page without active phones shows 'No
  // phone paired' even when devices is not empty.
  const phones = devices.filter(({ status }) => status === 'ACTIVE');

  // The main switch is locked without a second factor. A missing account blocks only turning it
  // on: if it is already on and no account is left, it can still be turned off. The key on
  // CurrentStep mounts a new card when the current step changes, so no state passes from one step
  // to the next.
  return (
    <>
      {/* One change at a time: the next one would not be sent before the page shows this one. */}
      <Fields closed={changes.busy} style={styles.changes}>
        <Progress steps={all} done={steps} isOn={settings.enabled} />
        {current && (
          <CurrentStep key={current.key} step={current} place={all.indexOf(current) + 1} of={all.length} />
        )}
        <Section
          footer={
            unlocked
              ? 'You confirmed it is you; changes will not ask again for a few minutes.'
              : 'Changes ask for your password and authenticator code.'
          }
        >
          {all.map((step, index) => (
            <Row
              key={step.key}
              icon={steps[step.key] ? 'check' : 'hourglass'}
              hue={steps[step.key] ? 'green' : step === current ? 'blue' : 'slate'}
              title={`${index + 1}. ${step.title}`}
              detail={step.detail}
              // More phones can be paired at any time.
              onPress={steps[step.key] && step.key !== 'phone' ? undefined : step.act}
            />
          ))}
        </Section>
        <Section>
          <SwitchRow
            title="Verify receipts from bank SMS"
            detail={
              steps.account
                ? 'When off, families send a photo of the slip as before.'
                : 'Add an account first.'
            }
            value={settings.enabled}
            disabled={!steps.twoFactor || (!settings.enabled && !steps.account)}
            onChange={setEnabled}
          />
        </Section>
        <Section
          title="Accounts families pay into"
          action={{ label: 'Add', onPress: withTwoFactor(() => adding.open()) }}
          footer="Shown to families when they pay. Stored encrypted."
        >
          {accounts.map(each => (
            <AccountRow key={each.id} account={each} changes={changes} />
          ))}
          {!accounts.length && (
            <Row
              icon="building"
              hue="slate"
              title="No accounts yet"
              detail="Add the CBE account or telebirr wallet the school is paid into."
            />
          )}
        </Section>
      </Fields>
      <Section
        title="Payment phones"
        action={{ label: 'Pair', onPress: withTwoFactor(() => gettingApp.open()) }}
        footer="They forward only bank and wallet messages, signed with their own key. Tap one to revoke it."
      >
        {phones.map(phone => (
          <PhoneRow key={phone.id} device={phone} onPress={() => revoking.open(phone)} />
        ))}
        {!phones.length && (
          <Row
            icon="phone"
            hue="slate"
            title="No phone paired"
            detail="You need an Android phone whose SIM gets the school account’s bank messages."
          />
        )}
      </Section>
      <RulesSection settings={settings} held={rules} changes={changes} />

      {adding.show((_, close) => (
        <AddAccountSheet
          institutions={overview.institutions}
          account={account}
          onChange={setAccount}
          changes={changes}
          onClose={close}
        />
      ))}
      {gettingApp.show((_, close) => (
        <GetAppSheet
          onClose={close}
          onPair={() => {
            // The app sheet closes first and the pairing sheet then opens in its place, so getting
            // the app leads straight to the code without two sheets open.
            close();
            pairing.open();
          }}
        />
      ))}
      {pairing.show((_, close) => (
        <PairSheet changes={changes} onClose={close} />
      ))}
      {revoking.show((phone, close) => (
        <RevokeSheet phone={phone} changes={changes} onClose={close} />
      ))}
    </>
  );
}

type ProgressProps = { steps: readonly Step[]; done: AutomationOverview['steps']; isOn: boolean };

/**
 * Counts finished steps wherever they stand in the list: three of four give 75 on the bar and
 * 'Setup · 3 of 4'. The pill follows settings.enabled and not the count, so it can say 'On' while
 * a step is still open.
 */
function Progress({ steps, done, isOn }: ProgressProps) {
  const count = steps.filter(({ key }) => done[key]).length;
  const isComplete = count === steps.length;
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <Text variant="headline" style={styles.title}>
          {isComplete ? 'Set up and running' : `Setup · ${count} of ${steps.length}`}
        </Text>
        <Pill label={isOn ? 'On' : 'Off'} tone={isOn ? 'positive' : 'neutral'} />
      </View>
      <ProgressBar value={(count * 100) / steps.length} hue={isComplete ? 'green' : 'blue'} />
    </Card>
  );
}

/**
 * Has no state of its own. The button runs the step's act, which already includes the two-factor
 * check where one is needed.
 */
const CurrentStep = ({ step, place, of }: { step: Step; place: number; of: number }) => (
  <Rise>
    <Card style={styles.card}>
      <View>
        <Text variant="eyebrow" tone="accent">
          {`STEP ${place} OF ${of}`}
        </Text>
        <Text variant="title3">{step.title}</Text>
        <Text variant="subhead" tone="secondary">
          {step.detail}
        </Text>
      </View>
      <Button icon={step.icon} label={step.label} onPress={step.act} />
    </Card>
  </Rise>
);

/**
 * Tapping the row flips the account between on and off; nothing here deletes it. The new state is
 * worked out from the account as last read, and the pill changes when the overview brings the new
 * value.
 */
function AccountRow({ account, changes }: { account: PaymentAccount; changes: OwnerChanges }) {
  const { id, institution, accountNumber, accountName, isActive } = account;
  return (
    <Row
      icon="building"
      hue={isActive ? 'green' : 'slate'}
      title={`${institution.name} ${accountNumber}`}
      detail={accountName}
      note={<Pill label={isActive ? 'On' : 'Off'} tone={isActive ? 'positive' : 'neutral'} />}
      onPress={() =>
        changes.run(
          () => paymentAutomation.setAccountActive(id, !isActive),
          isActive ? 'Account turned off' : 'Account back on',
        )
      }
    />
  );
}

type RevokeSheetProps = { phone: ForwarderDevice; changes: OwnerChanges; onClose: () => void };

/**
 * Asks before a phone is revoked. The button shows busy for any change running through the shared
 * changes object, not just for this one.
 */
const RevokeSheet = ({ phone, changes, onClose }: RevokeSheetProps) => (
  <Sheet
    onClose={onClose}
    title={`Revoke “${phone.label}”?`}
    subtitle="Its key stops working on its next message. Do this straight away if the phone is lost, stolen or replaced."
    footer={
      <Button
        variant="destructive"
        label="Revoke phone"
        busy={changes.busy}
        onPress={() =>
          changes.run(async () => {
            await paymentAutomation.revoke(phone.id);
            // Reached only when the revoke call succeeded. If it throws, the sheet stays open with
            // the phone still named, so the owner can try again.
            onClose();
          }, 'Phone revoked')
        }
      />
    }
  >
    <Text>Pair the new phone after.</Text>
  </Sheet>
);

const styles = StyleSheet.create({
  changes: { gap: 32 },
  card: { gap: space.md },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  title: { flex: 1 },
});
