/*
 * Asks for a day or a time with the browser's own input, placed in the shared dialog, and gives
 * its value back as text, or null when refused.
 */
import { browserDialog } from '@/device/browserDialog';
import type { DayQuestion, TimeQuestion } from '@/device/dates';

export const pickDay = ({ day, minimum, maximum, ...words }: DayQuestion) =>
  askInput({ type: 'date', value: day, min: minimum, max: maximum }, words);

export const pickTime = ({ time, ...words }: TimeQuestion) => askInput({ type: 'time', value: time }, words);

async function askInput(
  { type, value, min = '', max = '' }: { type: string; value: string; min?: string; max?: string },
  { title, done, cancel }: { title: string; done: string; cancel: string },
): Promise<string | null> {
  const input = document.createElement('input');
  Object.assign(input, { type, min, max, value, required: true });
  input.setAttribute('aria-label', title);
  Object.assign(input.style, { font: 'inherit', fontSize: '17px', padding: '10px 12px' });
  // `required` stops an empty field from being submitted, and the input can still be read after
  // its dialog is gone.
  return (await browserDialog({ title, input, yes: done, no: cancel })) ? input.value : null;
}
