import { chooseFile } from '../files/chooseFile.web';
import type { ImageSource, LocalImage } from './imageTypes';

/** Resolves with undefined if the learner cancels. */
export async function pickImage(source: ImageSource): Promise<LocalImage | undefined> {
  const file = await chooseFile('image/*', source === 'camera' ? 'environment' : undefined);
  return file && { uri: URL.createObjectURL(file), name: file.name };
}
