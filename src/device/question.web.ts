import { browserDialog } from '@/device/browserDialog';
import type { Question } from '@/device/question';
import { understood } from '@/device/understood';

export const ask = (question: Question) => browserDialog(question);

export const notice = async (title: string, message?: string) => {
  if (title) await browserDialog({ title, message, yes: understood() });
};
