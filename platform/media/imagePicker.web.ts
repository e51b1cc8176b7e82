import { chooseFile } from '../files/chooseFile.web';
import type { ImageSource, LocalImage } from './imageTypes';

/** Resolves with undefined if the learner cancels. */
export async function pickImage(source: ImageSource, _purpose?: string): Promise<LocalImage | undefined> {
  const file = await chooseFile('image/*', source === 'camera' ? 'environment' : undefined);
  return file && { uri: URL.createObjectURL(file), name: file.name };
}

/** A browser doesn't end a page that asks for a file. */
export const interruptedPick = async (_purpose: string): Promise<LocalImage | undefined> => undefined;

export const endPick = async (_purpose: string): Promise<void> => {};
