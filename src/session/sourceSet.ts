/** The picture and its double-density twin, as an image's `srcset` wants them; nothing without a picture. */
export const sourceSet = (normal: string | undefined, double: string | undefined) =>
  normal && `${normal}, ${double ?? normal} 2x`;
