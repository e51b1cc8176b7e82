/*
 * Starts the app in a browser page against the sample service and host. The address bar supplies
 * both the launch properties and the page's own switches. The order matters: settings, clock and
 * accounts come first, then the host, then the app's module, and at last the run call.
 */
import { configureSettings } from '@kovani/platform/settings';
import { AppRegistry, type RootTag } from 'react-native';
import textFont from '../../assets/fonts/Averta-Regular.ttf?url';
import { restoreAccounts, startSampleHost } from '../host';
import { movePhoneClock } from '../host/phoneClock';
import { serverUrls } from '../service/servers';

declare global {
  interface Window {
    /** The URL of the sample service. */
    sampleService: string;
  }
}

/** Launch properties from the address bar: `?url=/goal/x&is_educator=true`, and `dark` and `guest` for short. */
function launchProperties(search: string): Record<string, string | boolean> {
  // Takes the page's own switches out, so they don't become launch properties. A bare name counts
  // as true: `?dark&guest` gives is_dark_mode_on and guest as true, `dark=false` gives false, and
  // other text stays a string.
  const { width, dark, classic, clock, ...named } = Object.fromEntries(new URLSearchParams(search));
  const given = dark === undefined ? named : { ...named, is_dark_mode_on: dark };
  return Object.fromEntries(
    Object.entries(given).map(([name, text]) => [
      name,
      text === 'false' ? false : text === 'true' || text || true,
    ]),
  );
}

configureSettings({
  ...serverUrls(window.sampleService),
  textFont: new URL(textFont, location.href).href,
});
const switches = new URLSearchParams(window.location.search);
// Runs before the host starts and the app loads, so both begin with the moved clock.
if (switches.has('clock')) movePhoneClock(Number(switches.get('clock')));
configureSettings({
  isNewPaymentScreenEnable: !switches.has('classic'),
  debugTools: switches.has('debugTools'),
  testIds: switches.has('testIds'),
});
restoreAccounts(await (await fetch(`${window.sampleService}/__accounts`)).json());
const initialProps = startSampleHost(launchProperties(window.location.search));

// The app reads its settings and the host's constants while it loads.
await import('../../index');
const screen: unknown = document.getElementById('app');
// The name must match one that the app has registered, so the import has to finish first.
AppRegistry.runApplication('KovaniNativeAndroid', { initialProps, rootTag: screen as RootTag });
