import { StoryCard } from '@kovani/app/components/stories/StoryCard';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import type { ComponentProps } from 'react';
import { FeedTip } from './FeedTip';
import { saveTipOf } from './saveTip';

interface Props extends ComponentProps<typeof StoryCard> {
  /** Set only on the story that shows the save tooltip; called when it is dismissed. */
  readonly onSaveTipPress?: () => void;
}

/** A feed story, optionally with a tooltip on its save button. */
export function StoryItem({ onSaveTipPress, ...card }: Props) {
  const tip = onSaveTipPress && saveTipOf(card.story.content);
  return (
    <KvView>
      <StoryCard {...card} />
      {tip && (
        <FeedTip
          message={`Save this ${tip.noun} to your Library to watch later`}
          triangleDirection="down"
          tipOffset={T.SCREEN_WIDTH - TIP_INSET}
          onPress={onSaveTipPress}
          style={[SIDES, { top: '100%', marginTop: -tip.rise }]}
        />
      )}
    </KvView>
  );
}

const SIDES = { left: T.SPACING_TINY, right: T.SPACING_TINY };

/** Distances from the story's right edge to the save button's centre and to the tooltip's arrow. */
const BUTTON_INSET = T.SPACING_SMALL + T.SPACING_MID + T.ICON_SIZE_MID_SAVE / 2;
const TIP_INSET = BUTTON_INSET + T.TOOL_TIP_TRIANGLE_WIDTH / 2 + SIDES.left;
