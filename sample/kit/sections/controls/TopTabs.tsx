/*
 * Renders the tab control twice in boxes of fixed height, first with two pages and then with six.
 * The pages share one body, which listens for focus events on the navigation object handed to it
 * and prints how many it has received.
 */
import type { ScreenProps } from '@kovani/app/navigation/types';
import { TopTabs } from '@kovani/app/ui-components/controls/TopTabs';
import { KvView } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';
import { useEffect, useState } from 'react';
import { Example } from '../../Example';
import { navigation } from '../../navigation';

/**
 * The `navigation` prop shadows the imported object of the same name: in here it is the page's
 * own, while `Examples` passes the imported one to the tabs.
 */
function Page({ navigation }: ScreenProps) {
  const [visits, setVisits] = useState(0);
  // The updater form reads the latest count, so the listener need not be registered again after
  // each visit. Removing it in the cleanup keeps an old navigation object from adding to the count
  // once the prop has changed.
  useEffect(() => {
    const focus = navigation.addListener('focus', () => setVisits((count) => count + 1));
    return () => focus.remove();
  }, [navigation]);
  return (
    <KvView style={{ padding: 16 }}>
      <P text={`${navigation.state.routeName}, seen ${visits} times`} />
    </KvView>
  );
}

const render = (own: ScreenProps['navigation']) => <Page navigation={own} />;

/**
 * 'Hormones' has index 4 in the list of names, which makes it the fifth page that the title speaks
 * of.
 */
export function Examples() {
  return (
    <>
      <Example wide title="Two pages with counts">
        <KvView style={{ height: 160 }}>
          <TopTabs
            navigation={navigation}
            pages={[
              { routeName: 'Live', params: { title: 'Live test ranking', count: 12 }, render },
              { routeName: 'Overall', render },
            ]}
          />
        </KvView>
      </Example>
      <Example wide title="Many pages, the fifth first">
        <KvView style={{ height: 160 }}>
          <TopTabs
            navigation={navigation}
            initialRouteName="Hormones"
            pages={['Blood', 'Urine', 'Electrolytes', 'Liver function', 'Hormones', 'Lipids'].map(
              (routeName) => ({ routeName, render }),
            )}
          />
        </KvView>
      </Example>
    </>
  );
}
