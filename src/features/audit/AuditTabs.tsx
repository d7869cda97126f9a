/*
 * Draws the switch between the trail and its alerts, and takes the AuditTab type from the options
 * themselves.
 */
import { Segmented } from '@/ui/Segmented';

const TABS = [
  { value: 'trail', label: 'Everything that changed' },
  { value: 'alerts', label: 'Worth a second look' },
] as const;

export type AuditTab = (typeof TABS)[number]['value'];

type AuditTabsProps = { value: AuditTab; onChange: (tab: AuditTab) => void };

export const AuditTabs = (tabs: AuditTabsProps) => <Segmented options={TABS} {...tabs} />;
