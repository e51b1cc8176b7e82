/*
 * Hands out signed upload URLs and stores what is PUT to them in memory. Signing reserves a path
 * with its signature, handleUpload fills in the bytes, and a GET or uploadedFile reads them back.
 * The files are kept apart for each world.
 */
import { ENDPOINTS } from '@kovani/class-player/requests/endpoints';
import { readTexts } from '@kovani/platform/read';
import { post } from '../endpoints/endpoint';
import type { Viewer } from '../records/viewer';
import type { World } from '../world';

/** File storage behind signed URLs, for answer sheets and the images of doubts, notes and reports. */

interface Upload {
  readonly signature: string;
  readonly type?: string;
  /**
   * Missing between signing and the PUT; until then a read answers 404.
   */
  bytes?: ArrayBuffer;
}

/**
 * Held weakly, so a world's files can go when the world does.
 */
const uploads = new WeakMap<World, Map<string, Upload>>();

export const isUploadPath = (path: string) => path.startsWith('uploads/');

/** With a `type`, the PUT must name it and ask for public access. */
export function signUpload({ world, urls }: Viewer, name: string, type?: string) {
  const files = uploads.get(world) ?? new Map<string, Upload>();
  uploads.set(world, files);
  // The running number keeps equal names apart, and just the last 24 word characters of the name
  // are kept. A first file "my sheet.pdf" becomes uploads/1-mysheetpdf.
  const path = `uploads/${files.size + 1}-${name.replace(/\W/g, '').slice(-24)}`;
  const signature = crypto.randomUUID();
  files.set(path, { signature, type });
  const url = `${urls.classServer}/${path}`;
  return { signed_url: `${url}?signature=${signature}`, public_url: url };
}

/**
 * Accepts the full public URL, as it looks up the part from "uploads/" on. Undefined if nothing
 * was stored there.
 */
export const uploadedFile = (world: World, url: string) =>
  uploads.get(world)?.get(url.slice(url.indexOf('uploads/')))?.bytes;

export const signImages = post(ENDPOINTS.UPLOAD_IMAGE_SIGNING_URL, { object_list: 'list' }, (request) =>
  readTexts(request.body.object_list).map((name) => signUpload(request, name)),
);

export async function handleUpload(world: World, request: Request, path: string): Promise<Response> {
  const upload = uploads.get(world)?.get(path);
  if (request.method !== 'PUT') {
    const headers = { 'Content-Type': upload?.type ?? 'image/jpeg' };
    return upload?.bytes ? new Response(upload.bytes, { headers }) : new Response(null, { status: 404 });
  }
  const isSigned = new URL(request.url).searchParams.get('signature') === upload?.signature;
  // Storage is another company's: the learner's identity must not reach it.
  const isAnonymous = !request.headers.has('Authorization') && !request.headers.has('X-ALPHA-ID');
  // Matters for uploads signed with a type; the others accept any headers here and are served as
  // image/jpeg.
  const isAsSigned =
    !upload?.type ||
    (request.headers.get('Content-Type') === upload.type &&
      request.headers.get('X-Amz-ACL') === 'public-read');
  if (!upload || !isSigned || !isAnonymous || !isAsSigned)
    return new Response('Access denied', { status: 403 });
  // A later PUT with the same signature replaces the bytes.
  upload.bytes = await request.arrayBuffer();
  return new Response('', { headers: { ETag: `"${upload.signature}"` } });
}
