import { failureText, StorageFullError } from '@kovani/platform/files/fileTypes';
import { deleteFile, keepInDocuments } from '@kovani/platform/files/localFiles';
import { imageUpload } from '@kovani/platform/host';
import { endPick, interruptedPick } from '@kovani/platform/media/imagePicker';
import { resizeToJpeg } from '@kovani/platform/media/imageResizer';
import type { LocalImage } from '@kovani/platform/media/imageTypes';
import { imageUploader } from './imageUploader';

const PICK_CANCELLED = 'User cancelled image picker';

/** A larger photo is shrunk before the crop screen has to decode it. */
const MAX_PHOTO_BYTES = 3_000_000;

/** Without either field, there is none. */
export interface PickedImage {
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

/** With more room, the photo can be kept the next time. */
const endUnlessFull = async (purpose: string, error: unknown) => {
  if (!(error instanceof StorageFullError)) await endPick(purpose);
};

/** Fits the photo, and resolves with a copy that outlasts the cache. */
const keep = async (uri: string) => keepInDocuments(await imageUploader.resizeImage({ uri }));

function failed(error: unknown, verb: string, detail = ''): PickedImage {
  const text = error instanceof Error ? error.message : String(error);
  return {
    error: {
      actual: text + detail,
      readableMessage: failureText(error, `Failed to ${verb} an image`),
      // The host only says that it has no cropped image, and the learner may have wanted none.
      isCancelled: text === PICK_CANCELLED || verb === 'crop',
    },
  };
}

export const imagePickerHelper = {
  /** Rejects if the learner cancels. `purpose` is explained at `pickImage`. */
  async pick(useCamera: boolean, purpose?: string): Promise<LocalImage> {
    const photo = await imageUploader.chooseImage(useCamera, purpose);
    if (!photo) throw new Error(PICK_CANCELLED);
    return photo;
  },

  /**
   * Lets the learner pick and crop a photo, and resolves with a copy that outlasts the cache. Never rejects. Call
   * `endPick` once the copy is listed: until then, `resume` finds the photo.
   */
  async pickAndCrop(
    useCamera: boolean,
    afterPick?: () => void,
    afterCrop?: () => void,
    purpose = 'photo',
  ): Promise<PickedImage> {
    const copies = new Set<string>();
    let verb = useCamera ? 'capture' : 'select';
    let detail = '';
    try {
      const photo = await imagePickerHelper.pick(useCamera, purpose);
      afterPick?.();
      const { uri } = await shrink(photo);
      if (uri !== photo.uri) copies.add(uri);
      [verb, detail] = ['crop', `. Compressed Image uri: ${uri}`];
      const cropped = await crop(uri, afterCrop);
      if (cropped !== photo.uri) copies.add(cropped);
      [verb, detail] = ['resize', `. Cropped Image uri: ${cropped}`];
      return { uri: await keep(cropped) };
    } catch (error) {
      await endUnlessFull(purpose, error);
      return failed(error, verb, detail);
    } finally {
      await Promise.all([...copies].map(deleteFile));
    }
  },

  /** Like `pickAndCrop`, for the photo whose pick Android, or the learner, has left before it was listed. */
  async resume(purpose: string): Promise<PickedImage> {
    const photo = await interruptedPick(purpose);
    if (!photo) return {};
    try {
      return { uri: await keep(photo.uri) };
    } catch (error) {
      await endUnlessFull(purpose, error);
      return failed(error, 'resize');
    }
  },
};
