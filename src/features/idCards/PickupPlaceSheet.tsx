/*
 * Edits the place where ready cards are collected and saves it trimmed, closing the sheet once
 * that is done.
 */
import { useState } from 'react';
import { idCards, type IdCardSummary } from '@/client/endpoints/idCards';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';

export function PickupPlaceSheet({ place, onClose }: { place: string; onClose: () => void }) {
  // `place` is just the starting value. Save needs two characters after trimming, so "A " keeps it
  // disabled, and the place cannot be emptied here.
  const [typed, setTyped] = useState(place);
  // Sends the same trimmed text that the button's length check measures.
  const save = useChange(() => idCards.savePickupPlace(typed.trim()), {
    writes: ({ pickupPlace }: IdCardSummary) => pickupPlace,
    touches: [['id-cards']],
    done: ['Saved', 'Ready notices now name this place.'],
    failed: 'Not saved',
    onDone: onClose,
  });
  return (
    <Sheet
      onClose={onClose}
      title="Where cards are collected"
      subtitle="Named in the notice a holder gets when their card is ready: “Please pick it up at …”."
      footer={<Button label="Save" disabled={typed.trim().length < 2} busy={save.busy} onPress={save.run} />}
    >
      <Field
        aria-label="Collection point"
        placeholder="the registrar's office, ground floor"
        maxLength={160}
        value={typed}
        onChangeText={setTyped}
      />
    </Sheet>
  );
}
