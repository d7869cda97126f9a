/*
 * Lists proposed changes to marks by status and, for those with full approval rights, opens the
 * sheet that decides them. The filter drives the query, and the query feeds both the list and the
 * sheet. The right to decide travels only through onDecide: where it is lacking the card gets no
 * callback and so no button, and the sheet cannot be opened from here.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { View } from 'react-native';
import { gradebook } from '@/client/endpoints/gradebook';
import { useCan } from '@/shell/access';
import { LongList } from '@/ui/LongList';
import { Reading } from '@/ui/Reading';
import { oneOf } from '@/ui/schoolLists';
import { Screen } from '@/ui/Screen';
import { Segmented } from '@/ui/Segmented';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useSheet } from '@/ui/useSheet';
import { DecideSheet } from './DecideSheet';
import { MarkCorrectionCard, type MarkCorrection } from './MarkCorrectionCard';

/**
 * INFO_REQUESTED has no option of its own here. The empty value stands for no filter and is still
 * a valid selection.
 */
const FILTERS = [
  { value: 'PENDING', label: 'Waiting' },
  { value: 'APPROVED', label: 'Approved' },
  { value: 'REJECTED', label: 'Refused' },
  { value: '', label: 'All' },
] as const;

/** Changes to published marks, for those who approve results. */
export function MarkCorrectionsScreen() {
  // Looked up once for the whole screen. Without it the list can still be read, as the query does
  // not depend on it.
  const decides = useCan()('gradebook:approve', 'FULL');
  const [filter, setFilter] = useState<(typeof FILTERS)[number]['value']>('PENDING');
  // Each filter has its own cache entry, the empty one included, so going back to an earlier
  // filter can show its list again.
  const corrections = useQuery({
    queryKey: ['gradebook', 'corrections', filter],
    // The empty value is turned into undefined, so that "All" asks for no particular status
    // instead of for a blank one.
    queryFn: () => gradebook.corrections<{ items: MarkCorrection[] }>({ status: filter || undefined }),
  });
  // Holds the correction that is being decided; DecideSheet receives it together with the function
  // that closes the sheet.
  const deciding = useSheet<MarkCorrection>(oneOf(corrections));
  return (
    <>
      <Screen title="Mark corrections" shows={[corrections]} gap="lg">
        <Text variant="subhead" tone="secondary">
          Changes to published marks, each proposed by the subject’s teacher in answer to a query. The mark
          does not move until somebody decides, and the family is told what was decided.
        </Text>
        <Segmented options={FILTERS} value={filter} onChange={setFilter} />
        <Reading
          of={corrections}
          empty={{
            icon: 'edit',
            title: filter === 'PENDING' ? 'Nothing waiting' : 'Nothing here',
            detail:
              'One appears when a teacher upholds a pupil’s or family’s query about a mark and names what it should be.',
          }}
        >
          {({ items }) => (
            <LongList items={items}>
              {correction => (
                <View style={{ paddingBottom: space.md }}>
                  <MarkCorrectionCard
                    correction={correction}
                    onDecide={decides ? () => deciding.open(correction) : undefined}
                  />
                </View>
              )}
            </LongList>
          )}
        </Reading>
      </Screen>
      {deciding.show((correction, close) => (
        <DecideSheet correction={correction} onClose={close} />
      ))}
    </>
  );
}
