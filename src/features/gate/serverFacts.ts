/** What somebody types into a reader's own menu, so that it finds the school's server. */
export function serverFacts(address: string) {
  const { protocol, hostname, port } = new URL(address);
  const isSecure = protocol === 'https:';
  return {
    host: hostname,
    port: port || (isSecure ? '443' : '80'),
    https: isSecure ? 'on' : 'off',
    /** Only this computer finds itself under such a name. */
    isLocal: hostname === 'localhost' || hostname === '127.0.0.1',
  };
}
