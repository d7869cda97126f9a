/*
 * A form for one more bank or wallet account, whose typed values are held by the caller and not by
 * the sheet. Each field hands back a full copy of the account with one value changed. The button
 * runs the save through the changes object, which also supplies the busy state, and a finished
 * save empties the form and closes the sheet.
 */
import { paymentAutomation, type AutomationOverview } from '@/client/endpoints/paymentAutomation';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useSave } from '@/ui/useSave';
import type { OwnerChanges } from './useOwnerChange';

const accountsQuery = {
  queryKey: ['payment-automation', 'accounts'],
  // Reads the accounts out of the overview and caches them under a key of their own, as an array.
  queryFn: async () => (await paymentAutomation.overview()).accounts,
};

/**
 * Strips everything but digits before cutting: "1000 1234-56789" gives "6789". With fewer than
 * four digits it returns those there are.
 */
const lastDigits = (accountNumber: string) => accountNumber.replace(/\D/g, '').slice(-4);

export const NO_ACCOUNT = { institutionId: '', accountNumber: '', accountName: '' };

type AddAccountSheetProps = {
  institutions: AutomationOverview['institutions'];
  /** What has been typed so far; it outlives the sheet. */
  account: typeof NO_ACCOUNT;
  /**
   * Takes the whole account, not just the changed part, so a caller must spread the current one or
   * the other two values are lost.
   */
  onChange: (account: typeof NO_ACCOUNT) => void;
  changes: OwnerChanges;
  onClose: () => void;
};

export function AddAccountSheet({ institutions, account, onChange, changes, onClose }: AddAccountSheetProps) {
  const { institutionId, accountNumber, accountName } = account;
  const chosen = institutions.find(({ id }) => id === institutionId);
  // Digits are counted without spaces or dashes, so "12-34" is enough and "12a" is not. Four are
  // needed because lastDigits recognises the account by them. An unsupported bank does not block
  // the button; it only brings up the banner.
  const isReady = chosen && accountNumber.replace(/\D/g, '').length >= 4 && accountName.trim().length >= 2;
  const add = useSave({
    list: accountsQuery,
    body: () => account,
    add: paymentAutomation.addAccount,
    // The account is sent as typed, so the name is trimmed here before comparing. Numbers are
    // compared by their last four digits because, as the subtitle says, no more than those are
    // shown again.
    isIt: (added, sent) =>
      added.accountName === sent.accountName.trim() &&
      lastDigits(added.accountNumber) === lastDigits(sent.accountNumber),
    done: 'Account added',
    // The typed text outlives the sheet, so it has to be cleared here or the next opening would
    // show the old number. The bank is kept for adding another account there.
    onDone: () => {
      onChange({ ...NO_ACCOUNT, institutionId });
      onClose();
    },
  });
  return (
    <Sheet
      onClose={onClose}
      title="Add an account"
      subtitle="The number families send money to. Only its last four digits are shown again."
      footer={
        <Button
          label="Add account"
          disabled={!isReady}
          busy={changes.busy}
          onPress={() => changes.run(() => add.send())}
        />
      }
    >
      <SelectField
        label="Bank or wallet"
        required
        placeholder="Choose…"
        value={institutionId}
        options={institutions.map(({ id, name, supported }) => ({
          value: id,
          label: name,
          detail: supported ? undefined : 'Coming soon',
        }))}
        onChange={id => onChange({ ...account, institutionId: id })}
      />
      {chosen && !chosen.supported && (
        <Banner
          tone="caution"
          title="The platform cannot read this bank’s messages yet."
          detail="Receipts paid through it go to the finance office until it can."
        />
      )}
      <Field
        label="Account or wallet number"
        required
        placeholder="1000123456789"
        keyboardType="number-pad"
        value={accountNumber}
        onChangeText={typed => onChange({ ...account, accountNumber: typed })}
      />
      <Field
        label="Name on the account"
        required
        placeholder="Selam Academy"
        autoCapitalize="words"
        value={accountName}
        onChangeText={typed => onChange({ ...account, accountName: typed })}
      />
    </Sheet>
  );
}
