/** Pictures of a text lose their names. Other kinds keep theirs: called ".png", a phone's HEIC opens nowhere. */
export const isForText = ({ type }: Blob): boolean => /^image\/(png|jpeg|gif|webp)$/.test(type);

/** A picture out of a text, as a file of its own. */
export function pictureFile(address: string, name: string): File | undefined {
  const [, type = '', isBase64, data = ''] = /^data:([^;,]*)[^,]*?(;base64)?,(.*)$/s.exec(address) ?? [];
  if (!type.startsWith('image/')) return undefined;
  try {
    const bytes = isBase64 ? atob(data) : decodeURIComponent(data);
    return new File([Uint8Array.from(bytes, (one) => one.charCodeAt(0))], name, { type });
  } catch {
    return undefined;
  }
}

export const dataAddress = (file: Blob): Promise<string> =>
  new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result));
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(file);
  });
