import { keepNothing } from './keepNothing';
import { tellOfMissingPictures } from './paperNotice';
import { webLink } from './safeLink';

/** More at once would only share a weak line. */
const AT_ONCE = 3;
const TIME_LIMIT_MS = 2 * 60_000;
/** In letters. Of a page that is much longer the phone's web view shows nothing. */
const LONGEST_PAGE = 12_000_000;

/** The tag of a picture up to its address, and the address. One that begins with "data:" is the picture itself. */
const PICTURE = /(<(?:img|image)\b[^>]*?\s(?:src|(?:xlink:)?href)=)(["'])(?!data:)(.+?)\2/gi;

const unescaped = (address: string) =>
  address.replaceAll('&quot;', '"').replaceAll('&#39;', "'").replaceAll('&amp;', '&');

async function readPicture(address: string): Promise<string> {
  const answer = await fetch(
    webLink(unescaped(address)),
    keepNothing({ signal: AbortSignal.timeout(TIME_LIMIT_MS) }),
  );
  const picture = await answer.blob();
  // A network that wants a sign-in answers with a page of its own.
  if (!answer.ok || picture.type.startsWith('text/html')) throw new Error(`No picture (${answer.status})`);
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    // Its type comes from outside and must not end the attribute.
    reader.onload = () => resolve(String(reader.result).replaceAll('"', ''));
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(picture);
  });
}

/**
 * The page with its pictures in it, for the phone's printer says nothing of one that it cannot read. What there is no room
 * for it still reads by itself.
 */
export async function withPictures(html: string): Promise<string> {
  const addresses = Array.from(html.matchAll(PICTURE), ([, , , address]) => address!);
  const pictures = new Map<string, string>();
  const waiting = new Set(addresses).values();
  let length = html.length;
  const readOn = async () => {
    for (const address of waiting) {
      const picture = await readPicture(address).catch(() => '');
      length += picture.length * addresses.filter(other => other === address).length;
      if (length > LONGEST_PAGE) return;
      pictures.set(address, picture);
    }
  };
  await Promise.all(Array.from({ length: AT_ONCE }, readOn));
  if ([...pictures.values()].includes('')) await tellOfMissingPictures();
  return html.replace(PICTURE, (tag, before: string, _, address: string) =>
    pictures.has(address) ? `${before}"${pictures.get(address)}"` : tag,
  );
}
