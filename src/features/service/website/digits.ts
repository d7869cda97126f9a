/** What somebody typed into a box for a whole number, whatever they part its thousands with. */
export const digitsOf = (text: string) => text.replace(/\D/g, '');
