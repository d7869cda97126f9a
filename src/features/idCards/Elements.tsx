/*
 * Lists what is on one side of the card and opens a sheet to add, change or remove an element.
 * Nothing is stored here except which element is open; changes go through `edit` and return with
 * `design`. The sheet looks its element up by id on each render, so it shows the current state and
 * not the one that was tapped.
 */
import type { ReactNode } from 'react';
import type { IdCardAudience } from '@/client/endpoints/idCards';
import type { IdCardDesign, IdCardElement } from '@/schemas';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { SelectField } from '@/ui/SelectField';
import { useSheet } from '@/ui/useSheet';
import { withElements, type CardSide, type EditDesign } from './designCopy';
import { ElementSheet, type ElementChange } from './ElementSheet';
import { additionsFor, detailOf, newElement, titleOf } from './elements';

type ElementsProps = {
  side: CardSide;
  design: IdCardDesign;
  audience: IdCardAudience;
  edit: EditDesign;
  /** The card, to be seen while something on it is changed. */
  preview: ReactNode;
};

/** What is printed on a side of the card. */
export function Elements({ side, design, audience, edit, preview }: ElementsProps) {
  /** As it was when it was tapped: once it is removed, the sheet sinks with that. */
  const selected = useSheet<IdCardElement>();
  // The list below shows these from last to first, so a newly added element stands at the top. It
  // reverses a copy, because `reverse` works in place and would reorder the design itself.
  const { elements } = design[side];
  // Runs `changed` on the element found in the list that `withElements` supplies, not on the
  // rendered one, so that steps can build on each other. An id that is no longer there changes
  // nothing.
  const change = (id: string, changed: ElementChange) =>
    edit(
      withElements(side, all =>
        all.map(element => (element.id === id ? { ...element, ...changed(element) } : element)),
      ),
    );
  return (
    <>
      <Section title={`On the ${side}`} footer="Tap something to restyle or move it.">
        {[...elements].reverse().map(element => (
          <Row
            key={element.id}
            title={titleOf(element)}
            detail={detailOf(element)}
            value={element.hidden ? 'Hidden' : undefined}
            onPress={() => selected.open(element)}
          />
        ))}
      </Section>
      <SelectField
        label="Add to the card"
        placeholder="Choose…"
        options={additionsFor(audience)}
        onChange={chosen => {
          const element = newElement(chosen, design.orientation);
          edit(withElements(side, all => [...all, element]));
          // Opened with the element itself, since `elements` does not contain it before the next
          // render. Until then the sheet falls back on what was opened.
          selected.open(element);
        }}
      />
      {selected.show((tapped, close) => (
        <ElementSheet
          element={elements.find(({ id }) => id === tapped.id) ?? tapped}
          audience={audience}
          preview={preview}
          onChange={changed => change(tapped.id, changed)}
          onRemove={() => {
            // Removes by the id that was tapped. While the sheet is closing the lookup finds
            // nothing, and the tapped element fills in.
            edit(withElements(side, all => all.filter(({ id }) => id !== tapped.id)));
            close();
          }}
          onClose={close}
        />
      ))}
    </>
  );
}
