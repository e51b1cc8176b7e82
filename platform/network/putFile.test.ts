/*
 * Checks how `putFile` ends: by a response, a stall or a cancellation. `startUpload` replaces the
 * timers, `fetch` and `XMLHttpRequest`, then returns functions that play the network's part. Time
 * moves only when a test advances it, so minutes of uploading pass at once.
 */
import { expect, it, vi } from 'vitest';
import { putFile } from './putFile';

/** Starts an upload over a connection that does only what the test tells it to. */
async function startUpload(signal?: AbortSignal, received: Readonly<Record<string, string>> = {}) {
  const upload = new EventTarget();
  const request = Object.assign(new EventTarget(), {
    upload,
    status: 200,
    responseText: '',
    open() {},
    setRequestHeader() {},
    getResponseHeader: (name: string) => received[name] ?? null,
    send() {},
    abort: () => void request.dispatchEvent(new Event('abort')),
  });
  vi.useFakeTimers();
  vi.stubGlobal('fetch', async () => ({ blob: async () => new Blob(['%PDF']) }));
  // `new XMLHttpRequest()` yields the one `request` above, on which the tests dispatch events.
  vi.stubGlobal('XMLHttpRequest', new Proxy(Object, { construct: () => request }));
  const ended = vi.fn();
  putFile('http://127.0.0.1/a', { uri: 'blob:a', type: 'application/pdf' }, {}, { signal }).then(ended);
  // `putFile` awaits the file's body before it creates the request, so its listeners exist only
  // after this.
  await vi.advanceTimersByTimeAsync(0);
  const progress = (loaded: number) =>
    upload.dispatchEvent(Object.assign(new Event('progress'), { loaded, total: 100 }));
  const respond = () => request.dispatchEvent(new Event('load'));
  return { ended, progress, respond };
}

// Each row has the expected status, who responds, and the headers received. The last shows that an
// `ETag` doesn't help an HTML page.
it.each([
  [200, 'the storage', { ETag: '"1"' }],
  [0, 'a login page', { 'Content-Type': 'text/html' }],
  [0, 'a login page that is a file', { 'Content-Type': 'text/html; charset=utf-8', ETag: '"2"' }],
])('has the status %i after 200 by %s', async (status, _, headers) => {
  const { ended, respond } = await startUpload(undefined, headers);
  respond();
  await vi.advanceTimersByTimeAsync(0);
  expect(ended).toHaveBeenCalledWith(expect.objectContaining({ status }));
});

it('lets a slow upload run for minutes, but fails after 30 s without progress', async () => {
  const { ended, progress } = await startUpload();
  // Ten steps of 29 s make 290 s, far beyond the limit, but each progress event restarts it.
  for (let loaded = 1; loaded <= 10; loaded += 1) {
    progress(loaded);
    await vi.advanceTimersByTimeAsync(29_000);
  }
  expect(ended).not.toHaveBeenCalled();
  // Completes 30 s since the last progress event.
  await vi.advanceTimersByTimeAsync(1000);
  expect(ended).toHaveBeenCalledWith({ status: 0, statusText: '', text: '' });
});

it('waits for the response without a limit once everything is sent', async () => {
  const { ended, progress } = await startUpload();
  // Here `loaded` equals `total`, so the timer is cleared and not set again.
  progress(100);
  await vi.advanceTimersByTimeAsync(300_000);
  expect(ended).not.toHaveBeenCalled();
});

it('ends a cancelled upload at once and leaves no timer', async () => {
  const uploads = new AbortController();
  const { ended } = await startUpload(uploads.signal);
  uploads.abort();
  await vi.advanceTimersByTimeAsync(0);
  expect(ended).toHaveBeenCalledWith({ status: 0, statusText: '', text: '' });
  expect(vi.getTimerCount()).toBe(0);
});
