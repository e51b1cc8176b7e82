/*
 * Lets the learner pick an image and uploads images in two steps: the main server signs a URL for
 * a file name, then the file is put to that URL. Picked images are resized first and reject on any
 * failure, while screen captures go up unchanged and report a failed step in their result. Both
 * read the access token before anything else.
 */
import { byName } from '@kovani/class-player/utils/byName';
import { pickImage } from '@kovani/platform/media/imagePicker';
import { resizeToJpeg } from '@kovani/platform/media/imageResizer';
import { putFile } from '@kovani/platform/network/putFile';
import { parseJson, readRecords, readText } from '@kovani/platform/read';
import { getAccessTokenAsync } from './accessToken';
import { PlayerFetchClient } from './PlayerFetchClient';
import { getUrl } from './serverUrls';

export const SCREENSHOT_FAILURE_CASE = byName('SIGNED_URL', 'UPLOAD');

/** Resolves with the image's URL on the device, or with undefined if the learner cancels. */
export const pickImageFromGallery = async (purpose?: string) => (await pickImage('gallery', purpose))?.uri;

export const pickImageFromCamera = async (purpose?: string) => (await pickImage('camera', purpose))?.uri;

export const resizeImage = ({ uri }: { readonly uri: string }) =>
  resizeToJpeg(uri, { maxWidth: 720, maxHeight: 720, quality: 75 });

/**
 * Asks for a single name, so only the first record of the answer is read. An empty token leaves
 * the Authorization header out.
 */
export async function fetchSignedUrl(name: string, accessToken: string) {
  const response = await PlayerFetchClient.fetch(getUrl('UPLOAD_IMAGE_SIGNING_URL'), {
    method: 'POST',
    headers: {
      'Content-Type': 'application/json',
      ...(accessToken && { Authorization: `Bearer ${accessToken}` }),
    },
    body: JSON.stringify({ object_list: [name] }),
  });
  const [first] = readRecords(parseJson(await response.text()));
  const urls = { signed_url: readText(first?.signed_url), public_url: readText(first?.public_url) };
  // A good status is not enough: without both URLs the upload has no target or the caller gets no
  // address to show.
  if (!response.ok || !urls.signed_url || !urls.public_url) {
    throw new Error('There was a problem while uploading the image');
  }
  return urls;
}

/**
 * Resolves with the response text for status 200 only; another success status such as 204 also
 * throws.
 */
export async function uploadImage(signedUrl: string, fileUri: string, name: string): Promise<string> {
  const file = { uri: fileUri, type: 'image/jpeg', name };
  const { status, statusText, text } = await putFile(signedUrl, file, { 'X-Amz-ACL': 'public-read' });
  if (status === 200) return text;
  // The message ends up in metrics, and the signed URL grants write access, so it is left out.
  throw new Error(`Request failed. Status: ${status}. Content: ${text}. StatusText: ${statusText}`);
}

/** Resizes and uploads a picked image. */
export async function processLocalImage(uri: string) {
  const accessToken = await getAccessTokenAsync();
  const image = await resizeImage({ uri });
  // The name comes from the resized image, and the same name is used for signing and for the
  // upload.
  const { signed_url, public_url } = await fetchSignedUrl(image.name, accessToken);
  await uploadImage(signed_url, image.uri, image.name);
  return { imageUrl: public_url, localImageUrl: image.uri };
}

type ScreenshotUpload =
  | { readonly public_url: string; readonly error: null }
  | {
      readonly public_url: null;
      readonly error: keyof typeof SCREENSHOT_FAILURE_CASE;
      readonly errorInfo: string;
    };

/** Uploads a screen capture as it is. Rejects only if there is no access token. */
export async function processScreenshotImage(path: string): Promise<ScreenshotUpload> {
  const name = path.slice(Math.max(0, path.indexOf('captureimage')));
  const accessToken = await getAccessTokenAsync();
  let step: keyof typeof SCREENSHOT_FAILURE_CASE = 'SIGNED_URL';
  try {
    const { signed_url, public_url } = await fetchSignedUrl(name, accessToken);
    // Set between the two awaits, so that the catch can tell which of them failed.
    step = 'UPLOAD';
    await uploadImage(signed_url, path, name);
    return { public_url, error: null };
  } catch (error) {
    return { public_url: null, error: step, errorInfo: error instanceof Error ? error.message : '' };
  }
}
