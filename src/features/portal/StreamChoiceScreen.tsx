/*
 * Shows a card for each child's stream choice and keeps the drafts of all cards in one map above
 * them. The query brings the items, cardOf picks the card for each, and the form reports its edits
 * back into the map. keyOf names both a card and its draft, so a new first choice or status
 * remounts the card and leaves the old draft unread.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { streams, type FamilyStreamPreference } from '@/client/endpoints/streams';
import { useWebT } from '@/i18n/web';
import { Reading } from '@/ui/Reading';
import { FadeIn } from '@/ui/Rise';
import { Screen } from '@/ui/Screen';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useHeldPage } from '@/ui/useHeldPage';
import { ClosedChoice, DecidedChoice } from './StreamAnswer';
import { draftOf, isChanged, type StreamDraft } from './streamChoice';
import { StreamForm } from './StreamForm';

/** A card begins afresh once the school holds another choice, or has decided. */
const keyOf = ({ id, firstChoice, status }: FamilyStreamPreference) => [id, firstChoice, status].join(' ');

/** Which stream each child of the account would like, and what the school has decided. */
export function StreamChoiceScreen() {
  const t = useWebT('portal.stream');
  // What is typed outlives a failed reading, which takes the cards away.
  const [drafts, setDrafts] = useState<Readonly<Record<string, StreamDraft>>>({});
  const forms = useQuery({ queryKey: ['streams', 'mine'], queryFn: streams.myForm });

  const shown = forms.data?.items ?? [];
  // An untouched form is compared as draftOf(item), and an item that is closed to choosing does
  // not count, even if a draft of it is left in the map.
  const isTyped = (item: FamilyStreamPreference) =>
    item.canChoose && isChanged(drafts[keyOf(item)] ?? draftOf(item), item);
  useHeldPage(shown.some(isTyped));

  const cardOf = (item: FamilyStreamPreference) => {
    // Comes before canChoose, so an assigned stream shows as decided whatever that flag says.
    if (item.status === 'ASSIGNED') return <DecidedChoice item={item} />;
    if (!item.canChoose) return <ClosedChoice item={item} />;
    return (
      <StreamForm
        item={item}
        draft={drafts[keyOf(item)] ?? draftOf(item)}
        onDraft={draft => setDrafts(now => ({ ...now, [keyOf(item)]: draft }))}
      />
    );
  };
  return (
    <Screen title={t('title')} shows={[forms]} contentStyle={{ gap: space.xl }}>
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
