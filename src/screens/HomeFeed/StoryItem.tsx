import type FeedStory from '@kovani/app/models/FeedStory';
import { FeedStoryCard } from '@kovani/app/ui-components/composite/FeedStoryCard/FeedStoryCard';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { ComponentProps } from 'react';
import { FeedTip } from './FeedTip';

interface Props extends ComponentProps<typeof FeedStoryCard> {
  /** Given to the story whose save button is pointed at; called when the learner has understood. */
  readonly onSaveTipPress?: () => void;
}

/** A story of the feed, at times with a hint at its save button. */
export function StoryItem({ onSaveTipPress, ...card }: Props) {
  const kind = saveableKind(card.story);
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

/** What the learner can keep from here: its name, and how high its save button lies above the story's end. */
const SAVEABLE_KINDS = {
  Course: { noun: 'course', rise: scaledSize(63) },
  List: { noun: 'list', rise: scaledSize(63) },
  Lesson: { noun: 'lesson', rise: scaledSize(110) },
} as const;

const KINDS: Readonly<Partial<Record<string, (typeof SAVEABLE_KINDS)[keyof typeof SAVEABLE_KINDS]>>> =
  SAVEABLE_KINDS;

function saveableKind({ content }: FeedStory) {
  const isPlanCourse = content.kind === 'Course' && content.object.forZelra;
  return isPlanCourse ? undefined : KINDS[content.kind];
}

/** The hint stands at the first story of this sort. */
export const canBeSaved = (story: FeedStory) =>
  saveableKind(story) !== undefined && 'object' in story.content && !story.content.object.isSaved;

const SIDES = { left: T.SPACING_TINY, right: T.SPACING_TINY };

/** From the story's right edge to the middle of the save button, and to the hint's triangle below it. */
const BUTTON_INSET = T.SPACING_SMALL + T.SPACING_MID + T.ICON_SIZE_MID_SAVE / 2;
const TIP_INSET = BUTTON_INSET + T.TOOL_TIP_TRIANGLE_WIDTH / 2 + SIDES.left;
