import { z } from 'zod';

/**
 * "https://www.example.com", with any name below a domain as "https://*.example.com". A bare name is meant safely, but
 * for the own machine, which has no certificate; of a page's whole address its site counts.
 */
const FrameDomain = z
  .string()
  .trim()
  .toLowerCase()
  .max(300)
  .transform((typed) => {
    const scheme = /^(localhost|127\.0\.0\.1)([:/]|$)/.test(typed) ? 'http' : 'https';
    return (typed.includes('://') ? typed : `${scheme}://${typed}`).replace(
      /^(https?:\/\/[^/?#]+)[/?#].*$/,
      '$1',
    );
  })
  .refine(
    (domain) => /^https?:\/\/(\*\.)?([a-z0-9-]+\.)*[a-z0-9-]+(:\d{1,5})?$/.test(domain),
    'Enter domains like this: https://www.example.com.',
  );

/** Whose pages may show the client in a frame. */
export const FrameDomains = z.array(FrameDomain).max(50);
