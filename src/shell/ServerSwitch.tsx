/*
 * Shows the host of the server in use and opens a sheet to choose another or drop the choice. What
 * is typed is parsed on each render and checked with the server on saving. Then the session and
 * the query cache are emptied before the new address is stored, and the host line is read again.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { View } from 'react-native';
import { clearSession } from '@/client/http';
import {
  API_URL,
  BUILT_IN_API_URL,
  checkServer,
  parseServer,
  saveServer,
  serverHost,
  WEB_URL,
  type ServerAddress,
} from '@/client/server';
import { useI18n } from '@/i18n/app';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { Press } from '@/ui/Press';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useIsOpen } from '@/ui/useIsOpen';
import { useSheet } from '@/ui/useSheet';

/** Says which school server the app talks to, and lets people choose another. */
export function ServerSwitch() {
  const { t } = useI18n();
  // A copy in state: a change inside the server module would not render this line again by itself.
  const [host, setHost] = useState(serverHost);
  const choice = useSheet();
  return (
    <>
      <Press
        hitSlop={12}
        onPress={choice.open}
        style={{ flexDirection: 'row', justifyContent: 'center', gap: space.xs }}
      >
        <Text variant="caption" tone="tertiary" numberOfLines={1} style={{ flexShrink: 1 }}>
          {t('signIn.server', { host })}
        </Text>
        <Text variant="caption" tone="accent">
          {t('signIn.serverChange')}
        </Text>
      </Press>
      {choice.show((_, close) => (
        <ServerSheet onChanged={() => setHost(serverHost())} onClose={close} />
      ))}
    </>
  );
}

function ServerSheet({ onChanged, onClose }: { onChanged: () => void; onClose: () => void }) {
  const { t } = useI18n();
  const cache = useQueryClient();
  const [typed, setTyped] = useState(() => WEB_URL.replace('https://', ''));
  const [busy, setBusy] = useState(false);
  const [problem, setProblem] = useState('');
  // While this is empty, the save button stays disabled.
  const candidate = parseServer(typed);
  const isOpen = useIsOpen();

  // Without an argument this is the reset: the check is skipped and saveServer gets undefined.
  const change = async (chosen?: ServerAddress) => {
    if (busy) return;
    setBusy(true);
    setProblem('');
    const server = chosen && (await checkServer(chosen.api));
    // A server that answers after the sheet was closed is not used any more.
    if (!isOpen.current) return;
    // A chosen server that does not pass the check leaves session and cache untouched.
    if (server || !chosen) {
      try {
        // Neither the old server's account nor its answers may reach the new one.
        await clearSession();
        cache.clear();
        // Comes last: if clearing the session fails, the old address stays and the sheet remains
        // open with the problem.
        await saveServer(server);
        onClose();
      } catch {
        setProblem(t('common.failed'));
      }
      // Runs after a failure too, so the host line shows whatever address is then in force.
      onChanged();
    } else setProblem(t('signIn.serverBad'));
    setBusy(false);
  };

  return (
    <Sheet
      onClose={onClose}
      // A wrong address may keep silent for long.
      closableWhileBusy
      title={t('signIn.serverTitle')}
      subtitle={t('signIn.serverHint')}
      footer={
        <Button
          label={t('signIn.serverSave')}
          disabled={!candidate}
          busy={busy}
          onPress={() => change(candidate)}
        />
      }
    >
      <Field
        label={t('signIn.serverField')}
        value={typed}
        onChangeText={text => {
          setTyped(text);
          setProblem('');
        }}
        problem={problem}
        placeholder="school.example.et"
        verbatim
        keyboardType="url"
      />
      {API_URL !== BUILT_IN_API_URL && (
        <View>
          <Button label={t('signIn.serverReset')} variant="plain" disabled={busy} onPress={() => change()} />
        </View>
      )}
    </Sheet>
  );
}
