/** How wide the school lays out the pages that it prints, in CSS pixels. */
export const PAGE_WIDTH = 820;

const VIEWPORT = /<meta name="viewport"[^>]*>/;

/** Whether a page says how wide it wants to be seen, and so may be made to fit. */
export const isScalable = (html: string) => VIEWPORT.test(html);

/** The page, laid out at its own width and drawn small enough for a frame that is `width` wide. */
export const fittedTo = (width: number, html: string) =>
  html.replace(
    VIEWPORT,
    `<meta name="viewport" content="width=${PAGE_WIDTH}, initial-scale=${(width / PAGE_WIDTH).toFixed(3)}">`,
  );
