import { ToldError } from '@/client/errorText';
import { isSame, lookFirst, NotDone } from '@/client/unanswered';

interface Reading<Data> {
  data: Data | undefined;
  refetch: (options: { throwOnError: true }) => Promise<{ data: Data | undefined }>;
}

interface WhatCounts<Data> {
  /** What the step is about, where the reading tells more, such as how often a page was looked at. */
  of?: (data: Data) => unknown;
  /** What was sent from here last, whether or not an answer came: that is nobody else's change. */
  own?: unknown;
}

/** The look was lost. Nothing is read again behind it then, for that would pass for what was read here. */
export class StillUnread extends NotDone {}

/**
 * For a step that somebody decides by what they have read, perhaps hours ago: reads it once more, and fails with these
 * words where it is another one now.
 */
export async function stillAsRead<Data>(
  { data, refetch }: Reading<Data>,
  words: string,
  { of = whole => whole, own }: WhatCounts<Data> = {},
) {
  const { data: now } = await lookFirst(() => refetch({ throwOnError: true })).catch(failure => {
    throw failure instanceof NotDone ? new StillUnread(failure) : failure;
  });
  const [held, read] = [now, data].map(each => each && of(each));
  if (!isSame(held, read) && !isSame(held, own)) throw new ToldError(words);
}
