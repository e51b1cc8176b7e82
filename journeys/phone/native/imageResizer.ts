import { type Phone, pathOf, requireNumbers } from './Phone';

/** Milliseconds that a cheap phone takes for a large photo. */
const DURATION = 1000;

/** Below @bam.tech/react-native-image-resizer. */
export function createImageResizer(phone: Phone) {
  let count = 0;
  return {
    async createResizedImage(source: string, width: number, height: number, format: string, quality: number) {
      requireNumbers(width, height, quality);
      await new Promise((resolve) => setTimeout(resolve, DURATION));
      const content = phone.files.get(pathOf(source));
      if (content === undefined) throw new Error('Unable to load source image from path');
      count += 1;
      const name = `resized-${count}.${format}`;
      const path = `/data/cache/${name}`;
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
