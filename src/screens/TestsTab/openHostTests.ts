import { navigationHelper } from '@kovani/app/navigation/navigationHelper';

/** Leaves for the host's own test pages, for goals that have them. */
export function openHostTests(goalUid: string, hasPlan: boolean): void {
  if (hasPlan) navigationHelper.gotoGtpTestsHomeScreen();
  else navigationHelper.gotoGtpLandingScreen(goalUid);
}
