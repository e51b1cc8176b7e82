import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { CustomBottomSheet } from '@kovani/app/ui-components/overlays/CustomBottomSheet';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';

interface Props {
  readonly title: string;
  readonly text: string;
  readonly label?: string;
  readonly onPlansPress: () => void;
  readonly onLeave: () => void;
}

/** Covers a class that the learner can only go on with on another plan. */
export function PlansSheet({ title, text, label = 'View plans', onPlansPress, onLeave }: Props) {
  return (
    <CustomBottomSheet showBottomSheet title={title} handleBSClose={onLeave}>
      <KvView style={CONTENT}>
        <P text={text} />
        <ButtonRow>
          <Button size="fullWidth" type="hollow" label="Leave the class" onPress={onLeave} />
          <Button size="fullWidth" label={label} onPress={onPlansPress} />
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
