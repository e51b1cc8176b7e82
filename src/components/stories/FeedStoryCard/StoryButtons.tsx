/*
 * Lays out a story's like, comment and share buttons, which are all drawn by one shared button
 * component. Counts come straight from the story and nothing is kept locally, so a new number
 * appears only when the story prop changes. The like button computes the count that should follow
 * the tap and passes it on with the current liked state. Sharing is offered for courses,
 * programmes and lessons, not for other kinds of content.
 */
import type FeedStory from '@kovani/app/models/feed/FeedStory';
import { partEvents } from '@kovani/app/ui-components/composite/cardParts/partEvents';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import type { IconColor } from '@kovani/app/ui-components/icons/iconLook';
import {
  type EventProps,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Span } from '@kovani/app/ui-components/primitives/texts';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import type { StoryActions } from './storyActionTypes';

interface Props {
  readonly story: FeedStory;
  readonly actions: StoryActions;
  readonly events: EventProps;
  readonly disableThumbUp: boolean;
  readonly allowPostComment: boolean;
}

/** The action buttons of a story, with their counts. */
export function StoryButtons({ story, actions, events, disableThumbUp, allowPostComment }: Props) {
  const { uid, content, isLiked, reactionsCount, commentsCount, shareCount } = story;
  // The count after a tap on like, not the one on display: with 5 reactions, a liked story gives 4
  // and one not yet liked gives 6. If a liked story reports 0 reactions this is -1, which the
  // handler raises to 0.
  const count = reactionsCount + (isLiked ? -1 : 1);
  return (
    <KvView style={STYLES.row}>
      <CountButton
        glyph="like"
        label="Like"
        events={partEvents(events, 'thumbup')}
        count={reactionsCount}
        isActive={isLiked}
        onPress={disableThumbUp ? undefined : () => actions.toggleThumbUp(uid, isLiked, Math.max(0, count))}
      />
      {allowPostComment && (
        <CountButton
          glyph="comment"
          label="Comments"
          events={partEvents(events, commentsCount === 0 ? 'write_comment' : 'comment')}
          count={commentsCount}
          onPress={() => actions.onPress(story, commentsCount === 0)}
        />
      )}
      {(content.kind === 'Course' || content.kind === 'Programme') && (
        <ShareButton
          count={shareCount}
          events={partEvents(events, 'share')}
          onPress={() => actions.onSharePress('course', content.object, story)}
        />
      )}
      {content.kind === 'Lesson' && (
        <ShareButton
          count={shareCount}
          events={partEvents(events, 'share')}
          onPress={() => actions.onSharePress('lesson', content.object, story)}
        />
      )}
    </KvView>
  );
}

/**
 * The caller picks the share type, because `content.object` has to be narrowed by kind first.
 * Courses and programmes both go out as 'course', lessons as 'lesson'.
 */
const ShareButton = (props: Pick<CountButtonProps, 'count' | 'events' | 'onPress'>) => (
  <CountButton glyph="whatsapp" label="Share on WhatsApp" {...props} />
);

interface CountButtonProps {
  readonly glyph: KvGlyph;
  readonly label: string;
  /**
   * Zero is left out of the visible text but still read out, as in "Comments, 0".
   */
  readonly count: number;
  readonly events: EventProps;
  readonly isActive?: boolean;
  /**
   * Leaving this out disables the button, both for touch and for screen readers; the count stays
   * visible.
   */
  readonly onPress?: () => void;
}

function CountButton({ glyph, label, count, events, isActive = false, onPress }: CountButtonProps) {
  // Only the like button passes `isActive`, so the comment and share buttons keep the secondary
  // colour.
  const color: IconColor = isActive ? 'success' : 'secondary';
  return (
    <KvTouchable
      {...events}
      accessibilityLabel={`${label}, ${count}`}
      accessibilityState={{ selected: isActive, disabled: !onPress }}
      disabled={!onPress}
      onPress={onPress}
      style={STYLES.button}
    >
      <Icon kvIcon name={glyph} size="mid_save" color={color} />
      {count > 0 && <Span bold={isActive} text={formatUtils.nFormatter(count, 1)} />}
    </KvTouchable>
  );
}

/**
 * Height and minimum width share one constant, so a button without a visible count is still at
 * least as wide as it is high.
 */
const STYLES = {
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    height: T.BUTTON_HEIGHT_DEFAULT,
    paddingHorizontal: T.SPACING_TINY,
    gap: T.SPACING_TINY,
  },
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_MINIMUM,
    height: T.BUTTON_HEIGHT_DEFAULT,
    minWidth: T.BUTTON_HEIGHT_DEFAULT,
    paddingHorizontal: T.SPACING_TINY,
  },
} as const;
