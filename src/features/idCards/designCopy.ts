import { useState } from 'react';
import type { IdCardTemplate } from '@/client/endpoints/idCards';
import { widenIdCardDesign, type IdCardDesign, type IdCardElement } from '@/schemas';

export type CardSide = 'front' | 'back';
type Part = 'colors' | 'texts' | 'watermark' | 'validity' | CardSide;

export interface DesignCopy {
  name: string;
  design: IdCardDesign;
}

export type EditDesign = ReturnType<typeof useDesignCopy>['edit'];

/**
 * The design as it is being changed, from what the school had of it when the page was opened. Each edit makes another
 * copy, so one that was made while the school was sent the last is still unsaved.
 */
export function useDesignCopy({ name, design }: IdCardTemplate) {
  const [copy, setCopy] = useState<DesignCopy>(() => ({ name, design: widenIdCardDesign(design) }));
  // An upright design of old is another one here than at the school.
  const [saved, setSaved] = useState(() => (copy.design === design ? copy : null));
  const [opened] = useState(copy);
  const isUnsaved = copy !== saved;
  return {
    copy,
    isUnsaved,
    /** Somebody has made another one of it that is not saved. */
    isChanged: isUnsaved && copy !== opened,
    markSaved: setSaved,
    rename: (text: string) => setCopy(now => ({ ...now, name: text })),
    edit: (change: (now: IdCardDesign) => Partial<IdCardDesign>) =>
      setCopy(now => ({ ...now, design: { ...now.design, ...change(now.design) } })),
  };
}

/** Changes some of a part of the design and leaves the rest of it. */
export const within =
  <Key extends Part>(part: Key, changed: Partial<IdCardDesign[Key]>) =>
  (now: IdCardDesign): Partial<IdCardDesign> => ({ [part]: { ...now[part], ...changed } });

/** What is printed on a side, from the lowest to the topmost. */
export const withElements =
  (side: CardSide, change: (elements: IdCardElement[]) => IdCardElement[]) =>
  (now: IdCardDesign): Partial<IdCardDesign> => ({
    [side]: { ...now[side], elements: change(now[side].elements) },
  });
