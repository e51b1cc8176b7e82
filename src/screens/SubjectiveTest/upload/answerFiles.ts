import { JPEG_TYPE, PDF_TYPE, uploadSigned } from '@kovani/app/services/signedUpload';
import type { Thunk } from '@kovani/app/store/requestAction';
import { getFileSignedUrl } from '@kovani/app/store/slices/subjectiveTest';
import { failureText, type PickedDocument, StorageFullError } from '@kovani/platform/files/fileTypes';
import { deleteFile, pickPdf } from '@kovani/platform/files/localFiles';
import { resizeToJpeg } from '@kovani/platform/media/imageResizer';
import type { LocalImage } from '@kovani/platform/media/imageTypes';
import type { Transfer } from '@kovani/platform/network/putFile';

const SENT_PHOTO = { maxWidth: 720, maxHeight: 720, quality: 75 };

/** Both fields are missing if the learner cancelled. */
interface PickedPdf {
  readonly file?: PickedDocument;
  readonly readableMessage?: string;
}

export function pdfProblem({ type, size }: Pick<PickedDocument, 'type' | 'size'>): string | undefined {
  if (type !== undefined && type !== PDF_TYPE) return 'This file is not a PDF. Please choose a PDF.';
  return size === 0 ? 'This PDF is empty. Please choose another one.' : undefined;
}

/** Uploads are publicly readable, so only a file that the learner picked may be sent. */
export const pickedDocuments = new Set<string>();

export async function pickAnswerPdf(): Promise<PickedPdf> {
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
  } catch (error) {
    return { readableMessage: failureText(error, 'This file could not be opened. Please try again.') };
  }
}

/** Resolves with the file's public URL, or with undefined if a request failed. Rejects if the transfer did. */
export const uploadAnswerFile =
  (
    sessionUid: string,
    file: LocalImage & { readonly type: string },
    transfer: Transfer,
  ): Thunk<Promise<string | undefined>> =>
  async (dispatch) => {
    const signed = await dispatch(getFileSignedUrl({ name: file.name, type: file.type, sessionUid }));
    return signed && uploadSigned(signed.data, file, transfer);
  };

export const uploadAnswerPhoto =
  (sessionUid: string, uri: string, transfer: Transfer): Thunk<Promise<string | undefined>> =>
  async (dispatch) => {
    const small = await resizeToJpeg(uri, SENT_PHOTO).catch((error) => {
      if (error instanceof StorageFullError) return undefined;
      throw error;
    });
    // Without room for a copy, the photo goes out as it is.
    const file = small ?? { uri, name: uri.split('/').at(-1) ?? '' };
    const upload = dispatch(uploadAnswerFile(sessionUid, { ...file, type: JPEG_TYPE }, transfer));
    return small ? upload.finally(() => deleteFile(small.uri)) : upload;
  };
