/** For a field that the school takes only with something in it, such as a telephone number: emptied, it stays as it was. */
export const lastingHint = (text: string, before?: string | number | null) =>
  before && !text.trim() ? `The school keeps ${before} until you write another one.` : undefined;
