/*
 * Shows a programme from the search results as a feed card that spans the screen between its
 * margins.
 */
import type Programme from '@kovani/app/models/course/Programme';
import { ZelraProgrammeCardV2 } from '@kovani/app/ui-components/composite/ZelraProgrammeCardV2/ZelraProgrammeCardV2';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';

interface Props {
  readonly programme: Programme;
  readonly onPress: () => void;
  readonly onEducatorPress: (username: string) => void;
}

/** A subscription course in the search results. */
export const ProgrammeResult = ({ programme, onPress, onEducatorPress }: Props) => (
  <ZelraProgrammeCardV2
    isFeedCard
    course={programme}
    onPress={onPress}
    onPressEducatorName={onEducatorPress}
    style={WIDE}
  />
);

/**
 * The width leaves room for the margin on both sides: with a screen of 360 and a spacing of 16 it
 * would be 360 - 2 * 16 = 328.
 */
const WIDE = { width: T.SCREEN_WIDTH - 2 * T.SPACING_SMALL, margin: T.SPACING_SMALL };
