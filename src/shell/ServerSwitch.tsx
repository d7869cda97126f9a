import { useQueryClient } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import { View } from 'react-native';
import { clearSession } from '@/client/http';
import {
  API_URL,
  BUILT_IN_API_URL,
  checkServer,
  parseServer,
  saveServer,
  serverHost,
  type ServerAddress,
} from '@/client/server';
import { useI18n } from '@/i18n/app';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { Press } from '@/ui/Press';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';

/** Says which school server the app talks to, and lets people choose another. */
export function ServerSwitch() {
  const { t } = useI18n();
  const cache = useQueryClient();
  const [host, setHost] = useState(serverHost);
  const [open, setOpen] = useState(false);
  const [typed, setTyped] = useState('');
  const [busy, setBusy] = useState(false);
  const [problem, setProblem] = useState('');
  const candidate = parseServer(typed);
  /** Counts the openings: a server that answers after its sheet was closed is not used any more. */
  const opening = useRef(0);

  const close = () => {
    opening.current += 1;
    setBusy(false);
    setOpen(false);
  };

  const change = async (server?: ServerAddress) => {
    if (busy) return;
    const mine = opening.current;
    setBusy(true);
    setProblem('');
    const isServer = !server || (await checkServer(server.api));
    if (opening.current !== mine) return;
    if (isServer) {
      try {
        // Neither the old server's account nor its answers may reach the new one.
        await clearSession();
        cache.clear();
        await saveServer(server);
        close();
      } catch {
        setProblem(t('common.failed'));
      }
      setHost(serverHost());
    } else setProblem(t('signIn.serverBad'));
    setBusy(false);
  };

  return (
    <>
      <Press
        hitSlop={12}
        onPress={() => {
          setTyped(host);
          setProblem('');
          setOpen(true);
        }}
        style={{ flexDirection: 'row', justifyContent: 'center', gap: space.xs }}
      >
        <Text variant="caption" tone="tertiary" numberOfLines={1} style={{ flexShrink: 1 }}>
          {t('signIn.server', { host })}
        </Text>
        <Text variant="caption" tone="accent">
          {t('signIn.serverChange')}
        </Text>
      </Press>
      <Sheet
        open={open}
        onClose={close}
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
            <Button
              label={t('signIn.serverReset')}
              variant="plain"
              disabled={busy}
              onPress={() => change()}
            />
          </View>
        )}
      </Sheet>
    </>
  );
}
