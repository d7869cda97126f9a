import { ask } from '@/device/question';
import { dropSecondTap, nextTapIsMeant } from '@/ui/tapped';

/** The app's one yes-or-no question, before a step that counts. The second of two taps, which begins none, asks nothing. */
export async function confirm(title: string, yes: string, no: string, message?: string): Promise<boolean> {
  if (dropSecondTap()) return false;
  const isSure = await ask({ title, message, yes, no });
  if (!isSure) nextTapIsMeant();
  return isSure;
}
