/** A browser passes over a state that the role of an element doesn't know. */
const STATES: Record<string, string> = { button: 'aria-pressed', tab: 'aria-selected' };

export const spokenChoice = (chosen?: boolean, role = 'button') => ({
  [STATES[role] ?? 'aria-current']: chosen,
});

/** A button holds no value there; what is shown in it is read out as its description. */
export const spokenValue = (value: string | undefined, shownIn: string) => ({
  'aria-describedby': value && shownIn,
});
