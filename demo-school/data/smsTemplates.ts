import type { Form } from '@/client/adapter';

/** How one kind of a bank's messages is read, as the operators save it. */
export type TemplateBody = Form<'smsTemplate'>;
type Rules = TemplateBody['fieldRules'];
type Field = keyof Rules;
type Marks = Form<'templateBuild'>['marks'];

export interface SmsReading {
  reference: string;
  amount: string;
  payerName?: string;
  accountLast4?: string;
  transactionTime?: string;
}

/** "(?i)" at the start ignores case. */
const expression = (pattern: string) =>
  new RegExp(pattern.replace(/^\(\?i\)/, ''), pattern.startsWith('(?i)') ? 'iu' : 'u');

/** The patterns that are none, each with its field. */
export function problemsOf({ matchPattern, fieldRules }: Pick<TemplateBody, 'matchPattern' | 'fieldRules'>) {
  const patterns = [
    ['matchPattern', matchPattern],
    ...Object.entries(fieldRules).map(([field, rule]) => [field, rule!.regex]),
  ];
  return patterns.flatMap(([field, pattern]) => {
    try {
      expression(pattern);
      return [];
    } catch {
      return [{ field, message: `“${pattern}” is not a pattern.` }];
    }
  });
}

/** "23/11/2026 16:05" by the school's clock. */
function instantOf(text: string): string | undefined {
  const [day, month, year, clock] = text.split(/[/\s]+/);
  const instant = new Date(`${year}-${month}-${day}T${clock}+03:00`);
  return Number.isNaN(instant.getTime()) ? undefined : instant.toISOString();
}

export const recognises = ({ matchPattern }: Pick<TemplateBody, 'matchPattern'>, body: string) =>
  expression(matchPattern).test(body);

/** What a template takes out of a message; null where it is not one of its kind. */
export function readSms(
  template: Pick<TemplateBody, 'matchPattern' | 'fieldRules'>,
  body: string,
): SmsReading | null {
  if (problemsOf(template).length || !recognises(template, body)) return null;
  const found = (field: Field) => {
    const rule = template.fieldRules[field];
    return rule ? expression(rule.regex).exec(body)?.[rule.group ?? 1]?.trim() : undefined;
  };
  const reference = found('reference');
  const amount = found('amount')?.replaceAll(',', '');
  if (!reference || !amount || Number.isNaN(Number(amount))) return null;
  const time = found('transactionTime');
  return {
    reference,
    amount: Number(amount).toFixed(2),
    payerName: found('payerName'),
    accountLast4: found('accountLast4'),
    transactionTime: time && instantOf(time),
  };
}

/** Whether a template reads from a sample what it should. */
export const readsRightly = (
  template: Pick<TemplateBody, 'matchPattern' | 'fieldRules'>,
  { body, expect = {} }: TemplateBody['samples'][number],
) => {
  const reading = readSms(template, body);
  return (
    !!reading &&
    Object.entries(expect).every(([field, value]) => {
      const read = reading[field as keyof SmsReading];
      return field === 'amount' ? Number(read) === Number(value) : read === value;
    })
  );
};

const VALUES: Record<Field, string> = {
  reference: String.raw`([A-Za-z0-9]+)`,
  amount: String.raw`([\d,]+(?:\.\d{1,2})?)`,
  payerName: String.raw`(.+?)`,
  accountLast4: String.raw`(\d{4})`,
  transactionTime: String.raw`(\d{2}/\d{2}/\d{4} \d{2}:\d{2}(?::\d{2})?)`,
};

/** The same words in another message: its numbers and spaces may differ. */
const likeThis = (text: string) =>
  text
    .replace(/[\\^$.*+?()[\]{}|/]/g, String.raw`\$&`)
    .replace(/\d+/g, String.raw`\d+`)
    .replace(/\s+/g, String.raw`\s+`);

/** Writes the patterns for the values that somebody has marked in a message, from the words around them. */
export function writeRules(message: string, marks: Marks) {
  const rules = Object.fromEntries(
    Object.entries(marks).map(([field, mark]) => {
      const before = message.slice(0, mark!.start).match(/\S*\s*$/)![0];
      const after = message.slice(mark!.end).match(/^\s*\S*/)![0];
      const closes = field === 'payerName' ? (after.trim() ? likeThis(after) : '$') : '';
      return [field, { regex: likeThis(before) + VALUES[field as Field] + closes }];
    }),
  ) as Rules;
  const start = message.slice(0, marks.amount!.start).match(/(?:[^\s\d]+\s+){0,3}$/)![0];
  return { matchPattern: `(?i)${likeThis(start.trim() || message.slice(0, 12))}`, fieldRules: rules };
}

/** What a correct reading of the marked message gives, as it stands there. */
export function markedValues(message: string, marks: Marks): TemplateBody['samples'][number]['expect'] {
  const value = (field: Field) => marks[field] && message.slice(marks[field].start, marks[field].end);
  return {
    reference: value('reference'),
    amount: value('amount')?.replaceAll(',', ''),
    ...(marks.payerName && { payerName: value('payerName') }),
    ...(marks.accountLast4 && { accountLast4: value('accountLast4') }),
  };
}
