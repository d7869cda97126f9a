import { idCards, type DrawnIdCard } from '@/client/endpoints/idCards';
import { ToldError } from '@/client/errorText';
import { sharePdf } from '@/device/paper';
import { idCardSize } from '@/schemas';
import { runsOf } from '@/ui/lists';
import { A4, cardsHtml, type CardPaper } from './cardPaper';

/** The school draws so many cards at a time. */
const AT_ONCE = 40;

const points = (millimetres: number) => Math.round((millimetres * 72) / 25.4);

export async function drawAll(ids: readonly string[]): Promise<DrawnIdCard[]> {
  const drawn: DrawnIdCard[] = [];
  for (const run of runsOf(ids, AT_ONCE)) drawn.push(...(await idCards.render(run)).items);
  return drawn;
}

/**
 * Makes a PDF of the cards and offers it to other apps. Where the phone cannot share, it gives the place of the file.
 * Whoever goes back from there has not failed.
 */
export async function shareCardsPdf(
  cards: readonly DrawnIdCard[],
  paper: CardPaper,
): Promise<string | undefined> {
  const { w, h } = paper === 'card' ? idCardSize(cards[0].orientation) : A4;
  const title = cards.length === 1 ? `ID card - ${cards[0].name}` : `ID cards (${cards.length})`;
  try {
    return await sharePdf(cardsHtml(cards, paper), title, { width: points(w), height: points(h) });
  } catch (failure) {
    const { message } = failure as Error;
    if (/cancel/i.test(message)) return undefined;
    throw new ToldError(message);
  }
}
