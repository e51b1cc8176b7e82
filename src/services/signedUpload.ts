import { putFile, type Transfer } from '@kovani/platform/network/putFile';
import { readRecord, readText } from '@kovani/platform/read';

export const PDF_TYPE = 'application/pdf';
export const JPEG_TYPE = 'image/jpeg';

export function readSignedUrl(response: unknown) {
  const { signed_url, public_url } = readRecord(response);
  return { signed_url: readText(signed_url), public_url: readText(public_url) };
}

/** Uploads a file to storage and resolves with its public URL. Rejects on any failure. */
export async function uploadSigned(
  { signed_url, public_url }: ReturnType<typeof readSignedUrl>,
  file: { readonly uri: string; readonly type: string },
  transfer?: Transfer,
): Promise<string> {
  if (!signed_url || !public_url) throw new Error('Image url is empty');
  const { status, text } = await putFile(signed_url, file, { 'X-Amz-ACL': 'public-read' }, transfer);
  if (status !== 200) throw new Error(`Request failed. Status: ${status}. Content: ${text}`);
  return public_url;
}
