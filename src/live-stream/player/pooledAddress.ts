/** The address that all servers of the stream share, for one that names a single one: "stream12." becomes "stream.". */
export const pooledAddress = (address: string): string =>
  address.replace(/^(https:\/\/stream)\d+(?=\.)/, '$1');
