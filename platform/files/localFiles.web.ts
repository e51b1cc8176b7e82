import { chooseFile } from './chooseFile.web';
import type { PickedDocument } from './fileTypes';

export async function pickPdf(): Promise<PickedDocument | undefined> {
  const file = await chooseFile('application/pdf');
  return file && { uri: URL.createObjectURL(file), name: file.name, type: file.type, size: file.size };
}

export const keepInDocuments = async ({ uri }: { readonly uri: string; readonly name: string }) => uri;

export const deleteFile = async (uri: string) => URL.revokeObjectURL(uri);

/** An object URL doesn't outlast its page. */
export const fileExists = (uri: string): Promise<boolean> =>
  fetch(uri).then(
    () => true,
    () => false,
  );
