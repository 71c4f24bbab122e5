/** Address templates by name; their owners add them: `urls.PROMPT_URL = '/custom_prompt/:id?'`. */
export const urls: Record<string, string> = {};

/** Fills a template's parameters, each as one segment; one without a value leaves the address. */
export function buildUrl(name: string, params: Readonly<Record<string, unknown>> = {}): string {
  const template = urls[name];
  if (template === undefined) throw new Error(`No address is known as ${name}.`);
  return template.replace(/\/:(\w+)\??/g, (_segment, key: string) =>
    params[key] ? `/${encodeURIComponent(String(params[key]))}` : '',
  );
}
