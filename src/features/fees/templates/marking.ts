import type { HueName } from '@/ui/tokens';

/** A piece of a message that can be tapped. Places count the message's UTF-16 units; `end` is just past the piece. */
export interface SmsPiece {
  text: string;
  start: number;
  end: number;
  isSpace: boolean;
}

export type MarkFieldKey = 'amount' | 'reference' | 'payerName' | 'accountLast4' | 'transactionTime';

interface MarkField {
  key: MarkFieldKey;
  label: string;
  hint: string;
  required: boolean;
  /** Ties the field to the words that are marked for it. */
  hue: HueName;
}

export const MARK_FIELDS: readonly MarkField[] = [
  {
    key: 'amount',
    label: 'Amount',
    hint: 'The money received — only the number, e.g. 1,250.00',
    required: true,
    hue: 'green',
  },
  {
    key: 'reference',
    label: 'Transaction id',
    hint: 'The number the bank gives this payment',
    required: true,
    hue: 'blue',
  },
  {
    key: 'payerName',
    label: 'Payer',
    hint: 'Who sent it — only the name',
    required: false,
    hue: 'violet',
  },
  {
    key: 'accountLast4',
    label: 'School account',
    hint: 'The account it went into — its last digits',
    required: false,
    hue: 'orange',
  },
  {
    key: 'transactionTime',
    label: 'Date and time',
    hint: 'When it was paid, e.g. 03/11/2026 14:24:34',
    required: false,
    hue: 'teal',
  },
];

/** The places of a field's first and last piece. */
interface PieceRange {
  from: number;
  to: number;
}

/** What is marked for each field, in the order of marking. No two fields share a piece. */
export type SmsMarks = Readonly<Partial<Record<MarkFieldKey, PieceRange>>>;

/** Words, amounts and times are whole; a mark of punctuation stands by itself. */
const PIECE = /[\p{L}\p{M}\p{N}]+(?:[.,:-][\p{L}\p{M}\p{N}]+)*|\*+|\s+|[^]/gu;

/** The pieces of a message, without a gap. */
export const piecesOf = (message: string): SmsPiece[] =>
  Array.from(message.matchAll(PIECE), ({ 0: text, index }) => ({
    text,
    start: index,
    end: index + text.length,
    isSpace: !text.trim(),
  }));

const entriesOf = (marks: SmsMarks) => Object.entries(marks) as [MarkFieldKey, PieceRange][];

/**
 * Marks a piece for a field, or with `extend` everything from the field's first piece to this one. Another field that
 * had one of these pieces is no longer marked.
 */
export function markedAt(marks: SmsMarks, key: MarkFieldKey, piece: number, extend: boolean): SmsMarks {
  const first = (extend ? marks[key]?.from : undefined) ?? piece;
  const range = { from: Math.min(first, piece), to: Math.max(first, piece) };
  return Object.fromEntries(
    entriesOf({ ...marks, [key]: range }).filter(
      ([other, { from, to }]) => other === key || from > range.to || to < range.from,
    ),
  );
}

export const withoutMark = (marks: SmsMarks, key: MarkFieldKey): SmsMarks =>
  Object.fromEntries(entriesOf(marks).filter(([other]) => other !== key));

/** Where the marked values stand in the message. */
export const spansOf = (pieces: readonly SmsPiece[], marks: SmsMarks) =>
  Object.fromEntries(
    entriesOf(marks).flatMap(([key, { from, to }]) => {
      const [first, last] = [pieces[from], pieces[to]];
      return first && last ? [[key, { start: first.start, end: last.end }]] : [];
    }),
  ) as Partial<Record<MarkFieldKey, { start: number; end: number }>>;

export const fieldAt = (marks: SmsMarks, piece: number): MarkFieldKey | undefined =>
  entriesOf(marks).find(([, { from, to }]) => from <= piece && piece <= to)?.[0];

export function markedText(
  message: string,
  pieces: readonly SmsPiece[],
  marks: SmsMarks,
  key: MarkFieldKey,
): string | undefined {
  const span = spansOf(pieces, marks)[key];
  return span && message.slice(span.start, span.end);
}
