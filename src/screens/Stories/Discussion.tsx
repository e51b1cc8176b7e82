/*
 * Lays out a paged list of comments under a header chosen by the caller, with an input below it.
 * It fetches and stores no comments itself: the caller passes in the list state together with the
 * functions that load, refresh and send. A new comment goes from CommentInput through send to the
 * caller's onSend, and the outcome travels back the same way. Before rendering, comments with the
 * same uid are reduced to one.
 */
import type StoryComment from '@kovani/app/models/feed/StoryComment';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { Navigation } from '@kovani/app/navigation/types';
import type { PagedListState } from '@kovani/app/store/lists/pagedList';
import { selectUser } from '@kovani/app/store/slices/user';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { MissingBlocks } from '@kovani/app/ui-components/lists/ListEnds';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import {
  KvKeyboardAvoidingView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { ListStop } from '@kovani/platform/ui/ListStop';
import { type ReactNode, useRef } from 'react';
import { useSelector } from 'react-redux';
import { CommentInput } from './CommentInput';
import { CommentRow } from './CommentRow';

/** The report type code for a comment below a post. */
const COMMENT = '12';

interface Props {
  readonly navigation: Navigation;
  /** Newest first. */
  readonly comments: PagedListState<StoryComment>;
  /** What the comments are about. */
  readonly renderHeader: () => ReactNode;
  readonly emptyMsg: string;
  /**
   * Passed on to CommentInput, so two discussions need different ids to keep their unsent texts
   * apart.
   */
  readonly draftId: string;
  readonly inputLabel: string;
  /**
   * Matters only when the input first appears, as it is handed on as isFocusedAtFirst.
   */
  readonly isInputFocused: boolean;
  readonly loadMore: () => unknown;
  readonly refreshing: boolean;
  readonly onRefresh: () => void;
  /** Shows the login modal to a guest. */
  readonly checkSignedIn: () => boolean;
  /** Sends the draft, and resolves to whether the comment was posted. */
  readonly onSend: (text: string) => Promise<boolean>;
  /** Omitted where comments have no replies. */
  readonly onReply?: (comment: StoryComment, focusInput: boolean) => void;
}

/** Comments, and a field for writing one. */
export function Discussion(props: Props) {
  const { navigation, comments, checkSignedIn, onSend, onReply } = props;
  const { bg } = useKvTheme().colors;
  const user = useSelector(selectUser);
  const list = useRef<PaginatedList<StoryComment>>(null);

  // A guest gets the login modal instead, and the report screen does not open afterwards by
  // itself.
  function report({ uid }: StoryComment) {
    if (checkSignedIn()) navigationHelper.gotoReportScreen(navigation, COMMENT, uid);
  }

  // Learners get no report action on their own comments. For a guest user?.uid is undefined, so
  // comments that have an author uid still offer it, and report then asks for a login. Where the
  // caller gives no onReply, the row gets undefined and not a function that does nothing.
  const renderComment = (comment: StoryComment) => (
    <CommentRow
      comment={comment}
      onReport={comment.author.uid === user?.uid ? undefined : () => report(comment)}
      onReply={onReply && ((focusInput) => onReply(comment, focusInput))}
    />
  );

  /** The learner's own comments would seem to be the only ones. */
  const lacksOthers = comments.failed === 'first' && comments.pageCount === 0 && comments.results.length > 0;

  // The list is newest first, so a posted comment appears at the top and the list scrolls there.
  // After a failure the position is kept. The result is returned because CommentInput also needs
  // to know it. The ref can be null if the screen closed while sending.
  async function send(text: string) {
    const isPosted = await onSend(text);
    if (isPosted) list.current?.scrollToTop();
    return isPosted;
  }

  // If one page ends with c3, c2 and the next starts with c2, c1, the rows are c3, c2, c1: a
  // repeated uid keeps its first place but shows the later copy. The empty message waits for
  // comments.loaded, so it does not appear before the first answer. When the first page failed but
  // a comment of the learner's own is there, the end of the list offers a retry.
  return (
    <ScreenWrapper style={{ backgroundColor: bg }}>
      <KvKeyboardAvoidingView>
        <ListStop label="Comments" style={STYLES.stop}>
          <PaginatedList
            ref={list}
            paginate={comments}
            rows={withoutRepeats(comments.results)}
            header
            renderHeader={props.renderHeader}
            renderItem={renderComment}
            loadMore={props.loadMore}
            refreshing={props.refreshing}
            onRefresh={props.onRefresh}
            renderEmpty={comments.loaded}
            emptyMsg={props.emptyMsg}
            renderEnd={() =>
              lacksOthers && <MissingBlocks reason={comments.reason} onRetry={props.loadMore} />
            }
            contentContainerStyle={STYLES.list}
          />
        </ListStop>
        <CommentInput
          draftId={props.draftId}
          navigation={navigation}
          label={props.inputLabel}
          isFocusedAtFirst={props.isInputFocused}
          checkSignedIn={checkSignedIn}
          onSend={send}
        />
      </KvKeyboardAvoidingView>
    </ScreenWrapper>
  );
}

/** New comments shift the pages, so the next page can repeat the end of the previous one. */
const withoutRepeats = (comments: readonly StoryComment[]) => [
  ...new Map(comments.map((comment) => [comment.uid, comment])).values(),
];

const STYLES = { stop: { flex: 1 }, list: { paddingBottom: T.SPACING_SMALL } } as const;
