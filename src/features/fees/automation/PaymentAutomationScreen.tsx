import { useState } from 'react';
import { useSignedIn } from '@/shell/session';
import { Segmented } from '@/ui/Segmented';
import { Office } from './Office';
import { OwnerSetup, useOwnerDrafts } from './OwnerSetup';

/** Receipts that the bank's text messages confirm: the owner sets it up, the office sees what came of it. */
export function PaymentAutomationScreen() {
  const { snapshot } = useSignedIn();
  const isOwner = snapshot.user.roles.includes('SCHOOL_OWNER');
  const [view, setView] = useState<'setup' | 'office'>(isOwner ? 'setup' : 'office');
  const drafts = useOwnerDrafts();
  const switcher = isOwner && (
    <Segmented
      value={view}
      onChange={setView}
      options={[
        { value: 'setup', label: 'Setup' },
        { value: 'office', label: 'Money received' },
      ]}
    />
  );
  return isOwner && view === 'setup' ? (
    <OwnerSetup switcher={switcher} drafts={drafts} />
  ) : (
    <Office switcher={switcher} />
  );
}
