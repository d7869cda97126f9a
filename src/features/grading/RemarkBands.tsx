import { useQuery } from '@tanstack/react-query';
import { errorText } from '@/client/errorText';
import { gradebook } from '@/client/endpoints/gradebook';
import { useI18n } from '@/i18n/app';
import { useCan } from '@/shell/access';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { useSheet } from '@/ui/useSheet';
import { RemarkSheet } from './RemarkSheet';

/** What report cards say about a result, by the figure from which on it is said. */
export interface RemarkPolicy {
  basis: 'AVERAGE' | 'GPA';
  bands: { from: number | string; text: string }[];
}

const readPolicy = () => gradebook.remarkBands<RemarkPolicy>();

export function RemarkBands() {
  const { t } = useI18n();
  const mayChange = useCan()('gradebook:approve', 'FULL');
  const editing = useSheet(readPolicy);
  const { data, error } = useQuery({ queryKey: ['gradebook', 'remark-bands'], queryFn: readPolicy });
  return (
    <>
      <Section
        title="The remark on the card"
        footer={`Printed under the ${data?.basis === 'GPA' ? 'GPA' : 'average'} on every report card. The highest band a pupil reaches is the one printed.`}
        action={mayChange && data ? { label: 'Change', onPress: () => editing.open(data) } : undefined}
      >
        {!data && <Row title={error ? errorText(error, t) : t('common.loading')} />}
        {data?.bands.map(({ from, text }) => (
          <Row key={`${from} ${text}`} sentences title={text} value={`from ${from}`} />
        ))}
      </Section>
      {editing.show((policy, close) => (
        <RemarkSheet policy={policy} onClose={close} />
      ))}
    </>
  );
}
