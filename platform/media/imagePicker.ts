import { PermissionsAndroid } from 'react-native';
import type { ImageSource, LocalImage } from './imageTypes';

/** Resolves with undefined if the learner cancels; rejects if the picker fails. */
export async function pickImage(source: ImageSource): Promise<LocalImage | undefined> {
  const { launchCamera, launchImageLibrary } = await import('react-native-image-picker');
  // The camera refuses to open if the host declares this permission and doesn't hold it.
  if (source === 'camera') await PermissionsAndroid.request(PermissionsAndroid.PERMISSIONS.CAMERA);
  const launch = source === 'camera' ? launchCamera : launchImageLibrary;
  const { didCancel, errorCode, errorMessage, assets } = await launch({
    mediaType: 'photo',
    includeBase64: false,
  });
  if (didCancel) return undefined;
  const { uri, fileName = 'image.jpg', width, height, fileSize } = assets?.[0] ?? {};
  if (!uri) throw new Error(errorMessage ?? errorCode ?? 'The picker returned no image');
  return { uri, name: fileName, width, height, fileSize };
}
