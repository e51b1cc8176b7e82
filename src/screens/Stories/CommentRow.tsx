/*
 * Renders one comment on a story, with its author, age and text, and optional controls for
 * replying and reporting. It keeps no state: what it offers depends on which callbacks are passed,
 * and taps are handed straight to them. Reply and the replies count share `onReply`, whose flag
 * tells whether the input should be focused.
 */
import type StoryComment from '@kovani/app/models/feed/StoryComment';
import { OverflowMenu } from '@kovani/app/ui-components/controls/OverflowMenu';
import { Avatar } from '@kovani/app/ui-components/images/Avatar';
import { KvTouchable, KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P, Span } from '@kovani/app/ui-components/primitives/texts';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';

interface Props {
  readonly comment: StoryComment;
  /** Omitted for the learner's own comment. */
  readonly onReport?: () => void;
  /** Opens the replies, to write one or to read them. */
  readonly onReply?: (focusInput: boolean) => void;
}

/**
 * Omitting `onReport` removes the menu and adds a right margin in its place. Omitting `onReply`
 * removes the whole line of reply buttons, including the count, even if the comment has replies.
 */
export function CommentRow({ comment, onReport, onReply }: Props) {
  // With a `repliesCount` of 0 only 'Reply' is offered; 1 adds '1 reply' and 2 adds '2 replies'.
  const { author, text, createdAt, repliesCount } = comment;
  return (
    <KvView style={STYLES.row}>
      <Avatar uri={author.avatar} />
      <KvView style={[STYLES.texts, !onReport && STYLES.withoutMenu]}>
        <KvView style={STYLES.byline}>
          <P bold color="primary" text={author.name} numberOfLines={1} style={STYLES.name} />
          <Span text={DateTimeUtils.timeAgoSinceDate(createdAt)} />
        </KvView>
        <P color="primary" text={text} />
        {onReply && (
          <KvView style={STYLES.replies}>
            <KvTouchable hitSlop={T.SPACING_TINY} onPress={() => onReply(true)} style={STYLES.button}>
              <Span bold text="Reply" />
            </KvTouchable>
            {repliesCount > 0 && (
              <KvTouchable hitSlop={T.SPACING_TINY} onPress={() => onReply(false)} style={STYLES.button}>
                <Span bold text={repliesCount === 1 ? '1 reply' : `${repliesCount} replies`} />
              </KvTouchable>
            )}
          </KvView>
        )}
      </KvView>
      {onReport && <OverflowMenu icon="more-horiz" labels={['Report']} onPress={onReport} />}
    </KvView>
  );
}

/**
 * The name may shrink, so a long one is cut off before it pushes out the age beside it. The
 * negative margin below the replies offsets the bottom padding of the buttons, which enlarges the
 * area to tap without adding space under the row.
 */
const STYLES = {
  row: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    paddingLeft: T.SPACING_SMALL,
    paddingTop: T.SPACING_SMALL,
  },
  texts: { flex: 1, marginLeft: T.SPACING_XSMALL },
  withoutMenu: { marginRight: T.SPACING_SMALL },
  byline: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY },
  name: { flexShrink: 1 },
  replies: { flexDirection: 'row', gap: T.SPACING_SMALL, marginBottom: -T.SPACING_TINY },
  button: { paddingVertical: T.SPACING_TINY },
} as const;
