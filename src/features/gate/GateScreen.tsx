/*
 * Shows the readers of the school and what they scanned on a chosen day, under two tabs. The
 * readers query runs on both tabs, since the banners and the tab count come from it, while scans
 * are fetched only on their own tab. Registering a reader leads from one sheet to the next: an
 * issued key opens the sheet that shows it once, and no key opens the set-up instructions.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { attendance, type BiometricDevice } from '@/client/endpoints/attendance';
import { useCan } from '@/shell/access';
import { Banner } from '@/ui/Banner';
import { DateField } from '@/ui/DateField';
import { Fab } from '@/ui/Fab';
import { useShownDay } from '@/ui/now';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { Segmented } from '@/ui/Segmented';
import { ShownOnce } from '@/ui/ShownOnce';
import { Text } from '@/ui/Text';
import { useSheet } from '@/ui/useSheet';
import { DeviceCard } from './DeviceCard';
import { readersQuery } from './readers';
import { RegisterSheet, type ReaderChoices } from './RegisterSheet';
import { Scans, type BiometricScan } from './Scans';
import { SetUpSheet } from './SetUpSheet';

/** The readers at the gates, and whom they have seen. */
export function GateScreen() {
  // Governs the approval banner, the register button and the buttons on each reader's card. The
  // banner about silent readers is shown to everybody.
  const canManage = useCan()('biometric:manage', 'FULL');
  const [tab, setTab] = useState<'scans' | 'devices'>('scans');
  const [date, setDate, today] = useShownDay();
  // Held here and not in the sheet, so the choices survive closing and reopening it while this
  // screen stays mounted.
  const [choices, setChoices] = useState<ReaderChoices>({
    protocol: 'ZK_ADMS',
    purpose: 'GATE',
    kind: 'FACE',
  });
  const registering = useSheet();
  // Carries the key itself as the sheet's value, so the sheet opens only with a key to show.
  const issued = useSheet<string>();
  const settingUp = useSheet();

  const devices = useQuery(readersQuery);
  // The day is part of the key, so each day is cached by itself and going back to one can show its
  // scans at once. Leaving the tab stops fetching but keeps the loaded data, and with it the count
  // on the tab.
  const scans = useQuery({
    queryKey: ['attendance', 'biometric', 'scans', date],
    queryFn: () => attendance.biometricScans<{ items: BiometricScan[] }>({ date }),
    enabled: tab === 'scans',
  });
  // Empty while loading or when the query has no data, which keeps both banners away until there
  // is something to tell.
  const readers = devices.data?.items ?? [];
  // Also takes precedence in the tab's count: with five readers of which two wait, the label reads
  // "Readers (2)", and with none waiting "Readers (5)".
  const waiting = readers.filter(({ awaitingApproval }) => awaitingApproval);
  // Leaves out those awaiting approval, so one reader is never named in both banners. The card
  // applies the same rule to its pills.
  const silent = readers.filter(({ awaitingApproval, isSilent }) => isSilent && !awaitingApproval);
  // Undefined until the scans have loaded, in which case the tab shows its plain label.
  const unmatched = scans.data?.items.filter(({ outcome }) => outcome === 'UNKNOWN').length;

  return (
    <>
      <Screen title="The gate" shows={[devices, scans]} gap="lg">
        <Text variant="subhead" tone="secondary">
          The readers, and what they have seen.
        </Text>
        {canManage && waiting.length > 0 && (
          <Banner
            tone="caution"
            title={told(
              waiting,
              'has called in and is waiting for you to approve it.',
              'have called in and are waiting for you to approve them.',
            )}
            detail="Until then they are sent nobody and nothing they send is believed."
          />
        )}
        {silent.length > 0 && (
          <Banner
            tone="critical"
            title={told(silent, 'has said nothing for a day.', 'have said nothing for a day.')}
            detail="Check them, or declare the day uncollectable so nobody is marked absent for it."
          />
        )}
        <Segmented
          options={[
            { value: 'scans', label: withCount('What it saw', unmatched) },
            { value: 'devices', label: withCount('Readers', waiting.length || readers.length) },
          ]}
          value={tab}
          onChange={setTab}
        />
        {tab === 'scans' ? (
          <>
            <DateField label="Day" maximum={today} value={date} onChange={setDate} />
            <Reading
              of={scans}
              empty={{
                icon: 'fingerprint',
                title: 'Nothing scanned',
                detail: 'Either nobody has come through the gate, or the reader is not reporting.',
              }}
            >
              {({ items }) => <Scans items={items} />}
            </Reading>
          </>
        ) : (
          <Reading
            of={devices}
            failed="No readers yet"
            empty={{
              icon: 'fingerprint',
              title: 'No readers yet',
              detail: canManage
                ? 'Register one by its serial number, then type this server into it.'
                : 'The school owner registers the readers.',
            }}
          >
            {({ items }) =>
              items.map(device => <DeviceCard key={device.id} device={device} canManage={canManage} />)
            }
          </Reading>
        )}
      </Screen>
      {canManage && <Fab label="Register a reader" onPress={registering.open} />}

      {registering.show((_, close) => (
        <RegisterSheet
          choices={choices}
          onChoices={setChoices}
          onClose={close}
          onRegistered={key => (key ? issued.open(key) : settingUp.open())}
        />
      ))}
      {issued.show((key, close) => (
        <ShownOnce
          title="Write this into the reader"
          subtitle="Shown once. Nothing stored here can produce it again — if it is lost, register the reader afresh."
          secrets={[{ value: key }]}
          done="I have written it down"
          onClose={close}
        />
      ))}
      {settingUp.show((_, close) => (
        <SetUpSheet onClose={close} />
      ))}
    </>
  );
}

/**
 * Names the reader when there is just one and otherwise gives the number, as in "3 readers have
 * said nothing for a day." Callers check that the list is not empty first; an empty one would read
 * "0 readers".
 */
const told = (readers: readonly BiometricDevice[], one: string, many: string) =>
  readers.length === 1 ? `${readers[0]!.name} ${one}` : `${readers.length} readers ${many}`;

/**
 * Zero and undefined both leave the label bare, so the tab never reads "(0)"; a count of 4 gives
 * "Readers (4)".
 */
const withCount = (label: string, count = 0) => (count ? `${label} (${count})` : label);
