let word = 'OK';

/** What somebody presses who has read a notice, in the language that the app speaks. */
export const understood = () => word;

export const sayUnderstood = (inTheirLanguage: string) => {
  word = inTheirLanguage;
};
