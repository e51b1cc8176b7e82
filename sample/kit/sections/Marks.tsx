/*
 * Shows rating stars, tick boxes and separating lines, some of them live. The rating and the tick
 * are held in local state and passed back down, so a press is visible at once; the remaining marks
 * have fixed props.
 */
import { StarRating } from '@kovani/app/ui-components/controls/StarRating';
import { TickBox } from '@kovani/app/ui-components/controls/TickBox';
import { DashedLine } from '@kovani/app/ui-components/layout/DashedLine';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';
import { useState } from 'react';
import { Example } from '../Example';

/**
 * The larger StarRating gets no `rating` but shares `setRating`, so choosing 5 there sets the
 * first one to 5.
 */
export function Examples() {
  const { colors } = useKvTheme();
  const [rating, setRating] = useState(3);
  // Starts ticked. A press stores the opposite of the value from the current render, so the first
  // press gives `false`. The boxes under "As a mark" take neither this state nor a press handler.
  const [checked, setChecked] = useState(true);
  return (
    <>
      <Example title="StarRating">
        <StarRating rating={rating} onChange={setRating} />
        <StarRating size={48} onChange={setRating} />
      </Example>
      <Example title="TickBox">
        <KvView style={{ flexDirection: 'row', alignItems: 'center' }}>
          <TickBox checked={checked} label="Select All" onPress={() => setChecked(!checked)} />
          <P text="Select All" />
        </KvView>
      </Example>
      <Example row title="As a mark">
        <TickBox checked />
        <TickBox checked color={colors.blue} />
        <TickBox checked={false} />
      </Example>
      <Example title="Lines">
        <Divider />
        <Divider style={{ backgroundColor: colors.success, width: T.SPACING_XXLARGE }} />
        <DashedLine />
        <DashedLine dashLength={8} dashGap={8} dashThickness={2} dashColor={colors.success} />
      </Example>
    </>
  );
}
