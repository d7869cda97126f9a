/** A text that is being written, and which part of it is on its way to the school. */
export interface Draft {
  text: string;
  sending: { from: number; to: number } | null;
}

/** The draft once all of it, but for the spaces around, is being sent. */
export function sent({ text }: Draft): Draft {
  const from = text.length - text.trimStart().length;
  return { text, sending: { from, to: from + text.trim().length } };
}

/** Follows the part under way through what is typed meanwhile; once that changes the part itself, it is a new text. */
export function edited({ text: before, sending }: Draft, text: string): Draft {
  if (!sending) return { text, sending };
  const shorter = Math.min(before.length, text.length);
  let start = 0;
  while (start < shorter && before[start] === text[start]) start++;
  let end = 0;
  while (end < shorter - start && before.at(-1 - end) === text.at(-1 - end)) end++;

  if (start >= sending.to) return { text, sending };
  if (before.length - end > sending.from) return { text, sending: null };
  const moved = text.length - before.length;
  return { text, sending: { from: sending.from + moved, to: sending.to + moved } };
}

/** What is left once the school has the part: everything that was not sent. */
export function delivered({ text, sending }: Draft): Draft {
  if (!sending) return { text, sending };
  const rest = text.slice(0, sending.from) + text.slice(sending.to);
  return { text: rest.trim() && rest.trimStart(), sending: null };
}
