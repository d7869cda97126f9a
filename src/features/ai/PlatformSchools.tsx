/*
 * Reads the month's AI use of the schools and lists one row per school with its tokens, requests
 * and cost. It only displays; nothing is changed from here.
 */
import { useQuery } from '@tanstack/react-query';
import { ai } from '@/client/endpoints/ai';
import { LongList } from '@/ui/LongList';
import { formatNumber } from '@/ui/numbers';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { dollars } from './dollars';

/**
 * `schoolId` is the key of the row, because two schools may bear the same name. `month` is already
 * summed up when it arrives, so no adding is done here.
 */
interface SchoolUse {
  schoolId: string;
  name: string;
  month: { tokens: number; requests: number; costUsd: number };
}

/** What each school has used this month. */
export function PlatformSchools() {
  const schools = useQuery({
    queryKey: ['platform', 'ai', 'schools'],
    queryFn: () => ai.platformSchools<SchoolUse[]>(),
  });
  // An empty list is handled by `Reading` through `empty`, so the section needs no such case.
  return (
    <Reading of={schools} empty={{ icon: 'buildings', title: 'No schools yet' }}>
      {items => (
        <Section>
          <LongList items={items} keyOf={({ schoolId }) => schoolId}>
            {({ name, month: { tokens, requests, costUsd } }) => (
              <Row
                title={name}
                detail={`${formatNumber(tokens)} tokens · ${requests} requests · ${dollars(costUsd)} this month`}
              />
            )}
          </LongList>
        </Section>
      )}
    </Reading>
  );
}
