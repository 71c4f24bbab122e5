/**
 * What a brand sets in its style sheet. Each is read from the custom property "--" and the name with hyphens in
 * place of underscores. A `final` one can't be changed by the user.
 */
export const THEME_OPTIONS = [
  { name: 'avatar_circle' },
  { name: 'navbar_color' },
  { name: 'navbar_hide_labels' },
  { name: 'background_color', final: true },
  { name: 'background_image', final: true },
  { name: 'background_image_2x', final: true },
  { name: 'background_image_size', final: true },
  { name: 'background_image_repeat', final: true },
  { name: 'background_image_opacity', final: true },
  { name: 'owner_credit' },
  { name: 'call_page_dark' },
] as const;
export type ThemeOptionName = (typeof THEME_OPTIONS)[number]['name'];

/** The navigation's colour while "call_page_dark" is on and no colour is set. */
export const DARK_NAVBAR_COLOR = 'dark';
