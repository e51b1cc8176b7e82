import { useState } from 'react';
import { DashedLine } from '../../../src/ui-components/DashedLine';
import { Divider } from '../../../src/ui-components/Divider';
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '../../../src/ui-components/KvPrimitives';
import { StarRating } from '../../../src/ui-components/StarRating';
import { TickBox } from '../../../src/ui-components/TickBox';
import { P } from '../../../src/ui-components/texts';
import { Example } from '../Example';

export function Examples() {
  const { colors } = useKvTheme();
  const [rating, setRating] = useState(3);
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
