import { JPEG_TYPE, PDF_TYPE, uploadSigned } from '@kovani/app/services/signedUpload';
import type { Thunk } from '@kovani/app/store/requestAction';
import { getFileSignedUrl } from '@kovani/app/store/slices/subjectiveTest';
import type { PickedDocument } from '@kovani/platform/files/fileTypes';
import { deleteFile, keepInDocuments, pickPdf } from '@kovani/platform/files/localFiles';
import { imageUpload } from '@kovani/platform/host';
import { resizeToJpeg } from '@kovani/platform/media/imageResizer';
import type { LocalImage } from '@kovani/platform/media/imageTypes';
import type { Transfer } from '@kovani/platform/network/putWithProgress';
import { imageUploader } from './imageUploader';

const MAX_PDF_MEGABYTES = 100;
/** A larger photo is shrunk before the crop screen has to decode it. */
const MAX_PHOTO_BYTES = 3_000_000;
const SENT_PHOTO = { maxWidth: 720, maxHeight: 720, quality: 75 };

/** Both fields are missing if the learner cancelled. */
interface Picked<File> {
  readonly file?: File;
  readonly readableMessage?: string;
}

export function pdfProblem({ type, size }: Pick<PickedDocument, 'type' | 'size'>): string | undefined {
  if (type !== undefined && type !== PDF_TYPE) return 'This file is not a PDF. Please choose a PDF.';
  if (size === 0) return 'This PDF is empty. Please choose another one.';
  const isTooLarge = size !== undefined && size > MAX_PDF_MEGABYTES * 1024 * 1024;
  return isTooLarge
    ? `This PDF is larger than ${MAX_PDF_MEGABYTES} MB. Please choose a smaller one.`
    : undefined;
}

/** Uploads are publicly readable, so only a file that the learner picked may be sent. */
export const pickedDocuments = new Set<string>();

export async function pickAnswerPdf(): Promise<Picked<PickedDocument>> {
  try {
    const file = await pickPdf();
    if (!file) return {};
    const readableMessage = pdfProblem(file);
    if (readableMessage) {
      deleteFile(file.uri);
      return { readableMessage };
    }
    pickedDocuments.add(file.uri);
    return { file };
  } catch {
    return { readableMessage: 'This file could not be opened. Please try again.' };
  }
}

async function shrink(photo: LocalImage): Promise<LocalImage> {
  const { width, height, fileSize = 0 } = photo;
  if (!width || !height) return photo;
  const factor = Math.max(1, fileSize / MAX_PHOTO_BYTES);
  return resizeToJpeg(photo.uri, { maxWidth: width / factor, maxHeight: height / factor, quality: 100 });
}

/** Takes a photo, lets the learner crop it, and resolves with the URL of a copy that outlasts the cache. */
export async function pickAndCrop(): Promise<Picked<string>> {
  let step = 'capture';
  try {
    const photo = await imageUploader.chooseImage(true);
    if (!photo) return {};
    const { uri } = await shrink(photo);
    step = 'crop';
    const cropped = (await imageUpload.cropImage?.(uri)) ?? uri;
    step = 'resize';
    return { file: await keepInDocuments(await imageUploader.resizeImage({ uri: cropped })) };
  } catch {
    return { readableMessage: `Failed to ${step} an image` };
  }
}

/** Resolves with the file's public URL, or with undefined on any failure. */
export const uploadAnswerFile =
  (
    sessionUid: string,
    file: LocalImage & { readonly type: string },
    transfer: Transfer,
  ): Thunk<Promise<string | undefined>> =>
  async (dispatch) => {
    const signed = await dispatch(getFileSignedUrl({ name: file.name, type: file.type, sessionUid }));
    return signed && uploadSigned(signed.data, file, transfer).catch(() => undefined);
  };

export const uploadAnswerPhoto =
  (sessionUid: string, uri: string, transfer: Transfer): Thunk<Promise<string | undefined>> =>
  async (dispatch) => {
    const small = await resizeToJpeg(uri, SENT_PHOTO).catch(() => undefined);
    if (!small) return undefined;
    const url = await dispatch(uploadAnswerFile(sessionUid, { ...small, type: JPEG_TYPE }, transfer));
    deleteFile(small.uri);
    return url;
  };
