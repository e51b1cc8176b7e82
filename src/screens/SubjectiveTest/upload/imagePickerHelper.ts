import { keepInDocuments } from '@kovani/platform/files/localFiles';
import { imageUpload } from '@kovani/platform/host';
import { resizeToJpeg } from '@kovani/platform/media/imageResizer';
import type { LocalImage } from '@kovani/platform/media/imageTypes';
import { imageUploader } from './imageUploader';

const PICK_CANCELLED = 'User cancelled image picker';

/** A larger photo is shrunk before the crop screen has to decode it. */
const MAX_PHOTO_BYTES = 3_000_000;

interface PickedImage {
  readonly uri?: string;
  readonly error?: {
    readonly actual: string;
    readonly readableMessage: string;
    /** The learner left the camera, the gallery or the crop screen. */
    readonly isCancelled: boolean;
  };
}

async function shrink(photo: LocalImage): Promise<LocalImage> {
  const { width, height, fileSize = 0 } = photo;
  if (!width || !height) return photo;
  const factor = Math.max(1, fileSize / MAX_PHOTO_BYTES);
  return resizeToJpeg(photo.uri, { maxWidth: width / factor, maxHeight: height / factor, quality: 100 });
}

async function crop(uri: string, afterCrop?: () => void): Promise<string> {
  try {
    return (await imageUpload.cropImage?.(uri)) ?? uri;
  } finally {
    afterCrop?.();
  }
}

export const imagePickerHelper = {
  /** Rejects if the learner cancels. */
  async pick(useCamera: boolean): Promise<LocalImage> {
    const photo = await imageUploader.chooseImage(useCamera);
    if (!photo) throw new Error(PICK_CANCELLED);
    return photo;
  },

  /** Lets the learner pick and crop a photo, and resolves with a copy that outlasts the cache. Never rejects. */
  async pickAndCrop(
    useCamera: boolean,
    afterPick?: () => void,
    afterCrop?: () => void,
  ): Promise<PickedImage> {
    let step = { verb: useCamera ? 'capture' : 'select', detail: '' };
    try {
      const photo = await imagePickerHelper.pick(useCamera);
      afterPick?.();
      const { uri } = await shrink(photo);
      step = { verb: 'crop', detail: `. Compressed Image uri: ${uri}` };
      const cropped = await crop(uri, afterCrop);
      step = { verb: 'resize', detail: `. Cropped Image uri: ${cropped}` };
      return { uri: await keepInDocuments(await imageUploader.resizeImage({ uri: cropped })) };
    } catch (error) {
      const text = error instanceof Error ? error.message : String(error);
      return {
        error: {
          actual: text + step.detail,
          readableMessage: `Failed to ${step.verb} an image`,
          // The host only says that it has no cropped image.
          isCancelled: text === PICK_CANCELLED || step.verb === 'crop',
        },
      };
    }
  },
};
