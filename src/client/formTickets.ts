import { useEffect } from 'react';
import { FORM_TICKET_MAX_AGE_MS, FORM_TICKET_MIN_AGE_MS, FORM_TICKET_PATH } from '@/domain/formTickets';
import { decodeJson, exchange, isSuccess } from './exchange';
import { API_URL } from './server';

/** Kept clear of both age limits, since the server's clock began to count a little earlier. */
const AGE_MARGIN_MS = 300;
const LATEST_USE_MS = FORM_TICKET_MAX_AGE_MS - 60_000;

interface FormTicket {
  ticket: string;
  minAgeMs: number;
  /** When it came, in milliseconds since the epoch. */
  at: number;
}

/** A ticket fetched in advance; it ages while somebody fills in the form. */
let primed: Promise<FormTicket> | undefined;

async function fetchTicket(): Promise<FormTicket> {
  const answer = await exchange(`${API_URL}${FORM_TICKET_PATH}`);
  if (!isSuccess(answer)) throw new Error(`form ticket: ${answer.status}`);
  const { ticket, minAgeMs } = (decodeJson(await answer.text()) ?? {}) as Partial<FormTicket>;
  if (!ticket) throw new Error('form ticket: none in the answer');
  return {
    ticket,
    minAgeMs: typeof minAgeMs === 'number' ? minAgeMs : FORM_TICKET_MIN_AGE_MS,
    at: Date.now(),
  };
}

/** Fetches a ticket in advance, unless there is one already. */
export function primeFormTicket(): void {
  if (primed) return;
  const mine = fetchTicket();
  primed = mine;
  mine.catch(() => {
    if (primed === mine) primed = undefined;
  });
}

/** For a screen with a public form, so that its ticket is old enough by the time the form is sent. */
export function useFormTicket(): void {
  useEffect(primeFormTicket, []);
}

/** A ticket for one post, held back until the server takes it. Fails when none can be had. */
export async function takeFormTicket(): Promise<string> {
  let ticket = await (primed ?? fetchTicket()).catch(() => fetchTicket());
  primed = undefined;
  // A clock that was set back must not hold the form up.
  const age = () => Math.max(0, Date.now() - ticket.at);
  if (age() > LATEST_USE_MS) ticket = await fetchTicket();
  const wait = ticket.minAgeMs + AGE_MARGIN_MS - age();
  if (wait > 0) await new Promise(resolve => setTimeout(resolve, wait));
  return ticket.ticket;
}
