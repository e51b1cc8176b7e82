import { readRecords } from '@kovani/platform/read';
import { type Endpoint, post, Refusal } from './endpoint';

/** Several GET requests in one; each has its own status and body in the response. */
export const batchingEndpoints: readonly Endpoint[] = [
  post('v1/process', { requests: 'list' }, async ({ body, urls, read }) => {
    const responses = readRecords(body.requests).map(async ({ key, method, url }) => {
      if (typeof key !== 'string' || typeof url !== 'string' || method !== 'GET' || !/^(\/|http)/.test(url)) {
        throw new Refusal(400, 'A batch holds reads, each with a key and an address');
      }
      const { status, text } = await read(url.startsWith('/') ? urls.apiServer + url : url);
      return [key, { StatusCode: status, ResponseBody: text }];
    });
    return Object.fromEntries(await Promise.all(responses));
  }),
];
