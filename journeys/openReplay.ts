import { settings } from '@kovani/platform/settings';
import type { SampleService } from '../sample/service';
import { fixtures } from '../sample/service/fixtures';
import { classControls } from './classControls';
import { openApp } from './openApp';

export const classLink = (uid: string) =>
  `${settings.webSite}/class/${uid}?liveClassMetaData=${encodeURIComponent('{"lpss":"Search"}')}`;

interface Options {
  readonly uid?: string;
  readonly dark?: boolean;
  readonly downloaded?: boolean;
  beforeOpening?(service: SampleService): void;
}

/** Starts the app and follows a link to a recorded class, with the phone turned. */
export async function openReplay({
  uid = fixtures.watchedClass.uid,
  beforeOpening,
  ...launch
}: Options = {}) {
  const app = await openApp(launch);
  const { learner, hostSends, service } = app;
  const { page } = learner;
  const open = () => hostSends('onUrlChange', { url: classLink(uid) });
  await learner.see('Schedule');
  await page.setViewportSize({ width: 780, height: 360 });
  beforeOpening?.(service);
  await open();

  return { ...app, ...classControls(page), open };
}
