/** The browser has a word for it. The header would need every server's leave. */
export const keepNothing = (init: RequestInit): RequestInit => ({ ...init, cache: 'no-store' });
