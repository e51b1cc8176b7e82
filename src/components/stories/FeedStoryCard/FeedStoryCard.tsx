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
import { StoryButtons } from './StoryButtons';
import { StoryObject } from './StoryObject';
import { StoryText } from './StoryText';
import type { StoryActions } from './storyActions';

export type { StoryActions } from './storyActions';

interface Props extends EventProps {
  readonly story: FeedStory;
  readonly actions: StoryActions;
  /** The story is the learner's own. */
  readonly enableDelete?: boolean;
  readonly disableThumbUp?: boolean;
  readonly allowPostComment?: boolean;
  readonly showSaveButton?: boolean;
}

/** A feed story: author, text, attachment and reactions. */
export function FeedStoryCard(props: Props) {
  const { story, actions, enableDelete = false, disableThumbUp = false } = props;
  const { allowPostComment = true, showSaveButton = true } = props;
  const { bg } = useKvTheme().colors;
  return (
    <KvView style={[STYLES.card, { backgroundColor: bg }]}>
      <StoryHeader story={story} actions={actions} events={props} isOwn={enableDelete} />
      {story.message !== '' && <StoryText text={story.message} onLinkPress={actions.gotoUrl} />}
      {story.content.kind !== 'Text' && (
        <KvView style={STYLES.object}>
          <StoryObject story={story} actions={actions} events={props} showSaveButton={showSaveButton} />
        </KvView>
      )}
      <StoryButtons
        story={story}
        actions={actions}
        events={props}
        disableThumbUp={disableThumbUp || enableDelete}
        allowPostComment={allowPostComment}
      />
    </KvView>
  );
}

interface HeaderProps {
  readonly story: FeedStory;
  readonly actions: StoryActions;
  readonly events: EventProps;
  readonly isOwn: boolean;
}

function StoryHeader({ story, actions, events, isOwn }: HeaderProps) {
  const { uid, author, createdAt } = story;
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
          <Span text={DateTimeUtils.timeAgoSinceDate(createdAt)} />
        </KvView>
      </KvTouchable>
      <OverflowMenu
        icon="more-horiz"
        labels={isOwn ? ['Delete'] : ['Report']}
        onPress={() => (isOwn ? actions.deleteStory(uid) : actions.goToReportScreen(story))}
      />
    </KvView>
  );
}

const STYLES = {
  card: { paddingTop: T.SPACING_XSMALL },
  header: { flexDirection: 'row', alignItems: 'center', paddingLeft: T.SPACING_SMALL },
  author: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: T.SPACING_XSMALL },
  names: { flex: 1, gap: T.SPACING_DWARF },
  object: { marginTop: T.SPACING_XSMALL, paddingHorizontal: T.SPACING_SMALL },
} as const;
