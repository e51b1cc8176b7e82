/*
 * Shows rating stars, tick boxes as plain marks, and lines. Only the rating is live; tick boxes
 * and lines have fixed props, with colours taken from the theme.
 */
import { StarRating } from '@kovani/app/ui-components/controls/StarRating';
import { TickBox } from '@kovani/app/ui-components/controls/TickBox';
import { DashedLine } from '@kovani/app/ui-components/layout/DashedLine';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { THEME_CONSTANTS as T, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { useState } from 'react';
import { Example } from '../../Example';

export function Examples() {
  const { colors } = useKvTheme();
  // Written by both StarRatings but passed to the first alone. The second shows how the control
  // behaves without a `rating`, and a choice of 4 on it moves the first to 4.
  const [rating, setRating] = useState(3);
  return (
    <>
      <Example title="StarRating">
        <StarRating rating={rating} onChange={setRating} />
        <StarRating size={48} onChange={setRating} />
      </Example>
      <Example row title="TickBox">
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
