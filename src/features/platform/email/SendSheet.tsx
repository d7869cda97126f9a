/*
 * Asks for a last confirmation before a broadcast goes out, either at once or at a typed moment.
 * The draft decides what is shown: how many people it reaches, which languages fall back to
 * English and whether today's limit spreads the send over several days. The typed time is parsed
 * on each render, and the button stays disabled until there is somebody to reach and, for a later
 * send, a readable time.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import type { BroadcastDraft, EmailBroadcast } from '@/client/endpoints/emailAdmin';
import { presentMoment } from '@/device/clock';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { formatDateTime } from '@/ui/dates';
import { Field } from '@/ui/Field';
import { formatNumber, plural } from '@/ui/numbers';
import { Reading } from '@/ui/Reading';
import { Segmented } from '@/ui/Segmented';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { languageName } from '../languages';
import { leftToday, summaryQuery, touches, useReach } from './queries';
import { parseWhen, writeWhen } from './when';
import { audienceLabels, isOfSchools } from './words';

const HOUR = 60 * 60_000;

const TIMES = [
  { value: 'now', label: 'Now' },
  { value: 'later', label: 'Later' },
] as const;

type SendSheetProps = {
  form: BroadcastDraft;
  /** Now, or at an instant. */
  send: (at?: string) => Promise<EmailBroadcast>;
  onClose: () => void;
  onSent: () => void;
};

export function SendSheet({ form, send, onClose, onSent }: SendSheetProps) {
  const [time, setTime] = useState<'now' | 'later'>('now');
  // Worked out once, when the sheet mounts, so a sheet left open keeps its first proposal: opened
  // at 08:15, it offers 09:15.
  const [typed, setTyped] = useState(() => writeWhen(new Date(presentMoment().getTime() + HOUR)));
  const count = useReach(form);
  const { data: summary } = useQuery(summaryQuery);

  // Zero while the count is loading, when it could not be read and when no audience is chosen, for
  // then the query does not run. The button stays off in each of these cases.
  const reach = count.data?.total ?? 0;
  // Undefined until the summary is there, which is not the same as 0: with nothing left the banner
  // still shows, with undefined it does not. A limit of 250 with 240 sent leaves 10, so a reach of
  // 11 brings the banner up.
  const left = summary && leftToday(summary);
  const isLater = time === 'later';
  // Undefined for an immediate send as well as for text that does not parse, so the button's check
  // has to ask `isLater` too.
  const when = isLater ? parseWhen(typed) : undefined;
  // English is not checked, being the text the others fall back on. Only the body counts: a
  // language with a subject but a blank body is still listed.
  const unwritten = (['am', 'om', 'ti'] as const).filter(language => !form.body[language]?.trim());
  // Schools still picked in a draft that goes to the newsletter alone count as 0, which leaves
  // them out of the sentence.
  const schools = isOfSchools(form) ? form.schoolIds.length : 0;

  // `toISOString` turns the phone's local time into a UTC instant. For an immediate send `when` is
  // undefined, and `send` takes that as now.
  const sending = useChange(() => send(when?.toISOString()), {
    touches,
    // The message follows the status in the answer, not the choice made on this sheet.
    done: ({ status, scheduledAt }) =>
      status === 'SCHEDULED' ? ['Scheduled', formatDateTime(scheduledAt)] : 'Sending has started',
    failed: 'Not sent',
    onDone: onSent,
  });
  return (
    <Sheet
      onClose={onClose}
      // Until it is on its way nothing more can be written: what is sent is what was on the screen.
      stays={sending.busy}
      title="Send this broadcast"
      subtitle="Once sending starts the message can no longer be changed. It can be stopped."
      footer={
        <Button
          icon="send"
          label={isLater ? 'Schedule' : `Send to ${formatNumber(reach)}`}
          busy={sending.busy}
          disabled={!reach || (isLater && !when)}
          onPress={sending.run}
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
