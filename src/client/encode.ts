/** Makes a text fit for one segment of a path, a query or a header, whatever it holds. */
export function encodePart(value: string | number | boolean): string {
  // Half an emoji, left where a text was cut, cannot be encoded. A whole one is two units long.
  const whole = Array.from(String(value), character =>
    /^[\uD800-\uDFFF]$/.test(character) ? '\uFFFD' : character,
  );
  return encodeURIComponent(whole.join(''));
}
