/** "1 teacher", "2 teachers" */
export const counted = (count: number, word: string) => `${count} ${word}${count === 1 ? '' : 's'}`;
