/** What a cover can be. */
export const PICTURES = 'image/gif,image/jpeg,image/png';
