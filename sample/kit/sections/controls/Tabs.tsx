/*
 * Shows the tab bar with two, three and six tabs, with long labels, with counts and in its green
 * variant. All rows read and write one `active` index, so a press in one row moves the others too.
 */
import { Tabs } from '@kovani/app/ui-components/controls/Tabs';
import { P } from '@kovani/app/ui-components/primitives/texts';
import { useState } from 'react';
import { Example } from '../../Example';

const SAVED = ['Saved', 'Created'];
const PERIODS = ['Today', 'Last 7 days', 'Last 30 days'];
const LONG = ['Watch history', 'Completed courses and their lesson recordings'];
/**
 * Six labels, so this row goes past the three that the others stay within.
 */
const MANY = ['Leaderboard', 'Solutions', 'Questions', 'Batches', 'Free classes', 'About'];

export function Examples() {
  // The two-tab row needs a limit because the index may come from a longer row. After pressing
  // Batches it is 3: `Math.min(3, 1)` selects Created, and `SAVED[3]` is undefined, so the text
  // falls back to `SAVED[1]`, also Created.
  const [active, setActive] = useState(0);
  const shared = { active, onPress: setActive, showTabsContent: false };
  return (
    <>
      <Example wide title="Two, with content">
        <Tabs tabs={SAVED} active={Math.min(active, 1)} onPress={setActive}>
          <P text={`What "${SAVED[active] ?? SAVED[1]}" holds`} />
        </Tabs>
      </Example>
      <Example wide title="Three">
        <Tabs {...shared} tabs={PERIODS} />
      </Example>
      <Example wide title="With counts">
        <Tabs {...shared} tabs={['Hosted', 'Joined']} subtexts={['2', '128']} />
      </Example>
      <Example wide title="Long labels">
        <Tabs {...shared} tabs={LONG} />
      </Example>
      <Example wide title="More than three">
        <Tabs {...shared} tabs={MANY} />
      </Example>
      <Example wide title="Green, with counts">
        <Tabs {...shared} notGreenTabs={false} tabs={['Hosted', 'Joined']} subtexts={['2', '128']} />
      </Example>
    </>
  );
}
