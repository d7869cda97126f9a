/*
 * Lists the kinds of notification in groups, with a switch for each on the chosen channel. A flip
 * is first kept as a local edit, then sent; a success is written into the query cache, and once
 * the answer is in, the edit is settled and the list read again. What a switch shows is therefore
 * looked up in layers by isOn: edit, stored list, default. One list holds the preferences of all
 * channels, so changing the channel only changes which entries are looked up.
 */
import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { preferences, type AlertPreference } from '@/client/endpoints/preferences';
import { errorText } from '@/client/errorText';
import { failureTitle } from '@/client/unanswered';
import { NotificationEvent, UNMUTABLE_EVENTS } from '@/domain';
import { useI18n } from '@/i18n/app';
import { Banner } from '@/ui/Banner';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Segmented } from '@/ui/Segmented';
import { SwitchRow } from '@/ui/SwitchRow';
import { useToast } from '@/ui/toast';
import { useEdits } from '@/ui/useEdits';
import { useTurns } from '@/ui/useTurns';
import { humanise } from '@/ui/words';

/** By the words that the names of their events begin with. */
const GROUPS = {
  account: ['ACCOUNT', 'PASSWORD', 'SECURITY', 'IMPERSONATION'],
  attendance: ['ATTENDANCE', 'BIOMETRIC'],
  marks: ['GRADE', 'REPORT', 'ASSIGNMENT'],
  fees: ['FEE', 'PAYMENT', 'RECEIPT'],
  school: ['EVENT', 'MAKEUP', 'BEHAVIOR', 'HEALTH', 'LIBRARY', 'TRANSPORT', 'ADMISSION'],
  platform: ['SYSTEM'],
} as const;

/**
 * Used to read, to write and to invalidate the list, so the three always reach the same cache
 * entry.
 */
const KEY = ['notifications', 'preferences'];

/**
 * An event has one preference for each channel, so only the pair identifies it. The same text keys
 * the edits and finds the stored entry.
 */
const nameOf = ({ event, channel }: Omit<AlertPreference, 'enabled'>) => `${event} ${channel}`;

/** What the school should tell of, and by which way. */
export function AlertSettingsScreen() {
  const { t } = useI18n();
  const toast = useToast();
  const cache = useQueryClient();
  const [channel, setChannel] = useState('IN_APP');
  const stored = useQuery({ queryKey: KEY, queryFn: preferences.list });
  // Each save is handed over as a function and not as a started promise, so the hook decides when
  // the request begins.
  const inTurn = useTurns();
  /** What was switched, until the school has answered. */
  const { edits, edit, settle } = useEdits<Record<string, boolean>>();
  // The saved preference goes in front of the held list without removing its older entry. This is
  // enough because isOn takes the first match. With no list held, the updater returns undefined
  // and the cache stays as it is.
  const change = useMutation({
    mutationFn: (preference: AlertPreference) => inTurn(() => preferences.set(preference)),
    // The switch would go back where the line dies before the list has been read again.
    onSuccess: (_, preference) =>
      cache.setQueryData(
        KEY,
        (held: typeof stored.data) => held && { preferences: [preference, ...held.preferences] },
      ),
    onError: error => toast.error(failureTitle(error, t('alerts.couldNotSave'), t), errorText(error, t)),
    // Runs after success and failure alike, and after onSuccess, so the cache already has the new
    // value when the edit is settled.
    onSettled: (_, __, preference) => {
      settle({ [nameOf(preference)]: preference.enabled });
      void cache.invalidateQueries({ queryKey: KEY });
    },
  });

  // An edit of false counts, since ?? passes over only null and undefined. An event with neither
  // an edit nor a stored entry is on.
  const isOn = (event: string) => {
    const name = nameOf({ event, channel });
    return edits[name] ?? stored.data?.preferences.find(held => nameOf(held) === name)?.enabled ?? true;
  };
  // An event whose name begins with none of the words in GROUPS lands in no group and gets no
  // switch. Groups left empty are dropped when drawn.
  const groups = (Object.keys(GROUPS) as (keyof typeof GROUPS)[]).map(key => ({
    key,
    events: Object.values(NotificationEvent).filter(event =>
      GROUPS[key].some(prefix => event.startsWith(prefix)),
    ),
  }));

  return (
    <Screen title={t('settings.notifications')}>
      <Banner icon="lock" title={t('alerts.locked')} />
      <Segmented
        value={channel}
        onChange={setChannel}
        options={[
          { value: 'IN_APP', label: t('alerts.inApp') },
          { value: 'EMAIL', label: t('alerts.email') },
          { value: 'SMS', label: t('alerts.sms') },
        ]}
      />
      <Reading of={stored} loading={6}>
        {() =>
          groups
            .filter(({ events }) => events.length > 0)
            .map(({ key, events }) => (
              <Section key={key} title={t(`alerts.groups.${key}`)}>
                {events.map(event => {
                  // Shown as on whatever is stored, and closed to change.
                  const isFixed = UNMUTABLE_EVENTS.has(event);
                  return (
                    <SwitchRow
                      key={event}
                      title={humanise(event)}
                      detail={isFixed ? t('alerts.cannotSwitchOff') : undefined}
                      value={isFixed || isOn(event)}
                      disabled={isFixed}
                      onChange={enabled => {
                        // Before the request, so that the switch moves under the finger.
                        edit({ [nameOf({ event, channel })]: enabled });
                        change.mutate({ event, channel, enabled });
                      }}
                    />
                  );
                })}
              </Section>
            ))
        }
      </Reading>
    </Screen>
  );
}
