/*
 * Lets a parent pick one of their children, send consent for that child and see the exams that
 * child has ahead. The children come from the shared children query, and the chosen one drives
 * both the consent card and the exam list. Consents given are remembered only in this view's
 * state, so a fresh mount starts with none marked as done.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { onlineExams } from '@/client/endpoints/onlineExams';
import type { PortalChild } from '@/client/endpoints/portal';
import { useWebT } from '@/i18n/web';
import { childrenQuery } from '@/shell/childrenQuery';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { ChipPick } from '@/ui/Chip';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { useChosen } from '@/ui/useChosen';
import { ExamsAhead } from './ExamsAhead';

/** A parent agrees to the camera for each child, and sees what each has ahead. */
export function ParentView() {
  const { data } = useQuery(childrenQuery);
  // Ids whose consent went through since this view mounted. The list lives here and not in
  // Consent, because that is keyed by child and starts afresh on each switch: agree for A, look at
  // B, return to A, and A still shows as done.
  const [agreedFor, setAgreedFor] = useState<readonly string[]>([]);
  const children = data?.children ?? [];
  const [child, choose] = useChosen(children);
  // Also covers the time before the children have arrived, when the list is empty.
  if (!child) return null;
  return (
    <>
      {children.length > 1 && (
        <ChipPick
          options={children.map(({ id, firstName }) => ({ value: id, label: firstName }))}
          value={child.id}
          onChange={choose}
        />
      )}
      <Consent
        key={child.id}
        child={child}
        hasAgreed={agreedFor.includes(child.id)}
        onAgreed={() => setAgreedFor(now => [...now, child.id])}
      />
      <ExamsAhead studentId={child.id} />
    </>
  );
}

type ConsentProps = { child: PortalChild; hasAgreed: boolean; onAgreed: () => void };

function Consent({ child, hasAgreed, onAgreed }: ConsentProps) {
  const t = useWebT('onlineExams');
  const agree = useChange(() => onlineExams.consent(child.id), {
    failed: t('unavailable'),
    onDone: onAgreed,
  });
  return (
    <Section plain title={t('consentTitle')}>
      <Card>
        <Text variant="subhead">{t('consentBody', { child: child.firstName })}</Text>
        {!hasAgreed && <Button label={t('consentButton')} busy={agree.busy} onPress={agree.run} />}
      </Card>
      {hasAgreed && (
        <Card padded={false}>
          <Row icon="check" hue="green" title={t('consentDone')} />
        </Card>
      )}
    </Section>
  );
}
