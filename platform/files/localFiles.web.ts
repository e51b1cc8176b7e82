import { chooseFile } from './chooseFile.web';
import type { KeptFile, PickedDocument } from './fileTypes';

export async function pickPdf(): Promise<PickedDocument | undefined> {
  const file = await chooseFile('application/pdf');
  return file && { uri: URL.createObjectURL(file), name: file.name, type: file.type, size: file.size };
}

/** An object URL doesn't outlast its page, so this resolves to one that holds the file. */
export async function keepInDocuments({ uri, name }: KeptFile): Promise<string> {
  const reader = new FileReader();
  reader.readAsDataURL(await (await fetch(uri)).blob());
  await new Promise((resolve) => reader.addEventListener('loadend', resolve));
  URL.revokeObjectURL(uri);
  return `${reader.result}#${encodeURIComponent(name)}`;
}

export const deleteFile = async (uri: string) => URL.revokeObjectURL(uri);

export const fileExists = (uri: string): Promise<boolean> =>
  fetch(uri).then(
    () => true,
    () => false,
  );
