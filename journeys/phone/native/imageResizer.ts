import { type Phone, pathOf, requireNumbers } from './Phone';

/** Milliseconds that a cheap phone takes for a large photo. */
const DURATION = 1000;

/** Below @bam.tech/react-native-image-resizer. */
export function createImageResizer(phone: Phone) {
  return {
    async createResizedImage(source: string, width: number, height: number, format: string, quality: number) {
      requireNumbers(width, height, quality);
      await new Promise((resolve) => setTimeout(resolve, DURATION));
      const content = phone.files.get(pathOf(source));
      if (content === undefined) throw new Error('Unable to load source image from path');
      const name = `${crypto.randomUUID()}.${format}`;
      const path = `/data/cache/${name}`;
      if (phone.isStorageFull) {
        // The library creates the file before it writes, and leaves it there.
        phone.writeFile(path, '');
        throw new Error('write failed: ENOSPC (No space left on device)');
      }
      return {
        path,
        uri: phone.writeFile(path, `small ${content}`),
        name,
        size: content.length,
        width,
        height,
      };
    },
  };
}
