import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { CustomBottomSheet } from '@kovani/app/ui-components/overlays/CustomBottomSheet';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';

interface Props {
  readonly onPlansPress: () => void;
  readonly onLeave: () => void;
}

/** Covers the paused class once the day's free minutes are used up. */
export function WatchLimitSheet({ onPlansPress, onLeave }: Props) {
  return (
    <CustomBottomSheet showBottomSheet title="You've used up today's free minutes" handleBSClose={onLeave}>
      <KvView style={CONTENT}>
        <P text="Come back tomorrow, or get a plan to go on with this class now." />
        <ButtonRow>
          <Button size="fullWidth" type="hollow" label="Leave the class" onPress={onLeave} />
          <Button size="fullWidth" label="View plans" onPress={onPlansPress} />
        </ButtonRow>
      </KvView>
    </CustomBottomSheet>
  );
}

const CONTENT = {
  paddingHorizontal: T.SPACING_SMALL,
  paddingBottom: T.SPACING_SMALL,
  gap: T.SPACING_MEDIUM,
  // Fills the sheet's minimum height, so that the buttons stay at the bottom.
  minHeight: 190,
  justifyContent: 'space-between',
} as const;
