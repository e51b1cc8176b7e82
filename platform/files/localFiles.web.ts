import { chooseFile } from './chooseFile.web';
import type { KeptFile, PickedDocument, SentFile } from './fileTypes';

/** A browser holds files in memory. */
export const explainWriteFailure = <Result>(work: Promise<Result>): Promise<Result> => work;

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

/** The body of a request that sends a file. */
export async function fileBody({ uri, type, name }: SentFile): Promise<Blob> {
  const content = await (await fetch(uri)).blob();
  if (content.size === 0) throw new Error('The file is empty');
  return name ? new File([content], name, { type }) : content.slice(0, content.size, type);
}
