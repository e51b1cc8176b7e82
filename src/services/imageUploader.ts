import { pickImage } from '@kovani/platform/media/imagePicker';
import { resizeToJpeg } from '@kovani/platform/media/imageResizer';
import { fetchInTime } from '@kovani/platform/network/fetchInTime';
import { settings } from '@kovani/platform/settings';
import { signImagePath } from './endpoints/subjectiveTests';
import { JPEG_TYPE, readSignedUrl, uploadSigned } from './signedUpload';

const SIGNING_TIME_LIMIT = 30_000;

/** Picks, fits and uploads a single image that belongs to no test session. */
export const imageUploader = {
  /** Resolves with undefined if the learner cancels. */
  chooseImage: (useCamera: boolean) => pickImage(useCamera ? 'camera' : 'gallery'),

  resizeImage: ({ uri }: { readonly uri: string }) =>
    resizeToJpeg(uri, { maxWidth: 1200, maxHeight: 1200, quality: 100 }),

  /** Resolves with the image's public URL. */
  async uploadImage(
    { uri }: { readonly uri?: string },
    onProgress?: (percent: number) => void,
  ): Promise<string> {
    if (!uri) throw new Error('Invalid uri');
    const url = `${settings.apiServer}/${signImagePath(`${Date.now()}.JPEG`, JPEG_TYPE)}`;
    const response = await fetchInTime(url, {}, SIGNING_TIME_LIMIT);
    return uploadSigned(readSignedUrl(await response.json()), { uri, type: JPEG_TYPE }, { onProgress });
  },
};
