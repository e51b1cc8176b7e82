/*
 * Shows pager dots in their fixed forms, then inside two stories that can be paged through, and
 * last the tooltip bubble pointing at a tab. The fixed samples keep no state; each `Story` holds
 * its own page, so the two move independently.
 */
import { PagerDots } from '@kovani/app/ui-components/lists/PagerDots';
import { TooltipBubble } from '@kovani/app/ui-components/overlays/TooltipBubble';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { useState } from 'react';
import { Example } from '../../Example';

function Story({ isWide }: { readonly isWide?: boolean }) {
  // Pages run from 0 to 3 and wrap: from 3, `(3 + 1) % 4` gives 0. The 4 has to match `noOfDots`,
  // or the active dot would leave the range.
  const [page, setPage] = useState(0);
  return (
    <KvView style={{ paddingVertical: 24, backgroundColor: T.COLOR_PURPLE }}>
      <PagerDots
        exp
        defaultZelraExp={isWide}
        noOfDots={4}
        activeDot={page}
        onNext={() => setPage((page + 1) % 4)}
      />
    </KvView>
  );
}

export function Examples() {
  return (
    <>
      <Example title="PagerDots: dots, bars, for plans">
        <PagerDots noOfDots={5} activeDot={1} />
        <PagerDots isBar noOfDots={4} activeDot={2} />
        <PagerDots isPlanExp noOfDots={5} activeDot={1} inactiveDotColor={T.COLOR_BLUE} />
      </Example>
      <Example wide title="PagerDots of a story">
        <Story />
        <Story isWide />
      </Example>
      <Example title="TooltipBubble">
        <TooltipBubble title="Tests are here" tabsCount={5} trianglePosition={2} />
        <TooltipBubble
          isPointingUpwards
          title="See all the topics that this educator covers in the courses of your goal"
          tabsCount={4}
          trianglePosition={0}
        />
      </Example>
    </>
  );
}
