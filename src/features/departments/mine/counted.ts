/** "1 teacher", "2 teachers"; a school writes such numbers without a comma. */
export const counted = (count: number, word: string) => `${count} ${word}${count === 1 ? '' : 's'}`;
