/** Draws a picture at most so high, never larger than it is, as JPEG. */
export async function encodePicture(picture: ImageBitmap, mostHeight: number): Promise<Blob> {
  const height = Math.min(picture.height, mostHeight);
  const width = Math.max(1, Math.floor((height * picture.width) / picture.height));
  const canvas = document.createElement('canvas');
  Object.assign(canvas, { width, height });
  const context = canvas.getContext('2d', { alpha: false })!;
  context.imageSmoothingQuality = 'high';
  context.drawImage(picture, 0, 0, width, height);
  return new Promise((resolve, reject) =>
    canvas.toBlob(
      (blob) => (blob ? resolve(blob) : reject(new Error('The picture could not be drawn.'))),
      'image/jpeg',
    ),
  );
}
