import { explainWriteFailure } from '../files/localFiles';
import type { LocalImage, ResizeOptions } from './imageTypes';

/** Writes a JPEG copy that fits the given size, under a new unique name. Never enlarges. */
export async function resizeToJpeg(
  source: string,
  { maxWidth, maxHeight, quality }: ResizeOptions,
): Promise<LocalImage> {
  const { default: resizer } = await import('@bam.tech/react-native-image-resizer');
  const { uri, name } = await explainWriteFailure(
    resizer.createResizedImage(source, maxWidth, maxHeight, 'JPEG', quality, 0, undefined, false, {
      mode: 'contain',
      onlyScaleDown: true,
    }),
  );
  return { uri, name };
}
