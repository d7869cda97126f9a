/*
 * Puts questions and notices through `browserDialog`; a notice passes no `no`, and without a title
 * it resolves at once.
 */
import { browserDialog } from '@/device/browserDialog';
import { ownWords } from '@/device/ownWords';
import type { Question } from '@/device/question';

export const ask = (question: Question) => browserDialog(question);

export const notice = async (title: string, message?: string) => {
  if (title) await browserDialog({ title, message, yes: ownWords.understood });
};
