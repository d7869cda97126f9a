import { printPage } from '@/device/paper';
import { ToldError } from './errorText';
import { decodeJson, exchange, isSuccess } from './exchange';
import { authHeaders, renewForCall } from './http';

/**
 * Hands an issued document to the printer, or to whoever saves it as a PDF. The address is `documents.renderUrl`.
 * Unlike other calls this one signs nobody out.
 */
export async function printDocument(address: string): Promise<void> {
  const ask = () => exchange(address, { headers: { ...authHeaders(), Accept: 'text/html' } });
  let answer = await ask();
  if (answer.status === 401 && (await renewForCall())) answer = await ask();
  const text = await answer.text();
  if (isSuccess(answer)) return printPage(text);
  const said = decodeJson(text) as { message?: string } | null;
  throw new ToldError(said?.message || `The document could not be opened (${answer.status}).`);
}
