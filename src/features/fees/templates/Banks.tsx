/*
 * Lists each bank with its message templates and opens one sheet for the bank and another for a
 * template. A null bank means a new one, and a missing template means a new one under that bank.
 * Both sheets have a callback that reads the subject again through bankNow, so they can work from
 * the present record and not from the list on the page.
 */
import { Button } from '@/ui/Button';
import { formatRelative } from '@/ui/dates';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { useSheet } from '@/ui/useSheet';
import { banksQuery } from './banksQuery';
import { BankSheet } from './BankSheet';
import { LANGUAGES, TEMPLATE_TONE, type BankRecord, type SmsTemplate } from './template';
import { TemplateSheet } from './TemplateSheet';

/**
 * With senders A and B, one school and the bank inactive, this reads "Sends as A, B · 1 school ·
 * off". An empty sender list joins to an empty string and so falls back to "no sender set".
 */
const describe = ({ senderIds, schoolsUsing, isActive }: BankRecord) =>
  `Sends as ${senderIds.join(', ') || 'no sender set'} · ${schoolsUsing} school${schoolsUsing === 1 ? '' : 's'}${isActive ? '' : ' · off'}`;

/**
 * Calls the query function directly and so goes past the cache; gives undefined when the bank is
 * no longer listed.
 */
const bankNow = async (id: string) => (await banksQuery.queryFn()).find(bank => bank.id === id);

/** The banks and wallets, each with the templates that read its messages. */
export function Banks({ banks }: { banks: readonly BankRecord[] }) {
  const editing = useSheet<BankRecord | null>(({ id }) => bankNow(id));
  const opened = useSheet<{ bank: BankRecord; template?: SmsTemplate }>(
    async ({ bank: { id }, template }) => {
      const bank = await bankNow(id);
      const now = bank?.templates.find(each => each.id === template?.id);
      // Tells a new template from a vanished one. With no template asked for, the bank alone is
      // enough; if one was asked for but is gone, or the bank itself is gone, the result is
      // undefined.
      return bank && (now || !template) ? { bank, template: now } : undefined;
    },
  );
  return (
    <>
      <Button variant="tinted" icon="plus" label="Add a bank or wallet" onPress={() => editing.open(null)} />
      {banks.map(bank => (
        <Section
          key={bank.id}
          title={bank.name}
          action={{ label: 'Edit', onPress: () => editing.open(bank) }}
          footer={describe(bank)}
        >
          {bank.templates.map(template => (
            <TemplateRow
              key={template.id}
              template={template}
              onPress={() => opened.open({ bank, template })}
            />
          ))}
          <Row icon="plus" title="New template" onPress={() => opened.open({ bank })} />
        </Section>
      ))}
      {editing.show((bank, close) => (
        <BankSheet bank={bank} onClose={close} />
      ))}
      {opened.show((subject, close) => (
        <TemplateSheet {...subject} onClose={close} />
      ))}
    </>
  );
}

/**
 * A language with no entry in LANGUAGES is shown as English.
 */
function TemplateRow({ template, onPress }: { template: SmsTemplate; onPress: () => void }) {
  const { version, messageType, language, status, samples, updatedAt } = template;
  return (
    <Row
      title={`v${version} · ${messageType.toLowerCase()} · ${LANGUAGES[language] ?? 'English'}`}
      detail={`${samples.length} sample(s) · updated ${formatRelative(updatedAt)}`}
      note={<Pill label={status.toLowerCase()} tone={TEMPLATE_TONE[status]} />}
      onPress={onPress}
    />
  );
}
