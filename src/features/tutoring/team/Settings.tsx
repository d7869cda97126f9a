/*
 * Reads the tutoring settings, keeps unsaved edits beside them and draws the form that changes
 * them. `useTutoringSettings` owns the stored record, the edits and the saving; `Settings`
 * receives that state as a prop and lays the edits over what is stored. Fields report partial
 * changes through `edit`, and the button saves them as one record. Payment accounts are the
 * special case: they are edited as a whole list, so they are merged account by account with what
 * is stored by then.
 */
import { StyleSheet, View } from 'react-native';
import type { PaymentAccount } from '@/client/endpoints/tutoring';
import { tutoringTeam } from '@/client/endpoints/tutoringTeam';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { Fields } from '@/ui/Fields';
import { FigureField } from '@/ui/FigureField';
import { changedAt } from '@/ui/lists';
import { Reading } from '@/ui/Reading';
import { Section } from '@/ui/Section';
import { Segmented } from '@/ui/Segmented';
import { space } from '@/ui/tokens';
import { useWholeRecord } from '@/ui/useWholeRecord';
import { mergedAccounts } from './mergedAccounts';

interface TutoringSettings {
  commissionPct: number;
  /**
   * The form puts 1 in place of a figure of 0 or none, so it does not ask for a wait of zero
   * hours.
   */
  autoConfirmHours: number;
  paymentAccounts: PaymentAccount[];
  /**
   * Null stands for no text: the form shows it as an empty field, and turns an emptied field back
   * into null.
   */
  paymentInstructions: string | null;
  refundPolicy: string | null;
}

/**
 * At six accounts the button for adding disappears. A longer list that came from the server would
 * still be drawn in full and could be shortened.
 */
const MOST_ACCOUNTS = 6;
const METHODS = [
  { value: 'TELEBIRR', label: 'telebirr' },
  { value: 'BANK', label: 'Bank' },
];
/**
 * The same object goes into the list for each account added, so it must be replaced when edited
 * and not changed in place.
 */
const NEW_ACCOUNT: PaymentAccount = {
  method: 'TELEBIRR',
  label: 'telebirr',
  accountName: '',
  accountNumber: '',
};

/** The console keeps what is typed here, so that a look at another tab costs nothing of it. */
export const useTutoringSettings = (isShown: boolean) =>
  useWholeRecord<TutoringSettings>({
    queryKey: ['tutoring-team', 'settings'],
    queryFn: () => tutoringTeam.settings<TutoringSettings>(),
    enabled: isShown,
    // Picks the fields by name, so anything else that the server returned with the record is not
    // sent back.
    send: ({ commissionPct, autoConfirmHours, paymentAccounts, refundPolicy, paymentInstructions }) =>
      tutoringTeam.saveSettings({
        commissionPct,
        autoConfirmHours,
        paymentAccounts,
        refundPolicy,
        paymentInstructions,
      }),
    // For the plain fields the edit wins. The accounts need three lists: as edited, as they were
    // when editing began, and as they are now. If A and B were known, C was added here and a
    // colleague removed A, the result is B and C. The condition leaves the accounts out when
    // nobody touched them, as there is then no edited list to merge.
    merge: ({ paymentAccounts: edited, ...edits }, begun, now) => ({
      ...edits,
      ...(edited && {
        paymentAccounts: mergedAccounts(edited, begun.paymentAccounts, now.paymentAccounts),
      }),
    }),
    touches: [['tutoring-team']],
    done: 'Saved',
    failed: true,
  });

/**
 * Derived from the hook, so the two cannot drift apart.
 */
type SettingsProps = { settings: ReturnType<typeof useTutoringSettings> };

/** What the service keeps of a lesson, and what families read where they pay. */
export function Settings({ settings: { reading, edits, isEdited, edit, save } }: SettingsProps) {
  return (
    <Reading of={reading}>
      {stored => {
        // Edited fields win, while untouched ones keep following the stored record.
        const shown = { ...stored, ...edits };
        return (
          <Fields closed={save.busy} style={{ gap: space.xl }}>
            <Section plain title="Money">
              <View style={styles.form}>
                <FigureField
                  label="Vorl's share of each lesson, %"
                  keyboardType="decimal-pad"
                  held={shown.commissionPct}
                  onFigure={commissionPct => edit({ commissionPct })}
                />
                <FigureField
                  label="Hours before a given lesson confirms itself"
                  keyboardType="number-pad"
                  held={shown.autoConfirmHours}
                  onFigure={hours => edit({ autoConfirmHours: hours || 1 })}
                />
              </View>
            </Section>
            <Accounts
              accounts={shown.paymentAccounts}
              onChange={paymentAccounts => edit({ paymentAccounts })}
            />
            <Section plain title="What families read">
              <View style={styles.form}>
                <Field
                  multiline
                  label="Payment instructions"
                  value={shown.paymentInstructions ?? ''}
                  onChangeText={text => edit({ paymentInstructions: text || null })}
                />
                <Field
                  multiline
                  label="Cancellations and refunds"
                  value={shown.refundPolicy ?? ''}
                  onChangeText={text => edit({ refundPolicy: text || null })}
                />
              </View>
            </Section>
            <Button label="Save settings" disabled={!isEdited} busy={save.busy} onPress={save.run} />
          </Fields>
        );
      }}
    </Reading>
  );
}

type AccountsProps = { accounts: PaymentAccount[]; onChange: (accounts: PaymentAccount[]) => void };

/**
 * Holds no state of its own: each change hands the complete new list to `onChange`, which becomes
 * the `paymentAccounts` edit.
 */
function Accounts({ accounts, onChange }: AccountsProps) {
  // Accounts have no id, so the position in the list says which one is meant.
  const change = (index: number, part: Partial<PaymentAccount>) => onChange(changedAt(accounts, index, part));
  // The cards are keyed by position for the same reason. A key made from the label or number would
  // change with each letter typed, and React would mount the card anew and lose the focus.
  return (
    <Section plain title="Where families pay">
      {accounts.map(({ method, label, accountName, accountNumber }, index) => (
        <Card key={index} style={styles.form}>
          <Segmented options={METHODS} value={method} onChange={value => change(index, { method: value })} />
          <Field label="Label" value={label} onChangeText={text => change(index, { label: text })} />
          <Field
            label="Name on the account"
            value={accountName}
            onChangeText={text => change(index, { accountName: text })}
          />
          <Field
            label="Number"
            value={accountNumber}
            onChangeText={text => change(index, { accountNumber: text })}
          />
          <Button
            variant="plain"
            label="Remove"
            onPress={() => onChange(accounts.filter((_, place) => place !== index))}
          />
        </Card>
      ))}
      {accounts.length < MOST_ACCOUNTS && (
        <Button
          variant="tinted"
          icon="plus"
          label="Add an account"
          onPress={() => onChange([...accounts, NEW_ACCOUNT])}
        />
      )}
    </Section>
  );
}

const styles = StyleSheet.create({ form: { gap: space.lg } });
