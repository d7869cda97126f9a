interface CardPage {
  /** The picture's address. */
  src: string;
  width: number;
  height: number;
}

/** The pictures of a report card's pages, as families get them. */
export interface ReportCardPictures {
  pages: CardPage[];
}

/** An A4 document with one picture a page. */
export function picturesHtml(pages: readonly CardPage[], title: string): string {
  // The address comes from outside: a quote in it must not end the attribute.
  const images = pages.map(({ src }) => `<img alt="" src="${src.replaceAll('"', '&quot;')}">`).join('');
  // A picture of A4 in points is a hair higher than A4: uncapped, each page would bring an empty one.
  return `<!DOCTYPE html><html><head><meta charset="utf-8"><title>${title.replace(/[<>&"]/g, '')}</title><style>
@page { size: A4; margin: 0 }
* { box-sizing: border-box }
html, body { margin: 0; padding: 0; background: #fff }
img { display: block; width: 210mm; height: auto; max-height: 297mm; object-fit: contain; margin: 0 auto; page-break-after: always }
img:last-child { page-break-after: auto }
</style></head><body>${images}</body></html>`;
}
