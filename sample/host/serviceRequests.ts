import { freshProfilePath } from '@kovani/app/services/endpoints/user';
import { sendHostEvent } from '@kovani/platform/host';
import { settings } from '@kovani/platform/settings';
import { profileRecord } from '../service/records/people';
import type { Viewer } from '../service/records/viewer';
import type { LearnerState } from '../service/world/learnerState';
import { accessToken } from '../service/world/learners';

/** Sends a POST as the learner. Resolves to whether the service accepted it. */
export async function postToService({ state }: Viewer, path: string, body: object): Promise<boolean> {
  const response = await fetch(`${settings.apiServer}/${path}`, {
    method: 'POST',
    headers: {
      Authorization: `Bearer ${accessToken(state.learner.uid)}`,
      'Content-Type': 'application/json',
      'X-Function-Name': 'host',
    },
    body: JSON.stringify(body),
  }).catch(() => undefined);
  return response?.ok === true;
}

const profiles = new WeakMap<LearnerState, string>();

/** The profile as the host last read it. What happens on other phones is missing. */
export function lastProfile(viewer: Viewer): string {
  const profile = profiles.get(viewer.state) ?? JSON.stringify(profileRecord(viewer));
  profiles.set(viewer.state, profile);
  return profile;
}

/** The host runs apart from the service, so it fetches the current profile before passing it to the app. */
export async function sendProfile(viewer: Viewer): Promise<void> {
  const response = await fetch(`${settings.apiServer}/${freshProfilePath()}`, {
    headers: { Authorization: `Bearer ${accessToken(viewer.state.learner.uid)}`, 'X-Function-Name': 'host' },
  }).catch(() => undefined);
  const user_me = response?.ok ? await response.text() : JSON.stringify(profileRecord(viewer));
  profiles.set(viewer.state, user_me);
  sendHostEvent('onPrivateUserUpdated', { user_me });
}
