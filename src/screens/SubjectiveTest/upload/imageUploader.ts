import { analyticsSender } from '@kovani/app/analytics/analyticsSender';
import { signImagePath } from '@kovani/app/services/endpoints/subjectiveTests';
import { JPEG_TYPE, readSignedUrl, uploadSigned } from '@kovani/app/services/signedUpload';
import { pickImage } from '@kovani/platform/media/imagePicker';
import { resizeToJpeg } from '@kovani/platform/media/imageResizer';
import { fetchInTime } from '@kovani/platform/network/fetchInTime';
import { settings } from '@kovani/platform/settings';

const SIGNING_TIME_LIMIT = 30_000;

/** Picks, fits and uploads a single image that belongs to no test session. */
export const imageUploader = {
  /** Resolves with undefined if the learner cancels. */
  chooseImage: (useCamera: boolean, purpose?: string) => pickImage(useCamera ? 'camera' : 'gallery', purpose),

  resizeImage: ({ uri }: { readonly uri: string }) =>
    resizeToJpeg(uri, { maxWidth: 1200, maxHeight: 1200, quality: 100 }),

  /** Resolves with the image's public URL. */
  async uploadImage(
    { uri }: { readonly uri?: string },
    onProgress?: (percent: number) => void,
  ): Promise<string> {
    if (!uri) throw new Error('Invalid uri');
    const file_name = `${Date.now()}.JPEG`;
    const url = `${settings.apiServer}/${signImagePath(file_name, JPEG_TYPE)}`;
    const response = await fetchInTime(url, {}, SIGNING_TIME_LIMIT);
    if (!response.ok) throw new Error(`Request failed. Status: ${response.status}`);
    const signed = readSignedUrl(await response.json());
    if (!signed.public_url) {
      // The query holds the signature, which lets anyone write to the storage.
      const [signed_url] = signed.signed_url.split('?');
      analyticsSender.sendKv({ name: 'S3 Empty Image Url', public_url: '', signed_url, file_name });
    }
    return uploadSigned(signed, { uri, type: JPEG_TYPE }, { onProgress });
  },
};
