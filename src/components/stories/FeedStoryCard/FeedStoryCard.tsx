/*
 * Draws one feed story from top to bottom: the author row with a menu, the text, the attachment,
 * an optional hint and the reaction buttons. The story and its `actions` are handed down
 * unchanged, and taps on the author, menu, attachment and buttons end in one of those callbacks.
 * The card's whole props object doubles as the `events` of its parts, which derive their own event
 * props from it with `partEvents`. A scheduled story gets a plain spacer where the buttons would
 * be.
 */
import type FeedStory from '@kovani/app/models/feed/FeedStory';
import { partEvents } from '@kovani/app/ui-components/composite/cardParts/partEvents';
import { OverflowMenu } from '@kovani/app/ui-components/controls/OverflowMenu';
import { Avatar } from '@kovani/app/ui-components/images/Avatar';
import {
  type EventProps,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, Span } from '@kovani/app/ui-components/primitives/texts';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import type { ReactNode } from 'react';
import { StoryButtons } from './StoryButtons';
import { StoryObject } from './StoryObject';
import { StoryText } from './StoryText';
import type { StoryActions } from './storyActionTypes';

export type { StoryActions } from './storyActionTypes';

/**
 * Extends the event props, so a screen sets the card's analytics on the card itself and the parts
 * derive theirs from it.
 */
interface Props extends EventProps {
  readonly story: FeedStory;
  readonly actions: StoryActions;
  /** The story is the learner's own. */
  readonly enableDelete?: boolean;
  /** Don't offer to edit or delete the learner's own story. */
  readonly hideEditOptions?: boolean;
  /**
   * Adds to `enableDelete`, which disables the like button as well: either flag is enough.
   */
  readonly disableThumbUp?: boolean;
  /**
   * Defaults to true; false removes the comment button and leaves the other buttons in place.
   */
  readonly allowPostComment?: boolean;
  /**
   * Defaults to true and affects the attachment only, so it has no effect on a text-only story.
   */
  readonly showSaveButton?: boolean;
  /** Shown below the attachment. */
  readonly hint?: ReactNode;
}

/** A feed story: author, text, attachment and reactions. */
export function FeedStoryCard(props: Props) {
  const { story, actions, enableDelete = false, disableThumbUp = false } = props;
  // With `enableDelete`, `hideEditOptions` decides between the owner's menu and no menu. Without
  // it the flag has no effect, and the report menu is shown.
  const { allowPostComment = true, showSaveButton = true, hideEditOptions = false } = props;
  const { bg } = useKvTheme().colors;
  return (
    <KvView style={[STYLES.card, { backgroundColor: bg }]}>
      <StoryHeader story={story} actions={actions} events={props}>
        {enableDelete ? (
          !hideEditOptions && <OwnerMenu story={story} actions={actions} />
        ) : (
          <OverflowMenu
            icon="more-horiz"
            labels={['Report']}
            onPress={() => actions.goToReportScreen(story)}
          />
        )}
      </StoryHeader>
      {story.message !== '' && <StoryText text={story.message} onLinkPress={actions.gotoUrl} />}
      {story.content.kind !== 'Text' && (
        <KvView style={STYLES.object}>
          <StoryObject story={story} actions={actions} events={props} showSaveButton={showSaveButton} />
        </KvView>
      )}
      {props.hint}
      {story.isScheduled ? (
        <KvView style={STYLES.end} />
      ) : (
        <StoryButtons
          story={story}
          actions={actions}
          events={props}
          disableThumbUp={disableThumbUp || enableDelete}
          allowPostComment={allowPostComment}
        />
      )}
    </KvView>
  );
}

interface HeaderProps {
  readonly story: FeedStory;
  readonly actions: StoryActions;
  readonly events: EventProps;
  /** The menu. */
  readonly children: ReactNode;
}

function StoryHeader({ story, actions, events, children }: HeaderProps) {
  const { author, createdAt, scheduledAt } = story;
  // Scheduled stories show the time they go out, others their age, so `scheduledAt` is read only
  // while `isScheduled` is set.
  const time = story.isScheduled
    ? `Goes out on ${DateTimeUtils.formatDateTimeString(scheduledAt)}`
    : DateTimeUtils.timeAgoSinceDate(createdAt);
  return (
    <KvView style={STYLES.header}>
      <KvTouchable
        {...partEvents(events, 'profile')}
        onPress={() => actions.gotoProfile(author)}
        style={STYLES.author}
      >
        <Avatar uri={author.avatar} />
        <KvView style={STYLES.names}>
          <H3 text={author.name} numberOfLines={1} ellipsizeMode="tail" />
          <Span text={time} />
        </KvView>
      </KvTouchable>
      {children}
    </KvView>
  );
}

/** Only a post's text can change, and a poll has none. */
function OwnerMenu({ story, actions }: Pick<Props, 'story' | 'actions'>) {
  // The menu reports the pressed label by name, and whatever isn't 'Edit' deletes. A third label
  // would therefore need its own branch here, or pressing it would start a deletion.
  return (
    <OverflowMenu
      icon="more-horiz"
      labels={story.content.kind === 'Poll' ? ['Delete'] : ['Edit', 'Delete']}
      onPress={({ name }) => (name === 'Edit' ? actions.editStory(story) : actions.deleteStory(story.uid))}
    />
  );
}

/**
 * `flex: 1` on the author area pushes the menu to the far edge, and on the names it leaves the
 * one-line name a bounded width in which to be cut off.
 */
const STYLES = {
  card: { paddingTop: T.SPACING_XSMALL },
  header: { flexDirection: 'row', alignItems: 'center', paddingLeft: T.SPACING_SMALL },
  author: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: T.SPACING_XSMALL },
  names: { flex: 1, gap: T.SPACING_DWARF },
  end: { height: T.SPACING_SMALL },
  object: { marginTop: T.SPACING_XSMALL, paddingHorizontal: T.SPACING_SMALL },
} as const;
