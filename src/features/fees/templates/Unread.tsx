/*
 * Lists the messages that no template could read and offers two ways forward. A button asks the
 * server to read them all again and reports how many were understood. A tap on a message looks up
 * the bank by its sender and opens the template sheet with that bank and the text filled in; if no
 * bank has that sender, the text is copied instead and a toast says what to do first.
 */
import { automationConsole } from '@/client/endpoints/automationConsole';
import { copyText } from '@/device/clipboard';
import { Button } from '@/ui/Button';
import { useCopy } from '@/ui/CopyButton';
import { formatDateTime } from '@/ui/dates';
import { LongList } from '@/ui/LongList';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { useToast } from '@/ui/toast';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { dotted } from '@/ui/words';
import { bankOf, type BankRecord, type UnreadSms } from './template';
import { TemplateSheet } from './TemplateSheet';

/**
 * Adds up the counts of all outcomes but `unrecognized`: { unrecognized: 4, a: 2, b: 1 } gives 3.
 * The starting 0 covers an answer with no other outcome, where `reduce` would otherwise throw.
 */
const understood = ({ unrecognized: _, ...outcomes }: Record<string, number>) =>
  Object.values(outcomes).reduce((sum, count) => sum + count, 0);

const UNKNOWN_SENDER = 'No bank sends as this sender yet — add it first.';

type UnreadProps = { messages: readonly UnreadSms[]; banks: readonly BankRecord[] };

/** The messages that no template could read: each is the beginning of a new template. */
export function Unread({ messages, banks }: UnreadProps) {
  const toast = useToast();
  const copy = useCopy();
  // Holds the bank and the message under the names that `TemplateSheet` takes as props, because it
  // is spread into the sheet below.
  const teaching = useSheet<{ bank: BankRecord; message: string }>();
  const reread = useChange<void, Record<string, number>>(() => automationConsole.reread(), {
    touches: [['platform', 'payment-automation']],
    // A count of 0 is a success with its own wording, apart from `failed`, which is for a request
    // that did not go through.
    done: outcomes => {
      const count = understood(outcomes);
      return ['Read again', count ? `${count} now understood.` : 'No template fits them yet.'];
    },
    failed: 'Not read',
  });
  // The toast waits for the clipboard, so "Copied" appears just when the copy succeeded. If it
  // fails, the advice to add the sender is still shown, without that claim.
  const open = ({ sender, body }: UnreadSms) => {
    const bank = bankOf(banks, sender);
    if (bank) return teaching.open({ bank, message: body });
    copyText(body).then(
      () => toast.info('Copied', UNKNOWN_SENDER),
      () => toast.info(UNKNOWN_SENDER),
    );
  };
  return (
    <>
      <Button
        variant="tinted"
        icon="refresh"
        label="Read them again"
        busy={reread.busy}
        onPress={reread.run}
      />
      {messages.length ? (
        <Section
          title="Messages no template could read"
          footer="Opening this list is recorded. Tap one to make a template from it; hold to copy it."
        >
          <LongList items={messages}>
            {message => (
              <Row
                sentences
                title={`${message.sender} · ${message.school}`}
                detail={`${message.body}\n${dotted(formatDateTime(message.receivedAt), message.reason)}`}
                onPress={() => open(message)}
                onLongPress={() => void copy(message.body)}
              />
            )}
          </LongList>
        </Section>
      ) : (
        <StateView icon="check" title="Every message was read" detail="Nothing is waiting for a template." />
      )}
      {teaching.show((subject, close) => (
        <TemplateSheet {...subject} onClose={close} />
      ))}
    </>
  );
}
