import { ENDPOINTS } from '@kovani/class-player/requests/endpoints';
import { readTexts } from '@kovani/platform/read';
import { post } from '../endpoints/endpoint';
import type { World } from '../world';

/** File storage behind signed URLs, for the images of doubts, notes and reports. */

interface Upload {
  readonly signature: string;
  bytes?: ArrayBuffer;
}

const uploads = new WeakMap<World, Map<string, Upload>>();

export const isUploadPath = (path: string) => path.startsWith('uploads/');

export const signImages = post(ENDPOINTS.UPLOAD_IMAGE_SIGNING_URL, { object_list: 'list' }, (ask) => {
  const files = uploads.get(ask.world) ?? new Map<string, Upload>();
  uploads.set(ask.world, files);
  return readTexts(ask.body.object_list).map((name) => {
    const path = `uploads/${files.size + 1}-${name.replace(/\W/g, '').slice(-24)}`;
    const signature = crypto.randomUUID();
    files.set(path, { signature });
    const url = `${ask.addresses.classServer}/${path}`;
    return { signed_url: `${url}?signature=${signature}`, public_url: url };
  });
});

export async function answerUpload(world: World, request: Request, path: string): Promise<Response> {
  const upload = uploads.get(world)?.get(path);
  if (request.method !== 'PUT') {
    const headers = { 'Content-Type': 'image/jpeg' };
    return upload?.bytes ? new Response(upload.bytes, { headers }) : new Response(null, { status: 404 });
  }
  const isSigned = new URL(request.url).searchParams.get('signature') === upload?.signature;
  // Storage is another company's: the learner's identity must not reach it.
  const isAnonymous = !request.headers.has('Authorization') && !request.headers.has('X-ALPHA-ID');
  if (!upload || !isSigned || !isAnonymous) return new Response('Access denied', { status: 403 });
  upload.bytes = await request.arrayBuffer();
  return new Response('');
}
