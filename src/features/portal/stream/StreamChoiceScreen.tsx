/*
 * Reads the stream forms of the account and shows a card for each child, picked by the state of
 * that child's item. What is typed is held in useStreamDrafts, above the cards: a form reports
 * edits through type and a completed send through settle. The same drafts decide whether the page
 * is held.
 */
import { useQuery } from '@tanstack/react-query';
import { streams, type FamilyStreamPreference } from '@/client/endpoints/streams';
import { useWebT } from '@/i18n/web';
import { Reading } from '@/ui/Reading';
import { FadeIn } from '@/ui/Rise';
import { Screen } from '@/ui/Screen';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { useHeldPage } from '@/ui/useHeldPage';
import { ClosedChoice, DecidedChoice } from './StreamAnswer';
import { isChanged } from './streamChoice';
import { StreamForm } from './StreamForm';
import { keyOf, STREAM_FORMS, useStreamDrafts } from './useStreamDrafts';

/** Which stream each child of the account would like, and what the school has decided. */
export function StreamChoiceScreen() {
  const t = useWebT('portal.stream');
  const { draftFor, type, settle } = useStreamDrafts();
  const forms = useQuery({ queryKey: STREAM_FORMS, queryFn: streams.myForm });

  const shown = forms.data?.items ?? [];
  // Only items still open to choice count. An untouched draft equals its item, and spaces typed at
  // the ends of the texts are trimmed before comparing, so neither holds the page.
  useHeldPage(shown.some(item => item.canChoose && isChanged(draftFor(item), item)));

  // The order matters: an assigned stream shows as decided even if canChoose is still true.
  const cardOf = (item: FamilyStreamPreference) => {
    if (item.status === 'ASSIGNED') return <DecidedChoice item={item} />;
    if (!item.canChoose) return <ClosedChoice item={item} />;
    return (
      <StreamForm
        item={item}
        draft={draftFor(item)}
        onDraft={draft => type(item, draft)}
        onSent={sent => settle(item, sent)}
      />
    );
  };
  // The key includes the first choice and the status, so a first successful send mounts that card
  // anew. The draft survives this because it is not kept inside the card.
  return (
    <Screen title={t('title')} shows={[forms]} gap="xl">
      <Text variant="subhead" tone="secondary">
        {t('lede')}
      </Text>
      <Reading
        of={forms}
        strict
        loading={<StateView loading />}
        empty={{ icon: 'route', title: t('nothingToChoose'), detail: t('nothingToChooseBody') }}
      >
        {({ items }) =>
          items.map((item, index) => (
            <FadeIn key={keyOf(item)} index={index}>
              {cardOf(item)}
            </FadeIn>
          ))
        }
      </Reading>
    </Screen>
  );
}
