/*
 * Renders the raise-hand tab: a grid of hands, or a notice when there are none or raising isn't
 * offered, with the educator's invitation after either of them. `RaiseHandTabView` takes the hands
 * from the store and filters them, and the grid passes each one to a memoised cell that adds a
 * border and a badge during a call.
 */
import {
  ConnectingDotsIcon,
  MutedMicrophoneIcon,
  OnCallIcon,
  RaiseHandDisabledIcon,
  RaiseHandEnabledIcon,
} from '@kovani/class-player/kit/callIcons';
import { AvatarWithBorderAndBadge } from '@kovani/class-player/kit/PlayerAvatar';
import { RoomConnecting } from '@kovani/class-player/kit/RoomConnecting';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { isClassOver, isJoiningRoom, isRewound } from '@kovani/class-player/session/classKind';
import type { ClassState } from '@kovani/class-player/store/classState';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import {
  isCallActive,
  type RaiseHandModel,
  type RaiseHandState,
} from '@kovani/class-player/store/models/raiseHand';
import {
  selectIsOwnCallActive,
  selectShouldShowRaiseHand,
} from '@kovani/class-player/store/slices/raiseHand';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { capitalize } from '@kovani/class-player/utils/texts';
import { Interruption } from '@kovani/platform/ui/Interruption';
import { memo, useEffect, useMemo, useRef } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { EducatorInviteCard } from './EducatorInvite';
import { RAISE_HAND_CONSTANTS } from './handMachine';
import { TEST_IDS, RAISE_HAND_STRINGS as TEXTS } from './strings';

const COLUMNS = RAISE_HAND_CONSTANTS.LEARNERS_GRID_COLUMNS;
/**
 * `rowLayout`, the scroll offset and the `cell` style all rely on this. A cell of another height
 * would make the list misplace its rows and scroll to the wrong spot.
 */
const ROW_HEIGHT = 72;

export function RaiseHandTabView() {
  const hands = useClassSelector((state) => state.raiseHand.raisedHands);
  // The learner's own call keeps the grid up even when raising a hand is no longer offered.
  const shouldShowRaiseHand = useClassSelector(
    (state) => selectShouldShowRaiseHand(state) || selectIsOwnCallActive(state),
  );
  const isInvited = useClassSelector((state) => state.raiseHand.isRaiseHandEducatorInviteActive);
  // The learner's own hand stays in every state, so that its cell can show the call. Other hands
  // are listed only while they wait.
  const activeRequests = useMemo(
    () => [...hands.values()].filter((hand) => hand.isSelf || hand.state === 'PENDING'),
    [hands],
  );
  return (
    <View style={STYLES.fill}>
      {shouldShowRaiseHand && hands.size > 0 ? (
        <ActiveRequestsGrid activeRequests={activeRequests} />
      ) : (
        <NoHands shouldShowRaiseHand={shouldShowRaiseHand} />
      )}
      {isInvited && (
        <Interruption>
          <EducatorInviteCard />
        </Interruption>
      )}
    </View>
  );
}

/**
 * The end is checked first, so a class that is both over and rewound gets the text for the end.
 */
function selectDisabledBody(state: ClassState): string {
  if (isClassOver(state)) return TEXTS.ENDED_STATE_BODY;
  return isRewound(state) ? TEXTS.REWOUND_STATE_BODY : TEXTS.DISABLED_STATE_BODY;
}

function NoHands({ shouldShowRaiseHand }: { readonly shouldShowRaiseHand: boolean }) {
  const { BLUE, TEXT_TERTIARY } = usePlayerTheme();
  const text = { centered: true, allowFontScaling: false };
  const disabledBody = useClassSelector(selectDisabledBody);
  // This is the last hook in the component, so returning here doesn't change the order of hooks
  // between renders.
  if (useClassSelector(isJoiningRoom)) return <RoomConnecting />;
  return (
    <View style={STYLES.empty}>
      {shouldShowRaiseHand ? (
        <RaiseHandEnabledIcon size={48} color={BLUE} />
      ) : (
        <RaiseHandDisabledIcon size={48} color={TEXT_TERTIARY} />
      )}
      <ThemedText
        {...text}
        size={14}
        weight="semibold"
        testID={shouldShowRaiseHand ? TEST_IDS.RAH_ENABLED_TITLE : undefined}
      >
        {shouldShowRaiseHand ? TEXTS.EMPTY_STATE_TITLE : TEXTS.DISABLED_STATE_TITLE}
      </ThemedText>
      <ThemedText
        {...text}
        color="TEXT_SECONDARY"
        testID={shouldShowRaiseHand ? TEST_IDS.RAH_ENABLED_BODY : undefined}
      >
        {shouldShowRaiseHand ? TEXTS.EMPTY_STATE_BODY : disabledBody}
      </ThemedText>
    </View>
  );
}

const keyOf = ({ uid }: RaiseHandModel) => uid;
const renderHand = ({ item }: { readonly item: RaiseHandModel }) => <HandCell hand={item} />;
/**
 * With several columns, `FlatList` asks for the layout of rows, not of single items: index 2 is
 * the third row and starts at 144.
 */
const rowLayout = (_: unknown, index: number) => ({ length: ROW_HEIGHT, offset: ROW_HEIGHT * index, index });

function ActiveRequestsGrid({ activeRequests }: { readonly activeRequests: readonly RaiseHandModel[] }) {
  const list = useRef<FlatList<RaiseHandModel>>(null);
  // A hand at index 7 is in row floor(7 / 3) = 2. Without a waiting hand of the learner,
  // `findIndex` gives -1 and floor(-1 / 3) is -1 as well, which the effect below skips.
  const ownRow = Math.floor(
    activeRequests.findIndex((hand) => hand.isSelf && hand.state === 'PENDING') / COLUMNS,
  );
  // Depends on the row, not on the list, so hands that come and go don't scroll the grid as long
  // as the learner's row stays the same.
  useEffect(() => {
    if (ownRow >= 0) list.current?.scrollToOffset({ offset: ownRow * ROW_HEIGHT, animated: true });
  }, [ownRow]);
  return (
    <FlatList
      ref={list}
      data={activeRequests}
      numColumns={COLUMNS}
      keyExtractor={keyOf}
      renderItem={renderHand}
      getItemLayout={rowLayout}
      updateCellsBatchingPeriod={100}
      windowSize={5}
    />
  );
}

const HandCell = memo(function HandCell({ hand }: { readonly hand: RaiseHandModel }) {
  const { BLUE } = usePlayerTheme();
  // False outside a call. Spreading false adds no props, so the avatar then gets neither border
  // nor badge.
  const call = isCallActive(hand.state) && {
    borderConfig: { thickness: 2, color: BLUE, gap: 4, radius: 16 },
    badgeConfig: { bottom: -4, right: -6 },
    renderBadge: () => <CallStateBadge callState={hand.state} />,
  };
  return (
    <View style={STYLES.cell}>
      <AvatarWithBorderAndBadge size={32} name={hand.name} avatar={hand.image} {...call} />
      <ThemedText numberOfLines={1} weight={hand.isSelf ? 'semibold' : 'normal'}>
        {hand.isSelf ? 'You' : capitalize(hand.firstName)}
      </ThemedText>
    </View>
  );
});

function CallStateBadge({ callState }: { readonly callState: RaiseHandState }) {
  const { BG_MAIN } = usePlayerTheme();
  return (
    <View style={[STYLES.badge, { backgroundColor: BG_MAIN }]}>
      <CallStateIcon callState={callState} />
    </View>
  );
}

/**
 * Every state other than 'IN_CALL' and 'MUTED' falls through to the connecting dots, even one that
 * isn't a call. `HandCell` therefore shows the badge only when `isCallActive` holds.
 */
export function CallStateIcon({ callState }: { readonly callState: RaiseHandState }) {
  const { TEXT_SECONDARY, BLUE } = usePlayerTheme();
  if (callState === 'IN_CALL') return <OnCallIcon size={12} color={BLUE} />;
  const Icon = callState === 'MUTED' ? MutedMicrophoneIcon : ConnectingDotsIcon;
  return <Icon size={12} color={TEXT_SECONDARY} />;
}

const CENTERED = { alignItems: 'center', justifyContent: 'center' } as const;

const STYLES = StyleSheet.create({
  fill: { flex: 1 },
  empty: { ...CENTERED, flex: 1, gap: 6, padding: 16 },
  cell: { ...CENTERED, width: `${100 / COLUMNS}%`, height: ROW_HEIGHT, gap: 4, paddingHorizontal: 4 },
  badge: { ...CENTERED, width: 20, height: 20, borderRadius: 10 },
});
