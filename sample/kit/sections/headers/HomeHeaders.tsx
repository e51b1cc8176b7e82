/*
 * Shows the home header bar, header icons, the overflow menu and the server notice. A sample Redux
 * store surrounds them, so that components reading from the store find one. The header bars share
 * a set of props and are shown both within the home context and outside it.
 */
import { HeaderIcon } from '@kovani/app/screen-frame/headers/HeaderIcon';
import { HomeHeaderBar } from '@kovani/app/screen-frame/headers/HomeHeaderBar';
import { InHome } from '@kovani/app/screen-frame/navigators/InHome';
import { ServerNotice } from '@kovani/app/screens/Library/ServerNotice';
import { OverflowMenu } from '@kovani/app/ui-components/controls/OverflowMenu';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Provider } from 'react-redux';
import { createSampleStore } from '../../../sampleStore';
import { Example } from '../../Example';
import { navigation } from '../../navigation';

/**
 * Created once while the module loads, so a new render of `Examples` keeps the same store and its
 * state.
 */
const { store } = createSampleStore();

/**
 * Props common to the four header bars, with click handlers that do nothing. Each bar adds its own
 * heading, which is therefore left out here.
 */
const bar = { navigation, screenRoute: 'Schedule', onMenuClick() {}, onSearchClick() {} };

const DARK = { flexDirection: 'row', backgroundColor: T.COLOR_BLACK_BG } as const;

/**
 * The first two bars stand inside `InHome` and the other two outside it, so moving a bar across
 * that boundary changes the context it renders in. The second bar combines a long heading with an
 * avatar, a dot and a second icon, the tightest case for space. The dark icon gets a dark row
 * behind it to be visible.
 */
export function Examples() {
  return (
    <Provider store={store}>
      <Example wide title="HomeHeaderBar">
        <InHome value>
          <HomeHeaderBar {...bar} showAvatar heading="Medical Entrance" />
          <HomeHeaderBar
            {...bar}
            showAvatar
            showPulsatingDot
            heading="Entry of Officers to the Army, the Navy and the Air Force"
            secondaryIcon={{ name: 'filter-list', onPress() {} }}
          />
        </InHome>
        <HomeHeaderBar {...bar} heading="Tests" />
        <HomeHeaderBar {...bar} isFromNative heading="Updates" />
      </Example>
      <Example row title="HeaderIcon, OverflowMenu">
        <HeaderIcon iconName="arrow-back" />
        <HeaderIcon iconName="share" />
        <KvView style={DARK}>
          <HeaderIcon theme="dark" iconName="search" />
        </KvView>
        <OverflowMenu labels={['Follow', 'Report User']} />
        <OverflowMenu isExp labels={['Edit Profile']} />
      </Example>
      <Example wide title="ServerNotice">
        <ServerNotice text="Classes start an hour later on Sunday." />
        <ServerNotice text="The servers rest on Sunday from 2 to 4 in the morning. Classes that you have downloaded can be watched." />
      </Example>
    </Provider>
  );
}
