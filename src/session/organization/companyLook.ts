/** The looks that a company can have. Each is named by the text "theme.<key>". */
export const COMPANY_THEMES = [
  { id: 1, key: 'meadow', color: '#008048' },
  { id: 2, key: 'harbour', color: '#076be3' },
  { id: 3, key: 'brick', color: '#c55123' },
  { id: 4, key: 'plum', color: '#8c3287' },
] as const;
export type CompanyTheme = (typeof COMPANY_THEMES)[number];

/** A theme that is gone, or none: the first one, which is the kit's own look. */
export const themeOf = (id: number | null | undefined): CompanyTheme =>
  COMPANY_THEMES.find((theme) => theme.id === id) ?? COMPANY_THEMES[0];

/** What filled buttons are drawn in without a primary colour, as a colour field shows it. */
export const INK = '#1c1a16';

interface Look {
  readonly theme_id?: number | null | undefined;
  readonly primary_color?: string | null | undefined;
  readonly accent_color?: string | null | undefined;
}

/**
 * The variables of the style sheets that a company's look becomes: what is live has its accent colour, what can be
 * pressed its primary one, made dark enough by day and bright enough by night for the words on it.
 */
export const lookVariables = ({ theme_id, primary_color, accent_color }: Look): Record<string, string> => ({
  '--brand': accent_color || themeOf(theme_id).color,
  ...(primary_color && {
    '--ink': `light-dark(oklch(from ${primary_color} min(l, 0.5) c h), oklch(from ${primary_color} max(l, 0.85) c h))`,
  }),
});
