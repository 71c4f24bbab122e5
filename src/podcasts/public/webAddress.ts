/** An address that people typed, as a link may lead there: by http alone. Nothing where it can't. */
export function webAddress(text: string | null | undefined): string | undefined {
  const typed = text?.trim();
  if (!typed) return undefined;
  const address = /^[a-z][a-z\d+.-]*:(?!\d)/i.test(typed) ? typed : `https://${typed}`;
  if (!URL.canParse(address)) return undefined;
  const { protocol, href } = new URL(address);
  return protocol === 'http:' || protocol === 'https:' ? href : undefined;
}
