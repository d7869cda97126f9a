import { useRef, useState } from 'react';
import { emailAdmin, type BroadcastDraft, type EmailBroadcast } from '@/client/endpoints/emailAdmin';
import { ToldError } from '@/client/errorText';
import { isSame, notBegun } from '@/client/unanswered';
import { useI18n } from '@/i18n/app';
import { useChange } from '@/ui/useChange';
import { useSave } from '@/ui/useSave';
import { useTurns } from '@/ui/useTurns';
import { firstText } from '../languages';
import { broadcastsQuery } from './queries';
import { isBeingWritten } from './words';

const draftOf = (broadcast?: EmailBroadcast): BroadcastDraft => ({
  subject: broadcast?.subject ?? {},
  preheader: broadcast?.preheader ?? {},
  body: broadcast?.body ?? {},
  buttonLabel: broadcast?.buttonLabel ?? {},
  buttonUrl: broadcast?.buttonUrl || undefined,
  audience: broadcast?.audience ?? [],
  schoolIds: broadcast?.schoolIds ?? [],
});

const isSameText = (stored: EmailBroadcast, sent: BroadcastDraft) =>
  (['subject', 'body'] as const).every(
    part => firstText(stored[part]).trim() === firstText(sent[part]).trim(),
  );

const isPlannedFor = ({ status, scheduledAt }: EmailBroadcast, at?: string) =>
  !!at && status === 'SCHEDULED' && Date.parse(scheduledAt ?? '') === Date.parse(at);

interface Stored {
  id?: string;
  form: BroadcastDraft;
  /** As the server may hold it by what was read and sent here: anything else is a colleague's. */
  known: readonly BroadcastDraft[];
}

/** A broadcast as it is being written, and how much of that the server has. */
export function useBroadcast(broadcast?: EmailBroadcast) {
  const { t } = useI18n();
  const [form, setForm] = useState(() => draftOf(broadcast));
  const [stored, setStored] = useState<Stored>({ id: broadcast?.id, form, known: [form] });
  /** The same for what is under way, which must not go by what was on the screen when it began. */
  const now = useRef({ form, stored });
  const inTurn = useTurns();
  const create = useSave({
    list: broadcastsQuery,
    body: (written: BroadcastDraft) => written,
    add: emailAdmin.create,
    update: emailAdmin.update,
    isIt: isSameText,
  });
  const goOut = useChange(({ id, at }: { id: string; at?: string }) => emailAdmin.send(id, at), {
    lookUp: async ({ id, at }) => {
      const held = await emailAdmin.broadcast(id);
      return (!isBeingWritten(held) || isPlannedFor(held, at)) && held;
    },
  });

  /**
   * Sees to it that the server has exactly what is on the screen at this moment, and gives the broadcast's id. A running
   * save is waited for: it holds an older text, and may be the one that creates the broadcast.
   */
  const ensureSaved = () => {
    const written = now.current.form;
    const store = (held: Stored) => {
      now.current.stored = held;
      setStored(held);
    };
    return inTurn(async () => {
      const { id, form: last, known } = now.current.stored;
      if (id) {
        const held = draftOf(await emailAdmin.broadcast(id).catch(notBegun));
        if (!known.some(one => isSame(one, held))) {
          // The next press puts in its place what is on the screen.
          store({ id, form: held, known: [held] });
          throw new ToldError(t('saving.changedMeanwhile'));
        }
        if (last === written) return id;
        store({ id, form: last, known: [...known, written] });
      }
      const saved = await (id ? emailAdmin.update(id, written) : create.send(written));
      store({ id: saved.id, form: written, known: [written] });
      return saved.id;
    });
  };
  return {
    form,
    id: stored.id,
    isChanged: form !== stored.form,
    hasChanges: () => now.current.form !== now.current.stored.form,
    edit: (change: Partial<BroadcastDraft>) => {
      now.current.form = { ...now.current.form, ...change };
      setForm(now.current.form);
    },
    ensureSaved,
    /** Sends what is on the screen: now, or at an instant. */
    send: async (at?: string) => goOut.send({ id: await ensureSaved(), at }),
  };
}
