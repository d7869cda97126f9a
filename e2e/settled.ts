import type { Page } from '@playwright/test';

/** Spinners and the grey lines that stand in for a list; a bar that tells a share is none. */
const WAITING = '[aria-busy=true], [role=progressbar][aria-valuemax="1"]:not([aria-valuenow])';

/**
 * Watches what a page reads. The function that it gives waits until the page has it all and shows it, and says whether
 * that came to pass.
 */
export function watchReading(page: Page) {
  const open = new Set<unknown>();
  let begun = 0;
  page.on('request', request => {
    open.add(request);
    begun++;
  });
  page.on('requestfinished', request => open.delete(request));
  page.on('requestfailed', request => open.delete(request));
  /** Answers only when the page has nothing else to do. */
  const showsAll = () =>
    page.evaluate(waiting => !!document.body.innerText.trim() && !document.querySelector(waiting), WAITING);

  return async (limit = 20_000) => {
    const end = Date.now() + limit;
    let quiet = 0;
    while (quiet < 3 && Date.now() < end) {
      const before = begun;
      const isQuiet = (await showsAll()) && !open.size && begun === before;
      quiet = isQuiet ? quiet + 1 : 0;
      await new Promise(resolve => setTimeout(resolve, 40));
    }
    return quiet === 3;
  };
}
