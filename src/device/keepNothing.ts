/**
 * A request whose answer is kept nowhere on this device, for the next person may be another. The phone's HTTP layer
 * goes by the header alone; told the browser's way, it changes the address.
 */
export const keepNothing = (init: RequestInit): RequestInit => ({
  ...init,
  headers: { ...init.headers, 'Cache-Control': 'no-store' },
});
