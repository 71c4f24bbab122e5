/** Where a product of the catalogue is changed, with `more` a page below it. All companies have the same catalogue. */
export const productAddress = (slug: string, more = '') =>
  `/admin/products/${encodeURIComponent(slug)}${more}`;
