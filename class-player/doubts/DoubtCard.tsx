/*
 * Draws one doubt of the list with its sender, a state line, its text, an optional image and the
 * actions its state allows. While the class is live and the doubt unanswered, it can be upvoted,
 * and its own sender may also be offered to raise a hand. An answered doubt in a recording gets a
 * button that seeks to its slide, and other answered doubts get a plain label. Votes leave as
 * socket actions, and the count and vote state shown come from `item` alone, so a press changes
 * nothing here until the store delivers an updated doubt.
 */
import { doubtEvents, doubtProperties as KEYS } from '@kovani/class-player/analytics/names/doubtNames';
import { sourceTypes } from '@kovani/class-player/analytics/names/segmentNames';
import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import { getLessonWatchDataForSegment } from '@kovani/class-player/analytics/watchData';
import { RaiseHandFilledIcon } from '@kovani/class-player/kit/callIcons';
import { invertedItemStyle } from '@kovani/class-player/kit/InvertedList';
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { AvatarWithBorderAndBadge } from '@kovani/class-player/kit/PlayerAvatar';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { RaiseHandButton } from '@kovani/class-player/raise-hand/RaiseHandButton';
import { useClass } from '@kovani/class-player/session/useClass';
import { socketDownvoteDoubt, socketUpvoteDoubt } from '@kovani/class-player/socket/socketActions';
import { useClassDispatch, useClassSelector } from '@kovani/class-player/store/hooks';
import type { DoubtModel } from '@kovani/class-player/store/models/doubt';
import { getRAHReasonForDoubt } from '@kovani/class-player/store/models/raiseHand';
import { setFullScreenImage } from '@kovani/class-player/store/slices/doubts';
import {
  selectIsOwnCallActive,
  selectShouldShowRaiseHand,
} from '@kovani/class-player/store/slices/raiseHand';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { capitalize } from '@kovani/class-player/utils/texts';
import { dismissKeyboard } from '@kovani/platform/device/keyboard';
import { useRowStop } from '@kovani/platform/ui/ListStop';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { showToast } from '@kovani/platform/ui/toast';
import { memo } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { DoubtTooltipBubble } from './DoubtTooltip';
import { UpvoteIcon } from './icons';
import { DOUBTS, TEST_IDS } from './strings';

interface Props {
  readonly item: DoubtModel;
}

/**
 * The row stop is created once per card and handed down, so that the card and its buttons spread
 * the same props.
 */
interface RowProps extends Props {
  readonly rowStop: ReturnType<typeof useRowStop>;
}

/**
 * An answered doubt shows its votes even if it has a contextId: 1 gives '1 upvote', while 0 gives
 * '0 upvotes' and 2 gives '2 upvotes'. Before that, the contextId alone decides between the two
 * texts.
 */
function stateLine({ isAnswered, voteCount, contextId }: DoubtModel): string {
  if (isAnswered) return voteCount === 1 ? '1 upvote' : `${voteCount} upvotes`;
  return contextId ? DOUBTS.RAISED_A_HAND : DOUBTS.ASKED_A_DOUBT;
}

/**
 * Because of memo, a change to a doubt shows only if it arrives as a new `item` object; mutating
 * the old one would leave the card as it was.
 */
export const DoubtCard = memo(function DoubtCard({ item, isNewest }: Props & { readonly isNewest: boolean }) {
  const rowStop = useRowStop(isNewest);
  const { BG_MAIN, BG_LIGHT } = usePlayerTheme();
  const dispatch = useClassDispatch();
  const isLive = useClassSelector((state) => state.classData.isLive);
  // The Boolean check keeps an empty user id from matching a sender whose uid is empty too, which
  // would label a stranger's doubt as 'You'.
  const isMine = useClassSelector(
    ({ classData: { userId } }) => Boolean(userId) && userId === item.sender.uid,
  );
  const { sender, isAnswered, image } = item;
  // Gates both the vote and the raise-hand offer, so they disappear together once the doubt is
  // answered or the class is no longer live.
  const isOpen = isLive && !isAnswered;
  const showImage = () => {
    dispatch(setFullScreenImage(image));
    dismissKeyboard();
  };
  // An empty string, not null, stands for a doubt without an image. `||` after capitalize turns an
  // empty name into 'Guest'. The solution button needs both a recording and a slideUid, since the
  // slide is what it seeks to; an answered doubt lacking either falls back to the label.
  return (
    // Screen readers say its texts as one, and stop at its buttons.
    <View accessible {...rowStop} style={[STYLES.card, invertedItemStyle, { backgroundColor: BG_MAIN }]}>
      <View style={STYLES.row}>
        <AvatarWithBorderAndBadge
          size={32}
          name={sender.name}
          avatar={sender.image}
          renderBadge={item.contextId && !isAnswered ? () => <HandBadge /> : undefined}
        />
        <View style={STYLES.grow}>
          <ThemedText weight="semibold" numberOfLines={1}>
            {isMine ? 'You' : capitalize(sender.name) || 'Guest'}
          </ThemedText>
          <ThemedText size={10} color="TEXT_TERTIARY">
            {stateLine(item)}
          </ThemedText>
        </View>
      </View>
      <View style={STYLES.body}>
        <ThemedText style={STYLES.grow}>{item.description}</ThemedText>
        {isOpen && <UpvoteButton item={item} isMine={isMine} rowStop={rowStop} />}
      </View>
      {image !== '' && (
        <Pressable
          {...rowStop}
          role="button"
          aria-label="Open image"
          style={STYLES.start}
          onPress={showImage}
        >
          <Image source={{ uri: image }} style={[STYLES.image, { backgroundColor: BG_LIGHT }]} />
        </Pressable>
      )}
      {isOpen && isMine && <RaiseHandOffer item={item} />}
      {isAnswered &&
        (!isLive && item.slideUid ? (
          <SolutionButton item={item} rowStop={rowStop} />
        ) : (
          <View style={[STYLES.label, { backgroundColor: BG_LIGHT }]}>
            <ThemedText size={10} weight="semibold" color="TEXT_SECONDARY">
              {DOUBTS.SOLVED}
            </ThemedText>
          </View>
        ))}
    </View>
  );
});

/**
 * Calls a theme hook, so renderBadge has to return it as an element and not call it as a plain
 * function.
 */
function HandBadge() {
  const { BLUE, WHITE } = usePlayerTheme();
  return (
    <View style={[STYLES.badge, { backgroundColor: BLUE }]}>
      <RaiseHandFilledIcon size={8} color={WHITE} />
    </View>
  );
}

function UpvoteButton({ item, isMine, rowStop }: RowProps & { readonly isMine: boolean }) {
  const theme = usePlayerTheme();
  const { store } = useClass();
  const { isUpVoted, voteCount } = item;
  // Reads the store at the moment of the press, so the check uses the current connection and the
  // button needn't render again when that changes. Both the socket subscription and the internet
  // are required; otherwise a toast tells the learner and no vote is dispatched. The same press
  // takes back a vote already given.
  const vote = () => {
    const { sidebar, screen } = store.getState();
    if (!sidebar.isSocketSubscribed || !screen.hasInternet) showToast(DOUBTS.VOTE_NOT_SENT);
    else
      store.dispatch(isUpVoted ? socketDownvoteDoubt({ doubt: item }) : socketUpvoteDoubt({ doubt: item }));
  };
  // A theme key, not a colour value, because ThemedText takes the key while the icon needs it
  // looked up in the theme.
  const color = isUpVoted ? 'BG_MAIN' : 'TEXT_SECONDARY';
  const look = isUpVoted
    ? { backgroundColor: theme.GREEN, borderColor: theme.GREEN }
    : { borderColor: theme.BORDER_SECONDARY };
  // On the learner's own doubt the button is only disabled, so the count stays visible.
  return (
    <Pressable
      {...rowStop}
      role="button"
      aria-label={`${isUpVoted ? 'Upvoted' : 'Upvote'}, ${voteCount}`}
      disabled={isMine}
      hitSlop={10}
      style={({ pressed }) => [STYLES.vote, look, pressed && STYLES.pressed]}
      onPress={vote}
    >
      <UpvoteIcon size={12} color={theme[color]} />
      <ThemedText
        weight="semibold"
        color={color}
        allowFontScaling={false}
        testID={TEST_IDS.DOUBTS_UPVOTE_COUNT}
      >
        {voteCount}
      </ThemedText>
    </Pressable>
  );
}

function RaiseHandOffer({ item: { contextId, intId } }: Props) {
  // Yields a reason only while raising a hand is on offer and the learner has no active call of
  // their own. Folding the conditions into one selector leaves a single value to test below.
  const reason = useClassSelector((state) =>
    selectShouldShowRaiseHand(state) && !selectIsOwnCallActive(state)
      ? getRAHReasonForDoubt(state.raiseHand.rahReasonList)
      : undefined,
  );
  // Without a reason the explaining text goes as well, since it would have no button to explain.
  if (!reason) return null;
  // Mind the two ids: the doubt's contextId tells whether a hand is already raised for it, while
  // the button's prop of the same name receives the doubt's intId.
  return (
    <>
      <DoubtTooltipBubble>
        <ThemedText size={10} color="TEXT_TERTIARY">
          {contextId ? DOUBTS.POST_RAH_SUPPORTING_TEXT : DOUBTS.PRE_RAH_SUPPORTING_TEXT}
        </ThemedText>
      </DoubtTooltipBubble>
      <RaiseHandButton
        buttonSize="PILL"
        isHandRaised={Boolean(contextId)}
        contextId={intId}
        rahReason={reason}
      />
    </>
  );
}

function SolutionButton({ item, rowStop }: RowProps) {
  const { GREEN } = usePlayerTheme();
  const session = useClass();
  // Takes the class data from the store at the press, so the event carries current watch data. The
  // event is sent before the seek, which keeps that data from describing the position after the
  // jump.
  function watch() {
    const { lessonData, isDownloaded, isLive } = session.store.getState().classData;
    const properties = {
      [KEYS.DOUBT_UPVOTE_COUNT]: item.voteCount,
      [KEYS.DOUBT_SOLUTION_VIEWED_MEDIUM]: 'Recorded',
      ...getLessonWatchDataForSegment(lessonData, isDownloaded, isLive),
    };
    SegmentEventManager.sendEvent(doubtEvents.DOUBTS_SOLUTION_VIEWED, properties, [sourceTypes.REPLAY]);
    // DoubtsList drops doubts whose slide has no place in the recording, so a card shown there has
    // a real time to seek to.
    session.seek(session.orderIds.getTimeStampFromSlideUid(item.slideUid));
  }
  // Appending 1F to the colour adds an alpha of 31/255, about 12%. This works only while GREEN is
  // a six-digit hex colour.
  return (
    <Pressable
      {...rowStop}
      role="button"
      testID={TEST_IDS.DOUBTS_WATCH_SOLUTION_BTN}
      style={({ pressed }) => [STYLES.solution, { backgroundColor: `${GREEN}1F` }, pressed && STYLES.pressed]}
      onPress={watch}
    >
      <KvIcon name="play-circle" size={16} color={GREEN} />
      <ThemedText weight="bold" color="GREEN">
        {DOUBTS.SOLUTION}
      </ThemedText>
    </Pressable>
  );
}

/**
 * `as const` keeps the literal types, without which the spread values would widen to string and
 * not fit the style types.
 */
const CENTERED = { flexDirection: 'row', alignItems: 'center', justifyContent: 'center' } as const;

/**
 * Radii are half the height where a round end is wanted: 6 of 12 for the badge, 12 of 24 for the
 * vote. The vote has a minimum width, so a long count can widen it.
 */
const STYLES = StyleSheet.create({
  card: { gap: 6, paddingHorizontal: 12, paddingVertical: 10 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  body: { flexDirection: 'row', gap: 8 },
  grow: { flex: 1 },
  start: { alignSelf: 'flex-start' },
  image: { width: 48, height: 48, borderRadius: 4 },
  badge: { ...CENTERED, width: 12, height: 12, borderRadius: 6 },
  vote: { ...CENTERED, gap: 2, minWidth: 48, height: 24, borderWidth: 1, borderRadius: 12 },
  label: { alignSelf: 'flex-start', paddingHorizontal: 8, paddingVertical: 2, borderRadius: 4 },
  solution: { ...CENTERED, gap: 6, minHeight: 32, borderRadius: 6 },
  pressed: { opacity: 0.6 },
});
