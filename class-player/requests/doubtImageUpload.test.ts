/*
 * Runs the screenshot upload against a sample service, with one local file served by a stubbed
 * fetch. One case follows the picture to its public URL; the others make signing or uploading fail
 * and check the exact result.
 */
import { RequestOverFetch } from '@kovani/sample/RequestOverFetch';
import { sampleClassProps, startSampleClass } from '@kovani/sample/testClass';
import { expect, it, vi } from 'vitest';
import { processScreenshotImage } from './doubtImageUpload';
import { startSession } from './startSession';

const FILE = 'file:///cache/captureimage1.jpg';

function start() {
  const service = startSampleClass();
  startSession(sampleClassProps());
  // Kept before the stub replaces the global, since calling fetch by name inside the stub would
  // call the stub again.
  const serve = fetch;
  vi.stubGlobal('fetch', async (url: string, options?: RequestInit) =>
    url === FILE ? new Response('pixels') : serve(url, options),
  );
  return service;
}

it('uploads a capture under its own name', async () => {
  const service = start();
  const send = vi.spyOn(RequestOverFetch.prototype, 'send');
  const { public_url } = await processScreenshotImage(FILE);
  expect(service.requests.at(-1)?.body).toEqual({ object_list: ['captureimage1.jpg'] });
  expect(send).toHaveBeenCalledWith(expect.objectContaining({ name: 'captureimage1.jpg' }));
  // Reading the picture back through its public URL shows that the file's own content was stored.
  expect(await (await fetch(public_url ?? '')).text()).toBe('pixels');
});

it.each([
  ['sign-images', 403, 'SIGNED_URL', 'There was a problem while uploading the image'],
  ['uploads/', 403, 'UPLOAD', 'Request failed. Status: 403. Content: . StatusText: '],
  // The login page of a network has swallowed the picture.
  ['uploads/', 'html', 'UPLOAD', 'Request failed. Status: 0. Content: . StatusText: '],
] as const)('names the step when %s fails with %s, without the signed URL', async (...row) => {
  const [path, response, error, errorInfo] = row;
  start().faults.add({ path, response });
  // The exact match on the message also proves that the signed URL is not in it.
  expect(await processScreenshotImage(FILE)).toEqual({ public_url: null, error, errorInfo });
});
