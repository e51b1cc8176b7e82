import type { LocalImage, ResizeOptions } from './imageTypes';

/** Writes a JPEG copy that fits the given size, under a new unique name. Never enlarges. */
export async function resizeToJpeg(
  source: string,
  { maxWidth, maxHeight, quality }: ResizeOptions,
): Promise<LocalImage> {
  const image = await createImageBitmap(await (await fetch(source)).blob());
  const scale = Math.min(1, maxWidth / image.width, maxHeight / image.height);
  const [width, height] = [Math.ceil(image.width * scale), Math.ceil(image.height * scale)];
  const canvas = new OffscreenCanvas(width, height);
  const context = canvas.getContext('2d');
  if (!context) throw new Error('The browser cannot draw the image');
  // JPEG has no transparency, which would turn black.
  context.fillStyle = 'white';
  context.fillRect(0, 0, width, height);
  context.drawImage(image, 0, 0, width, height);
  image.close();
  const uri = URL.createObjectURL(await canvas.convertToBlob({ type: 'image/jpeg', quality: quality / 100 }));
  return { uri, name: `${uri.slice(uri.lastIndexOf('/') + 1)}.jpg` };
}
