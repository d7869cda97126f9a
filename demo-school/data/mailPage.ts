/*
 * Turns a broadcast into the subject and the HTML page for one reader. Each text is picked by
 * language and gets the reader's first name; the body is then cut at blank lines, and each piece
 * becomes a heading, a list or a paragraph.
 */
import type { BroadcastDraft } from '@/client/endpoints/emailAdmin';
import type { Language } from '@/client/endpoints/siteAdmin';

/**
 * The ampersand goes first, or “<” would end as “&amp;lt;”.
 */
const escaped = (text: string) =>
  text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('"', '&quot;');

const paragraph = (text: string) => {
  // Escaping comes before the tags are added, or they would show as text.
  const words = escaped(text)
    .replace(/\*\*(.+?)\*\*/g, '<b>$1</b>')
    .replace(/https?:\/\/\S+/g, address => `<a href="${address}">${address}</a>`);
  if (words.startsWith('## ')) return `<h2>${words.slice(3)}</h2>`;
  if (words.startsWith('- ')) return `<ul><li>${words.slice(2).replaceAll('\n- ', '</li><li>')}</li></ul>`;
  return `<p>${words.replaceAll('\n', '<br>')}</p>`;
};

/** A broadcast as one reader gets it. */
export function mailPage(
  { subject, body, buttonLabel, buttonUrl }: Omit<BroadcastDraft, 'audience' | 'schoolIds'>,
  lang: Language,
  firstName: string,
) {
  // A missing or empty translation falls back to English, then to nothing; a button without text
  // is left out.
  const inLanguage = (texts: BroadcastDraft['body']) =>
    (texts[lang] || texts.en || '').replaceAll('{{name}}', firstName);
  const button = inLanguage(buttonLabel);
  return {
    subject: inLanguage(subject),
    html: `<!doctype html><html lang="${lang}"><head><meta name="viewport" content="width=device-width">
<style>body{margin:0;padding:24px;font:16px/1.5 sans-serif;color:#1d2521}h2{font-size:20px}
.button{display:inline-block;padding:12px 20px;border-radius:8px;background:#9b2633;color:#fff;text-decoration:none}
footer{margin-top:32px;font-size:13px;color:#66706a}</style></head><body>
${inLanguage(body)
  .split(/\n{2,}/)
  .map(paragraph)
  .join('\n')}
${button && buttonUrl ? `<a class="button" href="${escaped(buttonUrl)}">${escaped(button)}</a>` : ''}
<footer>Vorl Rured, Addis Ababa</footer></body></html>`,
  };
}
