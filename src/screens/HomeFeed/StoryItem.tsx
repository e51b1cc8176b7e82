import { StoryCard } from '@kovani/app/components/stories/StoryCard';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import type { ComponentProps } from 'react';
import { FeedTip } from './FeedTip';
import { saveableNoun } from './saveTip';

interface Props extends Omit<ComponentProps<typeof StoryCard>, 'hint'> {
  /** Set only on the story that shows the save tooltip; called when it is dismissed. */
  readonly onSaveTipPress?: () => void;
}

/** A feed story, optionally with a tooltip below its save button. */
export function StoryItem({ onSaveTipPress, ...card }: Props) {
  const noun = onSaveTipPress && saveableNoun(card.story.content);
  return (
    <StoryCard
      {...card}
      hint={
        noun && (
          <FeedTip
            message={`Save this ${noun} to your Library to watch later`}
            triangleDirection="down"
            tipOffset={T.SCREEN_WIDTH - TIP_INSET}
            onPress={onSaveTipPress}
            style={SIDES}
          />
        )
      }
    />
  );
}

const SIDES = { marginHorizontal: T.SPACING_TINY };

/** Distances from the story's right edge to the save button's centre and to the tooltip's arrow. */
const BUTTON_INSET = T.SPACING_SMALL + T.SPACING_MID + T.ICON_SIZE_MID_SAVE / 2;
const TIP_INSET = BUTTON_INSET + T.TOOL_TIP_TRIANGLE_WIDTH / 2 + SIDES.marginHorizontal;
