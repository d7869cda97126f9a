/** The one-use tickets that the server asks for with posts from people who are not signed in. */
export const FORM_TICKET_HEADER = 'X-Form-Ticket';
export const FORM_TICKET_PATH = '/form-ticket';
/** The server refuses a ticket that is younger or older than this. */
export const FORM_TICKET_MIN_AGE_MS = 1500;
export const FORM_TICKET_MAX_AGE_MS = 3 * 60 * 60 * 1000;

/** The public forms, as paths under the API's base. */
export const FORM_TICKET_ROUTES: readonly RegExp[] = [
  /^\/marketing\/contact$/,
  /^\/newsletter\/subscribe$/,
  /^\/registration$/,
  /^\/tutoring\/signup$/,
  /^\/apply$/,
  /^\/site\/contact$/,
  /^\/site\/events\/[^/]+\/register$/,
];

export function needsFormTicket(method: string, path: string): boolean {
  if (method.toUpperCase() !== 'POST') return false;
  const [pathname] = path.split('?');
  return FORM_TICKET_ROUTES.some(route => route.test(pathname));
}
