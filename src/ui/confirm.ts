import { ask } from '@/device/question';

/** The app's one yes-or-no question, before a step that counts. */
export const confirm = (title: string, yes: string, no: string, message?: string): Promise<boolean> =>
  ask({ title, message, yes, no });
