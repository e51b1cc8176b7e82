import { readAccessToken } from '@kovani/platform/host/accessToken';

/** The signed-in learner's token; rejects when the host app has none. */
export async function getAccessTokenAsync(): Promise<string> {
  const token = readAccessToken();
  if (!token) throw new Error('The host app gives no access token');
  return token;
}
