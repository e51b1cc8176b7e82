import { installHost } from '@kovani/platform/host';
import { expect, it } from 'vitest';
import { articleDocument } from './articleDocument';
import { linkKind } from './linkFilter';
import { SUPPORT_PAGE, signInToSite } from './siteSession';

it.each([
  [SUPPORT_PAGE, SUPPORT_PAGE, 'load'],
  [SUPPORT_PAGE, undefined, 'link'],
  ['https://files.example/Refunds.PDF?v=2', undefined, 'document'],
  ['https://my.pdf.example/a.pdf.html?file=a.pdf', undefined, 'link'],
  ['https://files.example/payments/fetch/object?id=1', SUPPORT_PAGE, 'document'],
  ['https://files.example/payments/fetch/object?id=1', undefined, 'link'],
  ['javascript:alert(1)//https://a.example/a.pdf', undefined, 'refuse'],
  ['file:///data/secret.pdf', SUPPORT_PAGE, 'refuse'],
  ['intent://scan/#Intent;end', undefined, 'refuse'],
])('sorts the link %s on the page %s: %s', (url, page, kind) => {
  expect(linkKind(url, page)).toBe(kind);
});

it("shows an article's title as text", () => {
  const html = articleDocument({ title: '<b>5 < 7</b>', description: '<p>Yes</p>' });
  const page = new DOMParser().parseFromString(html, 'text/html');
  expect([...page.querySelectorAll('p')].map(({ textContent }) => textContent)).toEqual([
    '<b>5 < 7</b>',
    'Yes',
  ]);
});

function createJar() {
  const cookies = new Map<string, string>();
  const set = async (_url: string, line: string) => {
    const [, name = '', value = ''] = /^(\w+)=([^;]*)/.exec(line) ?? [];
    expect(line).toContain('; Secure');
    if (line.includes('Max-Age=0')) cookies.delete(name);
    else cookies.set(name, value);
  };
  return { cookies, set, clear: async () => cookies.clear() };
}

it("keeps the site's session for the same learner only", async () => {
  installHost({ Auth: { getAccessTokenV2: () => 'first' } });
  const jar = createJar();
  const asha = { learnerUid: 'ASHA', goalUid: 'GOAL' };
  await signInToSite(asha, jar);
  jar.cookies.set('session', 'of Asha');
  await signInToSite(asha, jar);
  expect(Object.fromEntries(jar.cookies)).toMatchObject({
    accessToken: 'first',
    selectedGoal: 'GOAL',
    session: 'of Asha',
  });

  installHost({ Auth: { getAccessTokenV2: () => 'second' } });
  await signInToSite({ learnerUid: 'ROHAN' }, jar);
  expect(Object.fromEntries(jar.cookies)).toEqual({ accessToken: 'second', source: 'Android' });
});

it('signs out without a token, even if the cookies cannot be cleared', async () => {
  installHost({});
  const jar = { ...createJar(), clear: () => Promise.reject(new Error('No cookie store')) };
  jar.cookies.set('accessToken', 'first');
  await signInToSite({ learnerUid: '' }, jar);
  expect(jar.cookies.has('accessToken')).toBe(false);
});
