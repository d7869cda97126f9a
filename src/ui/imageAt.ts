/** A picture of the school's. A signed address changes its query every time; what lies behind it is the same. */
export const imageAt = (uri: string) => ({
  uri,
  cacheKey: uri.startsWith('http') ? uri.split('?')[0] : uri,
});
