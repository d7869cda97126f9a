import { browserDialog } from '@/device/browserDialog';
import type { Question } from '@/device/question';

export const ask = (question: Question) => browserDialog(question);

export const notice = async (title: string, message?: string, button = 'OK') => {
  if (title) await browserDialog({ title, message, yes: button });
};
