/*
 * Draws a title above a strip of cards for the courses and batches of one home block. A tap on a
 * card is handed to the caller, which tells courses from batches, while a tap on an educator's
 * name is handled here by opening the profile.
 */
import type { HomeBlock } from '@kovani/app/models/feed/homeBlocks';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { ZelraProgrammeCardV2 } from '@kovani/app/ui-components/composite/ZelraProgrammeCardV2/ZelraProgrammeCardV2';
import { CardStrip, STRIP_CARD } from '@kovani/app/ui-components/lists/CardStrip';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2 } from '@kovani/app/ui-components/primitives/texts';

/**
 * Derived from the block's own cards, so the handlers follow the model when its card types change.
 */
export type CourseOrBatch = HomeBlock['cards'][number];

interface Props extends ScreenProps, Pick<HomeBlock, 'title' | 'cards'> {
  readonly onPress: (card: CourseOrBatch) => void;
}

/** A titled strip of courses and batches, for learners without a plan. */
export const CourseBlock = ({ navigation, title, cards, onPress }: Props) => (
  <>
    <H2 text={title} style={TITLE} />
    <CardStrip
      rows={cards}
      renderCard={(card) => (
        <ZelraProgrammeCardV2
          hideLockButton
          course={card}
          onPress={onPress}
          onPressEducatorName={(username) =>
            navigationHelper.gotoZelraEducatorProfileScreen(navigation, username)
          }
          style={STRIP_CARD}
        />
      )}
    />
  </>
);

/**
 * Read when the component renders, after the module has been evaluated, so it can stand below its
 * use.
 */
const TITLE = { padding: T.SPACING_SMALL, paddingBottom: T.SPACING_XSMALL };
