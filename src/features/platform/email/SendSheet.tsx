import { useQuery } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import { emailAdmin, type BroadcastDraft } from '@/client/endpoints/emailAdmin';
import { isUnanswered, OutcomeUnknown } from '@/client/unanswered';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { formatDateTime, formatNumber, plural } from '@/ui/format';
import { Reading } from '@/ui/Reading';
import { Segmented } from '@/ui/Segmented';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { useHeldSheet } from '@/ui/useHeldSheet';
import { useShowSaved } from '@/ui/useShowSaved';
import { languageName } from '../languages';
import { broadcastsQuery, leftToday, summaryQuery, touches, useReach } from './queries';
import { parseWhen, writeWhen } from './when';
import { audienceLabels, isBeingWritten, isOfSchools } from './words';

const HOUR = 60 * 60_000;

const TIMES = [
  { value: 'now', label: 'Now' },
  { value: 'later', label: 'Later' },
] as const;

/** Sends a broadcast, once: when the answer is lost, the server is asked what has become of it. */
function useSendOnce() {
  const isInDoubt = useRef(false);
  return async (id: string, at?: string) => {
    try {
      return await emailAdmin.send(id, at);
    } catch (failure) {
      // After a lost answer, a refusal may only say that the broadcast has gone out already.
      isInDoubt.current ||= isUnanswered(failure);
      if (!isInDoubt.current) throw failure;
      const now = await emailAdmin.broadcast(id).catch(() => {
        throw new OutcomeUnknown();
      });
      const isPlanned =
        !!at && now.status === 'SCHEDULED' && Date.parse(now.scheduledAt ?? '') === Date.parse(at);
      if (isBeingWritten(now) && !isPlanned) throw failure;
      return now;
    }
  };
}

type SendSheetProps = {
  form: BroadcastDraft;
  ensureSaved: () => Promise<string>;
  onClose: () => void;
  onSent: () => void;
};

export function SendSheet({ form, ensureSaved, onClose, onSent }: SendSheetProps) {
  const [time, setTime] = useState<'now' | 'later'>('now');
  const [typed, setTyped] = useState(() => writeWhen(new Date(Date.now() + HOUR)));
  const count = useReach(form);
  const { data: summary } = useQuery(summaryQuery);

  const reach = count.data?.total ?? 0;
  const left = summary && leftToday(summary);
  const isLater = time === 'later';
  const when = isLater ? parseWhen(typed) : undefined;
  const unwritten = (['am', 'om', 'ti'] as const).filter(language => !form.body[language]?.trim());
  const schools = isOfSchools(form) ? form.schoolIds.length : 0;

  const showSaved = useShowSaved();
  const sendOnce = useSendOnce();
  const sendSaved = async () => {
    const id = await ensureSaved();
    const sent = await sendOnce(id, when?.toISOString());
    showSaved(broadcastsQuery.queryKey, id, sent);
    return sent;
  };
  const send = useChange(sendSaved, {
    touches,
    done: ({ status, scheduledAt }) =>
      status === 'SCHEDULED' ? ['Scheduled', formatDateTime(scheduledAt)] : 'Sending has started',
    failed: 'Not sent',
    onDone: onSent,
  });
  // Until it is on its way nothing more can be written: what is sent is what was on the screen.
  const close = useHeldSheet(false, onClose, send.busy);
  return (
    <Sheet
      onClose={close}
      title="Send this broadcast"
      subtitle="Once sending starts the message can no longer be changed. It can be stopped."
      footer={
        <Button
          icon="send"
          label={isLater ? 'Schedule' : `Send to ${formatNumber(reach)}`}
          busy={send.busy}
          disabled={!reach || (isLater && !when)}
          onPress={send.run}
        />
      }
    >
      <Text>
        {`To ${audienceLabels(form)}${schools ? ` at ${plural(schools, 'school')}` : ''}: ${
          count.data ? plural(reach, 'person', 'people') : '… people'
        }.`}
      </Text>
      <Reading of={count} inForm loading={null} />
      {unwritten.length > 0 && (
        <Text tone="secondary">
          {`Not written in ${unwritten.map(language => languageName(language)).join(', ')}: those readers get English.`}
        </Text>
      )}
      {left !== undefined && reach > left && (
        <Banner
          title={`Only ${formatNumber(left)} more can go today`}
          detail="The rest go out automatically over the following days."
        />
      )}
      <Segmented options={TIMES} value={time} onChange={setTime} />
      {isLater && (
        <Field
          label="Send at"
          hint="Year-month-day hour:minute, in this phone’s time."
          problem={when ? undefined : 'Write it like 2026-12-05 09:00'}
          verbatim
          value={typed}
          onChangeText={setTyped}
        />
      )}
    </Sheet>
  );
}
