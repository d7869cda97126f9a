/** The server's address for typing it by hand, from what a pairing code holds; nothing where it holds something else. */
export function serverOf(qr: string): string {
  try {
    return String(JSON.parse(qr).api ?? '').replace(/\/api\/v1\/?$/, '');
  } catch {
    return '';
  }
}
