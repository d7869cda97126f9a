/** Tells those who hear the screen whether something is the chosen one. */
export const spokenChoice = (chosen?: boolean, _role = 'button') => ({ 'aria-selected': chosen });

/** Tells them what a control holds. `shownIn` is the id of the element inside it that shows the value. */
export const spokenValue = (value: string | undefined, _shownIn: string) => ({ 'aria-valuetext': value });
