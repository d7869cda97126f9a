/*
 * Begins a conversation: people are searched for and chosen, a subject and a message are written,
 * and success leads to the new thread. If sending fails after the page was left, the form is kept
 * in a module variable and the next empty form starts from it. Before that text is offered for
 * long, the list of threads is checked for a conversation that has arrived after all. The save
 * does a similar check, so that a repeated attempt can continue an existing thread.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useRouter } from 'expo-router';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { communication } from '@/client/endpoints/app';
import { errorText } from '@/client/errorText';
import { forgetAfterSession } from '@/client/forgetting';
import { FormError } from '@/client/formError';
import { useI18n } from '@/i18n/app';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { Fields } from '@/ui/Fields';
import { Flow } from '@/ui/Flow';
import { Icon } from '@/ui/Icon';
import { PersonRow } from '@/ui/PersonRow';
import { Press } from '@/ui/Press';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { ScrollArea } from '@/ui/ScrollArea';
import { SearchBar } from '@/ui/SearchBar';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { radius, space, usePalette } from '@/ui/tokens';
import { useDebounced } from '@/ui/useDebounced';
import { useForm } from '@/ui/useForm';
import { useHeldPage } from '@/ui/useHeldPage';
import { useSave } from '@/ui/useSave';
import { offered, withRecipient, type Correspondent } from './correspondents';
import type { ThreadSummary } from './thread';
import { threadQuery, threadsQuery } from './threadQueries';

/**
 * The search is part of the key, so each term has its own cached answer. The two uses below share
 * one entry while the search is empty.
 */
const useCorrespondents = (search: string, enabled = true) =>
  useQuery({
    queryKey: ['messages', 'correspondents', search],
    queryFn: () => communication.correspondents<{ items: Correspondent[] }>(search),
    enabled,
  });

/**
 * The state of the form. Null and an empty list differ in `chosen`: null still lets the person
 * from the link stand in, an empty list means that everybody was taken out.
 */
interface Written {
  /** Nobody has been chosen or taken out yet. */
  chosen: Correspondent[] | null;
  subject: string;
  message: string;
}

interface Unsent extends Written {
  /** The conversations that were there when it was sent: it has arrived if it stands in another one. */
  known?: readonly string[];
}

/** What failed after its page was left. The next new message begins with it, unless it has arrived all the same. */
let unsent: Unsent | undefined;
/**
 * Called without an argument it empties the store.
 */
const keepUnsent = (written?: Unsent) => {
  unsent = written;
};
// The variable outlives the page and would outlive the session too; this keeps one person's unsent
// text from the next who signs in.
forgetAfterSession(() => keepUnsent());

/** Whether a conversation has this subject and these people in it. */
const isTo = (
  thread: ThreadSummary,
  { subject, chosen }: { subject: string; chosen: readonly { userId: string }[] | null },
) =>
  thread.subject === subject.trim() &&
  !!chosen?.every(({ userId }) => thread.participants?.some(person => person.userId === userId));

export type NewThreadProps = {
  /** The account to write to, when the page that leads here knows it. */
  to?: string;
  /**
   * Also the measure of whether the form was changed: the page counts as touched once the subject
   * differs from it.
   */
  subject?: string;
  /**
   * A prepared message. It takes precedence over a kept one, which then stays in store for a later
   * form.
   */
  text?: string;
};

/** The form that begins a conversation. */
export function NewThread({ to, subject: givenSubject = '', text = '' }: NewThreadProps) {
  const { t } = useI18n();
  const router = useRouter();
  const cache = useQueryClient();
  const [search, setSearch] = useState('');
  // Evaluated once, for the first render. A prepared text wins, then what is kept, then an empty
  // form with the given subject.
  const [form, change] = useForm<Written>(
    () => (!text && unsent) || { chosen: null, subject: givenSubject, message: text },
  );
  const { chosen, subject, message } = form;
  // A ref, because it is written while sending and read when a failure is kept, and no drawing
  // depends on it.
  const known = useRef<Unsent['known']>(undefined);
  // Held in state because the effect below empties the module variable right after the first
  // render, while the check for arrival needs the value for longer.
  const [kept] = useState(text ? undefined : unsent);
  const threads = useQuery({ ...threadsQuery, enabled: !!kept });
  // If 'a' and 'b' were known and the list now holds 'a', 'b' and 'c', only 'c' can be the message
  // that arrived, and it must also match in subject and people. Without known ids nothing is
  // concluded and the text stays.
  const hasArrived =
    kept?.known && threads.data?.items.some(thread => !kept.known?.includes(thread.id) && isTo(thread, kept));
  // Changes state during render, so the condition has to turn false by itself: the message is
  // emptied, which ends it. Comparing with the kept text also spares a message that has been
  // edited meanwhile.
  if (hasArrived && message && message === kept?.message)
    change({ chosen: null, subject: givenSubject, message: '' });
  // Runs after the first render has taken the text over, so it isn't offered twice. With a
  // prepared text nothing was taken, and the store is left alone.
  useEffect(() => {
    if (!text) keepUnsent();
  }, [text]);

  const activeSearch = useDebounced(search.trim());
  const candidates = useCorrespondents(activeSearch);
  // Needed just to turn the given account into a person with a name, so it isn't asked for without
  // one.
  const everybody = useCorrespondents('', to !== undefined);
  // Only until the person chooses for themselves: whoever they take out stays out.
  const recipients = chosen ?? everybody.data?.items.filter(({ userId }) => userId === to) ?? [];

  const start = useSave({
    list: threadsQuery,
    // Reads the form when sending starts. The recipients are checked before the subject, so with
    // both missing the first message is about them. The subject is measured after trimming: "A "
    // has length 1 and is refused.
    body: () => {
      const title = subject.trim();
      if (!recipients.length) throw new FormError(t('messages.needsRecipient'));
      if (title.length < 2) throw new FormError(t('messages.needsSubject'));
      return {
        subject: title,
        body: message.trim(),
        participantIds: recipients.map(({ userId }) => userId),
      };
    },
    // The ids are noted before the request goes out; noted afterwards, they could include the new
    // thread and hide its arrival. When the list was never loaded they stay undefined.
    add: sent => {
      known.current = cache
        .getQueryData<{ items: ThreadSummary[] }>(threadsQuery.queryKey)
        ?.items.map(({ id }) => id);
      return communication.startThread(sent);
    },
    // A conversation that has begun keeps its subject; what was changed of the message follows in it.
    update: async (id, { body }) => {
      // Reads the thread afresh and replies only if no message in it has this text, so repeating
      // an unchanged message doesn't post it twice.
      const { messages } = await threadQuery(id).queryFn();
      if (messages.every(sent => sent.body !== body)) await communication.reply(id, body);
      return { id };
    },
    // Wraps the ids in objects because isTo compares people. It asks that the recipients be among
    // the participants, so the writer's own presence there doesn't matter.
    isIt: (thread, { subject: title, participantIds }) =>
      isTo(thread, { subject: title, chosen: participantIds.map(userId => ({ userId })) }),
    about: sent => sent.participantIds.join(),
    touches: [['messages']],
    // Stores the recipients in effect rather than `chosen`, which may still be null when the
    // person came from the link; the next form has no such link to go by.
    keep: () => keepUnsent({ ...form, chosen: recipients, known: known.current }),
    // Replaces the form in the history, so going back from the thread doesn't lead to a form
    // already sent.
    leave: ({ id }) => router.replace({ pathname: '/messages/[id]', params: { id } }),
  });
  // Text or subject must differ from what was given; choosing people alone doesn't hold the page.
  // While sending and after success it is released, which the move to the thread relies on.
  useHeldPage(!start.busy && !start.isDone && (message !== text || subject !== givenSubject));
  // As high as a long answer, so that the form below stays where it is. Whoever has chosen somebody goes on to write, and
  // needs to see what is there.
  const height = recipients.length && !search ? 110 : 300;

  return (
    <Screen title={t('messages.new')} gap="lg">
      <Fields closed={start.busy} style={{ gap: space.lg }}>
        <Section plain title={t('messages.to')}>
          {recipients.length > 0 && (
            <Flow>
              {recipients.map(person => (
                <RecipientChip
                  key={person.userId}
                  name={person.name}
                  onPress={() =>
                    change({ chosen: recipients.filter(({ userId }) => userId !== person.userId) })
                  }
                />
              ))}
            </Flow>
          )}
          <SearchBar value={search} onChangeText={setSearch} placeholder={t('messages.search')} />
        </Section>
        {candidates.isPending ? (
          <View style={[styles.awaited, { height }]}>
            <StateView loading />
          </View>
        ) : candidates.isError ? (
          <Section>
            <Row title={errorText(candidates.error, t)} />
          </Section>
        ) : (
          <Candidates
            groups={offered(candidates.data.items, recipients)}
            searched={activeSearch !== ''}
            height={height}
            onChoose={person => {
              // Starts from the recipients in effect, so a person given by the link is kept when
              // another is added. Clearing the search also lets the list shrink to 110.
              change({ chosen: withRecipient(recipients, person) });
              setSearch('');
            }}
          />
        )}
        <Field
          value={subject}
          onChangeText={typed => change({ subject: typed })}
          placeholder={t('messages.subject')}
          aria-label={t('messages.subject')}
          maxLength={200}
        />
        <Field
          multiline
          value={message}
          onChangeText={typed => change({ message: typed })}
          placeholder={t('messages.body')}
          aria-label={t('messages.body')}
          maxLength={10_000}
          style={{ minHeight: 160 }}
        />
      </Fields>
      {start.error && (
        <Text variant="footnote" tone="critical" role="alert">
          {errorText(start.error, t)}
        </Text>
      )}
      <Button
        label={t('messages.send')}
        onPress={start.run}
        busy={start.busy}
        // A prepared message is complete before the person is known to whom it goes.
        disabled={!message.trim() || everybody.isLoading}
      />
    </Screen>
  );
}

/**
 * The whole chip is the button that removes the person; the cross is just a sign of it.
 */
function RecipientChip({ name, onPress }: { name: string; onPress: () => void }) {
  const palette = usePalette();
  return (
    <Press onPress={onPress} scaleTo={0.94} style={[styles.chip, { backgroundColor: palette.accentSoft }]}>
      <Text variant="subhead" tone="accent" numberOfLines={1} style={styles.name}>
        {name}
      </Text>
      <Icon name="close" size={15} color={palette.accent} />
    </Press>
  );
}

type CandidatesProps = {
  groups: ReturnType<typeof offered>;
  /**
   * Tells two empty results apart: after a search it says that nobody matches, without one it
   * draws nothing.
   */
  searched: boolean;
  /**
   * An upper limit for the list, which may be lower when few people are offered.
   */
  height: number;
  onChoose: (person: Correspondent) => void;
};

function Candidates({ groups, searched, height, onChoose }: CandidatesProps) {
  const { t } = useI18n();
  if (!groups.length) {
    return searched ? (
      <Text tone="secondary" style={{ textAlign: 'center' }}>
        {t('messages.noMatches')}
      </Text>
    ) : null;
  }
  return (
    // As many as a hundred people: they scroll by themselves, so that the message stays within reach.
    <ScrollArea nestedScrollEnabled style={[styles.candidates, { maxHeight: height }]}>
      <View style={{ gap: space.lg }}>
        {groups.map(({ heading, people }) => (
          <Section key={heading} title={t(heading)}>
            {people.map(person => (
              <PersonRow
                key={person.userId}
                name={person.name}
                detail={person.role}
                selected={false}
                onPress={() => onChoose(person)}
              />
            ))}
          </Section>
        ))}
      </View>
    </ScrollArea>
  );
}

/**
 * The chip is at most as wide as its line and the name may shrink, so a long name is cut short and
 * the cross stays visible.
 */
const styles = StyleSheet.create({
  awaited: { justifyContent: 'center' },
  candidates: { borderRadius: radius.lg },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 36,
    maxWidth: '100%',
    paddingHorizontal: 14,
    borderRadius: radius.pill,
  },
  name: { flexShrink: 1, fontWeight: '500' },
});
