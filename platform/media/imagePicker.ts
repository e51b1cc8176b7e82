import { PermissionsAndroid } from 'react-native';
import { openAppSettings } from '../device/appSettings';
import { askForPermission } from '../device/askForPermission';
import { deleteFile, explainWriteFailure } from '../files/localFiles';
import { cachedFiles, fileSize } from '../files/phoneFiles';
import { getItem, removeItem, setItem } from '../storage/deviceStorage';
import { showAlert } from '../ui/alert';
import type { ImageSource, LocalImage } from './imageTypes';

// Android may end the app while the camera is in front. The library then drops the result, but the camera has written
// the photo to the file that the library made for it. So this file is noted as soon as it exists.

const PICKED_FILE = 'rn_image_picker_lib_temp_';

const keyOf = (purpose: string) => `picked_image/${purpose}`;

const pickedFiles = async () =>
  (await cachedFiles().catch(() => [])).filter((uri) => uri.includes(PICKED_FILE));

const note = (purpose: string, uri: string) => setItem(keyOf(purpose), uri).catch(() => {});

/**
 * Resolves with undefined if the learner cancels or doesn't allow the camera. Rejects if the picker fails. With a
 * `purpose`, which names the learner's attempt or class, the image outlasts the app's end until `endPick`.
 */
export async function pickImage(source: ImageSource, purpose = ''): Promise<LocalImage | undefined> {
  const { launchCamera, launchImageLibrary } = await import('react-native-image-picker');
  const options = { mediaType: 'photo', includeBase64: false } as const;
  if (source === 'gallery') return readResponse(await launchImageLibrary(options), purpose);

  // The camera refuses to open if the host declares this permission and doesn't hold it.
  const permission = await askForPermission(PermissionsAndroid.PERMISSIONS.CAMERA).catch(() => 'BLOCKED');
  const earlier = purpose ? await pickedFiles() : [];
  const response = launchCamera(options);
  if (purpose) {
    const file = (await pickedFiles()).find((uri) => !earlier.includes(uri));
    if (file) await note(purpose, file);
  }
  const result = await response;
  if (!result.errorMessage?.includes('permission.CAMERA')) return readResponse(result, purpose);
  if (permission === 'BLOCKED') {
    showAlert('Allow the camera', 'To take photos, allow camera access in your phone’s settings.', [
      { text: 'Not now', style: 'cancel' },
      { text: 'Open settings', onPress: openAppSettings },
    ]);
  }
  return undefined;
}

type PickerResponse = Awaited<ReturnType<typeof import('react-native-image-picker')['launchCamera']>>;

async function readResponse(
  { didCancel, errorCode, errorMessage, assets }: PickerResponse,
  purpose: string,
): Promise<LocalImage | undefined> {
  if (didCancel) return undefined;
  const { uri, fileName = 'image.jpg', width, height, fileSize } = assets?.[0] ?? {};
  // A camera without room for the photo returns an empty file, which has no width.
  if (!uri || (fileSize === 0 && !(width && width > 0))) {
    const failure = new Error(errorMessage ?? errorCode ?? 'The picker returned no image');
    return explainWriteFailure(Promise.reject(failure));
  }
  if (purpose) await note(purpose, uri);
  return { uri, name: fileName, width, height, fileSize };
}

/** The image of a pick for this purpose that never ended, since Android ended the app. */
export async function interruptedPick(purpose: string): Promise<LocalImage | undefined> {
  const uri = await getItem(keyOf(purpose)).catch(() => null);
  const size = uri ? await fileSize(uri) : 0;
  return uri && size ? { uri, name: 'image.jpg', fileSize: size } : undefined;
}

/** Deletes the picked image, which the caller has copied, sent or given up. */
export async function endPick(purpose: string): Promise<void> {
  const uri = await getItem(keyOf(purpose)).catch(() => null);
  if (!uri) return;
  await Promise.all([deleteFile(uri), removeItem(keyOf(purpose)).catch(() => {})]);
}
