/*
 * Draws one ID card from `data`: preview, status pills, a progress line, the note of an
 * application, the PDF button and the way to apply for a new card. Printing and withdrawing each
 * run through `useChange`, whose `busy` flag drives their buttons. The draft of an application is
 * state of this block and is lent to `ApplySheet`, which hands changes back through
 * `setApplication`.
 */
import { StyleSheet, View } from 'react-native';
import { useState } from 'react';
import { idCards, type IdCard, type IdCardHolderView } from '@/client/endpoints/idCards';
import { useWebT } from '@/i18n/web';
import { ID_CARD_STATUS_LABELS } from '@/schemas';
import { Button } from '@/ui/Button';
import { Pill } from '@/ui/Pill';
import { Section } from '@/ui/Section';
import { Text } from '@/ui/Text';
import { useToast } from '@/ui/toast';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { ApplicationNote } from './ApplicationNote';
import { ApplySheet, NOTHING_YET } from './ApplySheet';
import { CardPreview } from './CardPreview';
import { applicationQuery } from './holderCard';
import { shareCardsPdf } from './printing';
import { STATUS_TONES } from './words';

/** What there is to say about a card; nothing about one that is worth nothing any more. */
const LINES: Partial<Record<string, 'pending' | 'printed' | 'ready' | 'delivered'>> = {
  PENDING: 'pending',
  PRINTED: 'printed',
  READY: 'ready',
  DELIVERED: 'delivered',
};

/**
 * PENDING with replacement LOST gives 'replacement', while PRINTED with LOST still gives
 * 'printed'. A status that `LINES` lacks gives undefined, and then no line is drawn at all.
 */
const lineOf = ({ status, replacement }: IdCard) =>
  status === 'PENDING' && replacement === 'LOST' ? 'replacement' : LINES[status];

type IdCardBlockProps = {
  data: IdCardHolderView & { card: IdCard };
  /** Whose card it is, by first name; none for one's own. */
  child?: { id: string; name: string };
  /** Among other things a title says what this is. */
  titled?: boolean;
};

/** A card as its holder carries it on the phone, how far the printed one is, and the way to a new one. */
export function IdCardBlock({ data, child, titled = false }: IdCardBlockProps) {
  const t = useWebT('idCard');
  const toast = useToast();
  const applying = useSheet();
  // Closing the sheet loses nothing of what was typed.
  const [application, setApplication] = useState(NOTHING_YET);
  // `pickupPlace` may be empty; the line below the pills then names the translated default place
  // instead.
  const { card, request, pickupPlace } = data;
  const { status, serial } = card;
  const line = lineOf(card);

  const save = useChange(() => shareCardsPdf([card], 'card'), {
    failed: t('failed'),
    // An empty `place` shows no toast, so a PDF that ended up nowhere is not reported as saved.
    onDone: place => place && toast.info(t('saved'), place),
  });
  const withdrawal = useChange((id: string) => idCards.withdraw(id), {
    touches: [['id-cards']],
    // Reads the applications afresh and answers whether the withdrawal of `id` has taken effect.
    // It has if the first application is another one, if there is none, or if it is marked
    // WITHDRAWN; the same id still PENDING gives false.
    lookUp: async id => {
      const [latest] = await applicationQuery(child?.id).queryFn();
      return latest?.id !== id || latest.status === 'WITHDRAWN';
    },
    done: t('withdrawn'),
    failed: t('failed'),
  });

  // The status pill falls back from the translation to the shared label and then to the raw
  // status, so an unknown status still shows something. A new card can be applied for when neither
  // the card nor the request is PENDING. A withdrawn request therefore hides its note but leaves
  // the button, and having no request at all leaves it too.
  return (
    <>
      <Section plain title={titled ? t('title') : undefined}>
        <View style={styles.block}>
          <CardPreview {...card} hint={t('flip')} />
          <View style={styles.pills}>
            <Pill
              label={
                t.has(`status.${status}`) ? t(`status.${status}`) : (ID_CARD_STATUS_LABELS[status] ?? status)
              }
              tone={STATUS_TONES[status] ?? 'neutral'}
            />
            {serial > 1 && <Pill label={t('cardNo', { serial })} />}
          </View>
          {line && (
            <Text variant="subhead" tone="secondary" style={styles.line}>
              {t(child ? `childLine.${line}` : `line.${line}`, {
                place: pickupPlace || t('defaultPlace'),
                name: child?.name ?? '',
              })}
            </Text>
          )}
          {request && request.status !== 'WITHDRAWN' && (
            <ApplicationNote
              request={request}
              child={child?.name ?? ''}
              onWithdraw={() => withdrawal.run(request.id)}
              withdrawing={withdrawal.busy}
            />
          )}
          <Button label={t('downloadPdf')} icon="download" busy={save.busy} onPress={save.run} />
          {status !== 'PENDING' && request?.status !== 'PENDING' && (
            <Button variant="tinted" label={t('apply')} onPress={() => applying.open()} />
          )}
        </View>
      </Section>
      {applying.show((_, close) => (
        <ApplySheet child={child} application={application} onChange={setApplication} onClose={close} />
      ))}
    </>
  );
}

const styles = StyleSheet.create({
  block: { gap: space.md },
  pills: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: space.sm },
  line: { textAlign: 'center', paddingHorizontal: space.md },
});
