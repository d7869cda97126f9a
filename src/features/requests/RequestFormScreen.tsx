/*
 * Lets the person pick a kind of request and shows the form for it. The kinds and their fields
 * come from one query. The choice of kind and of child live here, above the form, which is made
 * anew for each kind.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { requests } from '@/client/endpoints/requests';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { SelectField } from '@/ui/SelectField';
import { StateView } from '@/ui/StateView';
import { RequestForm } from './RequestForm';

/** Asks the school for something in writing, for oneself or about a pupil. */
export function RequestFormScreen({ studentId }: { studentId?: string }) {
  const forms = useQuery({ queryKey: ['requests', 'forms'], queryFn: requests.forms });
  const [kind, setKind] = useState('');
  // Kept outside the form, so the chosen child survives a change of kind while the answers start
  // afresh through `key`.
  const [childId, setChildId] = useState('');
  return (
    <Screen title="Ask the school" gap="lg">
      <Reading of={forms} loading={<StateView loading />}>
        {({ items }) => {
          // The empty text at the start matches no kind, so no form shows before a choice.
          const form = items.find(each => each.kind === kind);
          return (
            <>
              <SelectField
                label="What do you need?"
                placeholder="Choose…"
                options={items.map(({ kind: value, label }) => ({ value, label }))}
                value={kind}
                onChange={setKind}
              />
              {form && (
                <RequestForm
                  key={kind}
                  form={form}
                  studentId={studentId}
                  childId={childId}
                  onChild={setChildId}
                />
              )}
            </>
          );
        }}
      </Reading>
    </Screen>
  );
}
