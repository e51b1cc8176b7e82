/*
 * Shows a bottom sheet with the course's name and two actions, edit and remove, each wired
 * straight to a callback from the caller. The sheet is passed as open on every render, so the
 * caller hides it by no longer rendering it.
 */
import { SheetHandle } from '@kovani/app/ui-components/overlays/bottomSheet/SheetHandle';
import { CustomBottomSheet } from '@kovani/app/ui-components/overlays/CustomBottomSheet';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3 } from '@kovani/app/ui-components/primitives/texts';
import { SheetAction } from '../SheetAction';

interface Props {
  readonly courseName: string;
  readonly onClose: () => void;
  /**
   * Neither action row is given onClose, so a caller that wants the sheet gone after a press has
   * to do that in its own callback.
   */
  readonly onPressEdit: () => void;
  readonly onPressRemove: () => void;
}

/** Edits or removes the course's planner entry. */
export const PlannerSheet = ({ courseName, onClose, onPressEdit, onPressRemove }: Props) => (
  <CustomBottomSheet hideBSHeader showBottomSheet handleBSClose={onClose} innerWrapperStyle={STYLES.sheet}>
    <KvView style={STYLES.rows}>
      <SheetHandle />
      <H3 text={courseName} numberOfLines={2} ellipsizeMode="tail" style={STYLES.name} />
      <SheetAction icon="edit" text="Edit course plan" onPress={onPressEdit} />
      <SheetAction isWarning icon="delete" text="Remove from planner" onPress={onPressRemove} />
    </KvView>
  </CustomBottomSheet>
);

/**
 * Declared below the component that uses it, which works because the component's body runs only at
 * render, after the module has been evaluated.
 */
const STYLES = {
  sheet: { minHeight: 0 },
  rows: { paddingTop: T.SPACING_TINY, paddingBottom: T.SPACING_SMALL },
  name: { paddingHorizontal: T.SPACING_SMALL, paddingVertical: T.SPACING_XSMALL },
} as const;
