/*
 * Checks that picturesHtml keeps a title and a picture's address from adding markup to the page.
 */
import { expect, test } from 'vitest';
import { picturesHtml } from './cardPages';

const page = (src: string) => ({ src, width: 210, height: 297 });

test('neither the title nor an address can add markup to the printed page', () => {
  const html = picturesHtml(
    [page('https://x.example/a?b=1&c="><script>x</script>')],
    'A <b>"card"</b> & more',
  );
  expect(html).toContain('<title>A bcard/b  more</title>');
  // Inside a quoted attribute angle brackets are plain text, so only the quote is escaped.
  expect(html).toContain('src="https://x.example/a?b=1&c=&quot;><script>x</script>">');
  expect(html.match(/<img/g)).toHaveLength(1);
});
