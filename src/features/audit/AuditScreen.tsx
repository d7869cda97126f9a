import { useState } from 'react';
import { useCan } from '@/shell/access';
import { Alerts } from './Alerts';
import { AuditTabs, type AuditTab } from './AuditTabs';
import { Trail } from './Trail';

/** Who did what at the school, and what looks odd about it. */
export function AuditScreen() {
  const [tab, setTab] = useState<AuditTab>('trail');
  if (!useCan()('audit:view', 'FULL')) return <Trail />;
  const tabs = <AuditTabs value={tab} onChange={setTab} />;
  return tab === 'alerts' ? <Alerts tabs={tabs} /> : <Trail tabs={tabs} />;
}
