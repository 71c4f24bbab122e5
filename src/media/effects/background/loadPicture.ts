/** Larger than any camera's picture needs. */
const WIDTH = 1920;

/** Fails where there is no such picture, or another site doesn't share it. */
export async function loadPicture(url: string): Promise<ImageBitmap> {
  const image = new Image();
  image.crossOrigin = 'anonymous';
  image.src = url;
  await image.decode();
  const resizeWidth = Math.min(image.naturalWidth, WIDTH);
  return createImageBitmap(image, { resizeWidth, resizeQuality: 'high' });
}
