const ENTITIES: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
};

/** A piece of a page that the phone writes: an invoice, a receipt, a sheet of cards. */
export class Html {
  constructor(private readonly text: string) {}
  toString() {
    return this.text;
  }
}

type Part = Html | string | number | null | undefined | false | readonly Part[];

function write(part: Part): string {
  if (part === null || part === undefined || part === false) return '';
  if (part instanceof Html) return part.toString();
  if (typeof part === 'object') return part.map(write).join('');
  return String(part).replace(/[&<>"']/g, character => ENTITIES[character]!);
}

/**
 * Writes HTML. Whatever is put into it is shown as it reads, and never becomes a part of the page, unless it was
 * written with `html` itself: html`<td>${pupil.name}</td>`. Lists are joined; what is missing leaves nothing.
 */
export const html = (texts: TemplateStringsArray, ...parts: Part[]) =>
  new Html(texts.map((text, index) => text + write(parts[index])).join(''));
