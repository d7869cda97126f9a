/*
 * Shows the visitors book of one house at a time and lets those who may write sign visitors in and
 * out. The outer component settles which house is shown and offers chips only when there is more
 * than one. Book then reads that house's visits, holds the filter and runs the signing out, and
 * VisitRow only draws what it is given. Choosing another house gives the same Book a new houseId,
 * so the filter stays as it was while the query changes.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { wellbeing, type Hostel, type HostelVisit } from '@/client/endpoints/wellbeing';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { ChipPick } from '@/ui/Chip';
import { formatDateTime } from '@/ui/dates';
import { optionsOf } from '@/ui/lists';
import { LongList } from '@/ui/LongList';
import { nameOf } from '@/ui/names';
import { Pill } from '@/ui/Pill';
import { Reading, type ReadingState } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { standsIn } from '@/ui/schoolLists';
import { Section } from '@/ui/Section';
import { Spinner } from '@/ui/Spinner';
import { useChange } from '@/ui/useChange';
import { useChosen } from '@/ui/useChosen';
import { useSheet } from '@/ui/useSheet';
import { dotted, inOnePiece } from '@/ui/words';
import { HOSTELS, visitsQuery } from './boarding';
import { VisitorSheet } from './VisitorSheet';

type VisitorsBookProps = { houses: ReadingState<{ items: Hostel[] }>; mayWrite: boolean };

/** Who came to see a boarder, house by house. */
export function VisitorsBook({ houses, mayWrite }: VisitorsBookProps) {
  // shown is the house itself, while the chips hand choose an id. It can be missing, which is why
  // the content below is guarded by it.
  const [shown, choose] = useChosen(houses.data?.items);
  return (
    <Reading of={houses} empty={{ icon: 'buildings', title: 'No boarding houses yet' }}>
      {({ items }) =>
        shown && (
          <>
            {items.length > 1 && <ChipPick options={optionsOf(items)} value={shown.id} onChange={choose} />}
            <Book houseId={shown.id} mayWrite={mayWrite} />
          </>
        )
      }
    </Reading>
  );
}

function Book({ houseId, mayWrite }: { houseId: string; mayWrite: boolean }) {
  // The button's label names the filter now in force, not what a press will do: "Still inside
  // only" means open visits are listed, and pressing it brings up everybody.
  const [openOnly, setOpenOnly] = useState(true);
  const visits = useQuery(visitsQuery(houseId, openOnly));
  // The house id travels with the sheet, so the visitor is signed in to the house that was shown
  // when the button was pressed.
  const signingIn = useSheet<string>();
  // The look-up asks for the full book whatever the filter says. A visitor who has left no longer
  // belongs among the open visits, so that list could never show an entry with leftAt filled in.
  const signOut = useChange((id: string) => wellbeing.signVisitorOut(id), {
    touches: [HOSTELS],
    lookUp: standsIn(visitsQuery(houseId, false), (visit, id) => visit.id === id && visit.leftAt),
    done: 'Signed out',
    failed: 'Could not sign them out',
    waits: true,
  });
  // The number in the section title comes from the response and isn't counted from the rows; it is
  // taken as 0 when the response leaves it out.
  return (
    <>
      <ButtonPair>
        <Button
          compact
          variant="outline"
          label={openOnly ? 'Still inside only' : 'Everybody'}
          onPress={() => setOpenOnly(!openOnly)}
        />
        {mayWrite && (
          <Button
            compact
            variant="tinted"
            icon="plus"
            label="Sign a visitor in"
            onPress={() => signingIn.open(houseId)}
          />
        )}
      </ButtonPair>
      <Reading
        of={visits}
        tellsFailure
        empty={{
          icon: 'person',
          title: openOnly ? 'Nobody is inside' : 'Nothing in the book',
          detail: 'Every visitor is signed in against the child they came for, and signed out when they go.',
        }}
      >
        {({ items, stillInside = 0 }) => (
          <Section
            title={`${stillInside} still inside`}
            footer={mayWrite ? 'Tap a visitor who is still inside to sign them out.' : undefined}
          >
            <LongList items={items}>
              {visit => (
                <VisitRow
                  visit={visit}
                  isLeaving={signOut.isBusyWith(visit.id)}
                  onPress={mayWrite && !visit.leftAt ? () => signOut.run(visit.id) : undefined}
                />
              )}
            </LongList>
          </Section>
        )}
      </Reading>
      {signingIn.show((id, close) => (
        <VisitorSheet houseId={id} onClose={close} />
      ))}
    </>
  );
}

type VisitRowProps = { visit: HostelVisit; isLeaving: boolean; onPress?: () => void };

/**
 * leftAt settles the look of the row: without it the row is amber with an "Inside" pill, with it
 * slate and a second time. Book leaves onPress undefined for a visitor who has left, or for a
 * reader who may not write, so signing out isn't offered there.
 */
function VisitRow({ visit, isLeaving, onPress }: VisitRowProps) {
  const { visitorName, relationship, student, arrivedAt, leftAt } = visit;
  return (
    <Row
      sentences
      icon="person"
      hue={leftAt ? 'slate' : 'amber'}
      title={visitorName + (relationship ? ` (${relationship})` : '')}
      detail={dotted(
        student && `for ${nameOf(student)}`,
        inOnePiece(`in ${formatDateTime(arrivedAt)}`),
        leftAt && inOnePiece(`out ${formatDateTime(leftAt)}`),
      )}
      note={!leftAt && <Pill tone="caution" label="Inside" />}
      accessory={isLeaving && <Spinner />}
      onPress={onPress}
    />
  );
}
