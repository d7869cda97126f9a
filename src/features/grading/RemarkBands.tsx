/*
 * Lists the remarks that report cards print and, for those who may approve in full, opens the
 * sheet that changes them. The same reader serves the query behind the list and the sheet.
 */
import { useQuery } from '@tanstack/react-query';
import { gradebook } from '@/client/endpoints/gradebook';
import { useI18n } from '@/i18n/app';
import { useCan } from '@/shell/access';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { useSheet } from '@/ui/useSheet';
import { RemarkSheet } from './RemarkSheet';

/** What report cards say about a result, by the figure from which on it is said. */
export interface RemarkPolicy {
  /**
   * Decides whether the starting figures of the bands are read as averages or as GPAs.
   */
  basis: 'AVERAGE' | 'GPA';
  bands: { from: number | string; text: string }[];
}

/**
 * Takes no arguments, so it can be handed as it is to both useSheet and useQuery.
 */
const readPolicy = () => gradebook.remarkBands<RemarkPolicy>();

export function RemarkBands() {
  const { t } = useI18n();
  const mayChange = useCan()('gradebook:approve', 'FULL');
  const editing = useSheet(readPolicy);
  // RemarkSheet names this same key as touched by its save; the two have to stay alike.
  const policy = useQuery({ queryKey: ['gradebook', 'remark-bands'], queryFn: readPolicy });
  // Needed outside the Reading as well: the action waits for it, and the footer says "average"
  // until it is there.
  const { data } = policy;
  return (
    <>
      <Section
        title="The remark on the card"
        footer={`Printed under the ${data?.basis === 'GPA' ? 'GPA' : 'average'} on every report card. The highest band a pupil reaches is the one printed.`}
        action={mayChange && data ? { label: 'Change', onPress: () => editing.open(data) } : undefined}
      >
        <Reading of={policy} loading={<Row title={t('common.loading')} />}>
          {({ bands }) =>
            bands.map(({ from, text }) => (
              <Row key={`${from} ${text}`} sentences title={text} value={`from ${from}`} />
            ))
          }
        </Reading>
      </Section>
      {editing.show((present, close) => (
        <RemarkSheet policy={present} onClose={close} />
      ))}
    </>
  );
}
