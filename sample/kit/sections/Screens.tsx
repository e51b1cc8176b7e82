/*
 * Shows the loading screen inside the screen wrapper in three layouts: plain, with `bottombar`,
 * and with `bottombar` under a TabBarInFlow set to true. The last two differ in that surrounding
 * value alone, so comparing them shows its effect.
 */
import { KvView } from '../../../src/ui-components/KvPrimitives';
import { ScreenLoader } from '../../../src/ui-components/ScreenLoader';
import { ScreenWrapper, TabBarInFlow } from '../../../src/ui-components/ScreenWrapper';
import { Example } from '../Example';

/**
 * The fixed height gives each wrapper a small box to fill, and the border makes its edges visible.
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
