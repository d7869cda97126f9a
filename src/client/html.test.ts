/*
 * Puts strings, a list and empty values into a page: strings come out escaped, nested html stays
 * markup, null and false vanish, but 0 is written.
 */
import { expect, it } from 'vitest';
import { html } from './html';

it('shows what is put into a page as it reads', () => {
  const names = ['Almaz <script>alert(1)</script>', 'Girma & "Sons"'];
  const page = html`<ul title="${"Don't"}">
    ${names.map(name => html`<li>${name}</li>`)}${null}${false}${0}
  </ul>`;
  expect(String(page).replace(/\s*\n\s*/g, '')).toBe(
    '<ul title="Don&#39;t"><li>Almaz &lt;script&gt;alert(1)&lt;/script&gt;</li><li>Girma &amp; &quot;Sons&quot;</li>0</ul>',
  );
});
