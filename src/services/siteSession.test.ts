import { installHost } from '@kovani/platform/host';
import { webViewCookies } from '@kovani/platform/network/cookies';
import { beforeEach, expect, it, vi } from 'vitest';
import { signInToSite, signOutOfSite } from './siteSession';

const cookies = new Map<string, string>();
const held = () => Object.fromEntries(cookies);

beforeEach(() => {
  cookies.clear();
  vi.spyOn(webViewCookies, 'clear').mockImplementation(async () => cookies.clear());
  vi.spyOn(webViewCookies, 'set').mockImplementation(async (_url, line) => {
    const [, name = '', value = ''] = /^(\w+)=([^;]*)/.exec(line) ?? [];
    expect(line).toContain('; Secure');
    if (line.includes('Max-Age=0')) cookies.delete(name);
    else cookies.set(name, value);
  });
});

const asha = { learnerUid: 'ASHA', goalUid: 'GOAL' };
const signIn = (visitor: Parameters<typeof signInToSite>[0], token = '') => {
  installHost({ Auth: { getAccessTokenV2: () => token } });
  return signInToSite(visitor);
};

it("keeps the host's cookies until another learner opens the site", async () => {
  cookies.set('host', 'own');
  await signIn(asha, 'first');
  expect(held()).toEqual({ host: 'own', accessToken: 'first', selectedGoal: 'GOAL', source: 'Android' });
  await signIn(asha);
  expect(held()).toEqual({ host: 'own', selectedGoal: 'GOAL', source: 'Android' });
  await signIn({ learnerUid: 'ROHAN' }, 'second');
  expect(held()).toEqual({ accessToken: 'second', source: 'Android' });
});

it("clears a learner's token and goal, also while the site is opening", async () => {
  cookies.set('host', 'own');
  signIn(asha, 'first');
  await signOutOfSite('ASHA');
  expect(held()).toMatchObject({ accessToken: 'first' });
  signIn(asha, 'first');
  await signOutOfSite();
  expect(held()).toEqual({ host: 'own', source: 'Android' });
});
