/** Makes a text fit for one segment of a path, a query or a header, whatever it holds. */
export function encodePart(value: string | number | boolean): string {
  // Half an emoji, left where a text was cut, cannot be encoded.
  return encodeURIComponent(String(value).replace(/[\uD800-\uDFFF]/gu, '\uFFFD'));
}
