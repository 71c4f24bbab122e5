import { z } from 'zod';

/** "https://www.example.com", with any name below a domain as "https://*.example.com". A bare name is meant safely. */
const FrameDomain = z
  .string()
  .trim()
  .toLowerCase()
  .max(300)
  .transform((typed) => (typed.includes('://') ? typed : `https://${typed}`).replace(/\/$/, ''))
  .refine(
    (domain) => /^https?:\/\/(\*\.)?([a-z0-9-]+\.)*[a-z0-9-]+(:\d{1,5})?$/.test(domain),
    'Enter domains like this: https://www.example.com.',
  );

/** Whose pages may show the client in a frame. */
export const FrameDomains = z.array(FrameDomain).max(50);
