import { FeedStoryCard } from '@kovani/app/components/stories/FeedStoryCard/FeedStoryCard';
import type FeedStory from '@kovani/app/models/feed/FeedStory';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { ComponentProps } from 'react';
import { FeedTip } from './FeedTip';

interface Props extends ComponentProps<typeof FeedStoryCard> {
  /** Set only on the story that shows the save tooltip; called when it is dismissed. */
  readonly onSaveTipPress?: () => void;
}

/** A feed story, optionally with a tooltip on its save button. */
export function StoryItem({ onSaveTipPress, ...card }: Props) {
  const { content } = card.story;
  const kind = isSaveable(content) && SAVEABLE_KINDS[content.kind];
  return (
    <KvView>
      <FeedStoryCard {...card} />
      {onSaveTipPress && kind && (
        <FeedTip
          message={`Save this ${kind.noun} to your Library to watch later`}
          triangleDirection="down"
          tipOffset={T.SCREEN_WIDTH - TIP_INSET}
          onPress={onSaveTipPress}
          style={[SIDES, { top: '100%', marginTop: -kind.rise }]}
        />
      )}
    </KvView>
  );
}

/** The saveable story kinds: a label, and the save button's offset from the story's bottom. */
const SAVEABLE_KINDS = {
  Course: { noun: 'course', rise: scaledSize(63) },
  List: { noun: 'list', rise: scaledSize(63) },
  Lesson: { noun: 'lesson', rise: scaledSize(110) },
} as const;

type Content = FeedStory['content'];

export const isSaveable = (
  content: Content,
): content is Extract<Content, { readonly kind: keyof typeof SAVEABLE_KINDS }> =>
  Object.hasOwn(SAVEABLE_KINDS, content.kind);

const SIDES = { left: T.SPACING_TINY, right: T.SPACING_TINY };

/** Distances from the story's right edge to the save button's centre and to the tooltip's arrow. */
const BUTTON_INSET = T.SPACING_SMALL + T.SPACING_MID + T.ICON_SIZE_MID_SAVE / 2;
const TIP_INSET = BUTTON_INSET + T.TOOL_TIP_TRIANGLE_WIDTH / 2 + SIDES.left;
