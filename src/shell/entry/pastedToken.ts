/** The token in a link pasted from an e-mail, or the pasted token itself; nothing while it can't be read. */
export function pastedToken(text: string): string {
  const trimmed = text.trim();
  const [, inLink] = /[?&]token=([^&#\s]+)/.exec(trimmed) ?? [];
  try {
    return decodeURIComponent(inLink ?? trimmed);
  } catch {
    return '';
  }
}
