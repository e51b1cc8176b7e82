import { MainOpenHouse } from '@kovani/class-player';
import type { UnknownRecord } from '@kovani/platform/read';
import { AppRoot } from './AppRoot';

/** The open-house rooms start without the rest of the app. */
export function RootChooser(launch: UnknownRecord) {
  return launch.flowtype === 'openhouse' ? <MainOpenHouse {...launch} /> : <AppRoot {...launch} />;
}
