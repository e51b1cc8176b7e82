/*
 * Shows a loading screen inside ScreenWrapper in three layouts: plain, with bottombar set, and
 * with bottombar set inside TabBarInFlow. The last two differ only in that surrounding
 * TabBarInFlow, so comparing them shows its effect.
 */
import { ScreenWrapper, TabBarInFlow } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { KvView } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { ScreenLoader } from '@kovani/app/ui-components/status/ScreenLoader';
import { Example } from '../../Example';

/**
 * The fixed height gives each example the same bounded area, and the border marks its edges, which
 * makes the space left at the bottom visible.
 */
const FRAME = { height: 180, borderWidth: 1, borderColor: 'gray' } as const;

export function Examples() {
  return (
    <>
      <Example title="ScreenWrapper with ScreenLoader">
        <KvView style={FRAME}>
          <ScreenWrapper>
            <ScreenLoader />
          </ScreenWrapper>
        </KvView>
      </Example>
      <Example title="With room for a floating bar">
        <KvView style={FRAME}>
          <ScreenWrapper bottombar>
            <ScreenLoader />
          </ScreenWrapper>
        </KvView>
      </Example>
      <Example title="Above a tab bar that takes its own room">
        <KvView style={FRAME}>
          <TabBarInFlow value={true}>
            <ScreenWrapper bottombar>
              <ScreenLoader />
            </ScreenWrapper>
          </TabBarInFlow>
        </KvView>
      </Example>
    </>
  );
}
