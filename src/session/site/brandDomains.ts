/** The maker's own brands by domain; a build may name others, `VITE_DOMAIN_PORMIEL` and so on. */
export const BRAND_DOMAINS = {
  velmora: import.meta.env.VITE_DOMAIN_VELMORA ?? 'velmora.example',
  velmoraSecond: import.meta.env.VITE_DOMAIN_VELMORA_SECOND ?? 'velmora-second.example',
  dunvale: import.meta.env.VITE_DOMAIN_DUNVALE ?? 'dunvale.example',
  quillon: import.meta.env.VITE_DOMAIN_QUILLON ?? 'quillon.example',
  pormiel: import.meta.env.VITE_DOMAIN_PORMIEL ?? 'pormiel.example',
} as const;
