/*
 * Lets a family say where it paid: at a bank into which the school receives money, or at another
 * from a fixed list. The choice itself lives in the parent, which passes it down and gets each new
 * one through callbacks. While one of the school's banks is current, its account numbers are shown
 * to be copied; otherwise the list of other banks takes their place.
 */
import { useEffect, useState } from 'react';
import type { FamilyInstitution } from '@/client/endpoints/paymentAutomation';
import { copyText } from '@/device/clipboard';
import { useI18n } from '@/i18n/app';
import { Icon } from '@/ui/Icon';
import { MoneyRow } from '@/ui/MoneyRow';
import { Pill } from '@/ui/Pill';
import { Press } from '@/ui/Press';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { usePalette } from '@/ui/tokens';

/**
 * The first entry is the default, because LIKELY_BANK is taken from it. The names serve as row
 * keys and as the value that is handed on, so they must stay unique.
 */
const BANKS = [
  'Telebirr',
  'CBE Birr',
  'Commercial Bank of Ethiopia',
  'Awash Bank',
  'Dashen Bank',
  'Bank of Abyssinia',
  'Wegagen Bank',
  'Nib International Bank',
  'Cooperative Bank of Oromia',
  'Abay Bank',
  'Oromia Bank',
];

/** The usual one, until the family says otherwise. */
export const [LIKELY_BANK] = BANKS;

type BankSectionProps = {
  /** Those into which the school itself receives money. */
  institutions: readonly FamilyInstitution[];
  /**
   * Undefined stands for another bank.
   */
  current: FamilyInstitution | undefined;
  /** With an empty id for another bank. */
  onInstitution: (id: string) => void;
  otherBank: string;
  onOtherBank: (name: string) => void;
};

/** Where the money was paid, and the school’s own account numbers there. */
export function BankSection(props: BankSectionProps) {
  const { institutions, current, onInstitution, otherBank, onOtherBank } = props;
  const { t } = useI18n();
  // The row for another bank carries an empty id, which equals the fallback for a missing current
  // one, so it shows as selected then. With no institutions there is nothing to choose between and
  // the first section is left out.
  return (
    <>
      {institutions.length > 0 && (
        <Section title={t('pay.bank')}>
          {[...institutions, { id: '', name: t('pay.otherBank') }].map(({ id, name }) => (
            <Row
              key={id}
              title={name}
              selected={id === (current?.id ?? '')}
              onPress={() => onInstitution(id)}
            />
          ))}
        </Section>
      )}
      {current ? (
        <Section title={t('pay.payInto')} footer={t('pay.payIntoHint')}>
          {current.accounts.map(account => (
            <AccountRow key={account.accountNumber} {...account} />
          ))}
        </Section>
      ) : (
        <OtherBank bank={otherBank} onChange={onOtherBank} />
      )}
    </>
  );
}

/**
 * Folded, it is a single row with the chosen name; a press unfolds the whole list.
 */
function OtherBank({ bank, onChange }: { bank: string; onChange: (name: string) => void }) {
  const { t } = useI18n();
  const palette = usePalette();
  const [isOpen, setOpen] = useState(false);
  return (
    <Section title={t('pay.bank')}>
      {isOpen ? (
        BANKS.map(name => (
          <Row
            key={name}
            title={name}
            selected={name === bank}
            onPress={() => {
              onChange(name);
              // Choosing folds the list again, also when the same name is chosen.
              setOpen(false);
            }}
          />
        ))
      ) : (
        <Row
          title={bank}
          selected={false}
          accessory={<Icon name="chevronDown" size={18} color={palette.secondaryLabel} />}
          onPress={() => setOpen(true)}
        />
      )}
    </Section>
  );
}

const COPIED_MS = 1600;

function AccountRow({ accountNumber, accountName }: FamilyInstitution['accounts'][number]) {
  const { t } = useI18n();
  const [isCopied, setCopied] = useState(false);
  // The timer starts when the label turns to copied. Another press within the 1.6 seconds changes
  // no state, so the label still turns back 1.6 seconds after the first. The cleanup stops the
  // timer if the row goes away sooner.
  useEffect(() => {
    if (!isCopied) return;
    const wait = setTimeout(() => setCopied(false), COPIED_MS);
    return () => clearTimeout(wait);
  }, [isCopied]);
  // A copy that fails is swallowed and leaves the label as it was, so it says copied only after a
  // success.
  const copy = () =>
    copyText(accountNumber).then(
      () => setCopied(true),
      () => {},
    );
  return (
    <MoneyRow
      icon="building"
      hue="green"
      title={accountNumber}
      detail={accountName}
      note={
        <Press hitSlop={12} accessibilityLabel={`${t('pay.copy')} ${accountNumber}`} onPress={copy}>
          <Pill label={t(isCopied ? 'pay.copied' : 'pay.copy')} tone={isCopied ? 'positive' : 'accent'} />
        </Press>
      }
    />
  );
}
