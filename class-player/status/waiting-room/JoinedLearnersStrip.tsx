/*
 * Shows a row of avatars that grows as learners join the waiting room. Socket messages fill a
 * queue, a timer reveals one queued learner per second, and the row slides so that the newest
 * stays in the window. Grey slots lie beneath the avatars, so a place without a picture still
 * shows a square. The learner's own avatar comes from the store and is kept out of the queue.
 */
import { MESSAGE_TYPE } from '@kovani/class-player/constants/wire';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { listenToSocket } from '@kovani/class-player/socket/listenToSocket';
import { socketGetParticipants } from '@kovani/class-player/socket/socketActions';
import { useClassDispatch, useClassSelector } from '@kovani/class-player/store/hooks';
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { getProfileUrl } from '@kovani/class-player/utils/people';
import { readRecord, readRecords, readText, type UnknownRecord } from '@kovani/platform/read';
import { useTween } from '@kovani/platform/ui/useTween';
import { memo, useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { PRE_CLASS } from '../statusMessages';

/**
 * The queue doesn't shrink as learners are shown, so this also caps how many others the row can
 * hold.
 */
const MAX_JOINERS = 25;
const SLOTS = [0, 1, 2, 3, 4];
/** The learner starts in the middle. */
const OWN_SLOT = 2;
const SLOT_WIDTH = moderateScale(28);
const AVATAR_SIZE = moderateScale(20);

interface Joiner {
  readonly uid: string;
  readonly avatar: string;
}

/** The other learners in the room, one more each second. */
function useJoiners(userId: string): readonly Joiner[] {
  const dispatch = useClassDispatch();
  const [shown, setShown] = useState<readonly Joiner[]>([]);
  useEffect(() => {
    // The queue and the count live outside React state, so a burst of arrivals causes no render;
    // only the timer does.
    const queue: Joiner[] = [];
    let count = 0;
    let hasAsked = false;
    const enqueue = ({ uid: id, avatar, image }: UnknownRecord) => {
      const uid = readText(id);
      // The same learner can come from both the participant list and an attendance message. The
      // check by id also keeps the React keys of the row unique.
      if (!uid || uid === userId || queue.length >= MAX_JOINERS || queue.some((other) => other.uid === uid))
        return;
      queue.push({ uid, avatar: readText(avatar) || readText(image) });
    };
    const room = listenToSocket(dispatch, {
      onSubscribed() {
        // A repeated subscription doesn't ask for the list again.
        if (!hasAsked) dispatch(socketGetParticipants({}));
        hasAsked = true;
      },
      messages: {
        MESSAGE({ payload, sender }) {
          const message = readRecord(payload);
          if (message.type === MESSAGE_TYPE.ATTENDANCE) enqueue(readRecord(message.sender ?? sender));
        },
        PARTICIPANTS: ({ payload }) => readRecords(readRecord(payload).participants).forEach(enqueue),
      },
    });
    const timer = setInterval(() => {
      // With three queued and one shown, the next tick shows two. The slice is a new array, since
      // React would ignore the same one changed in place.
      if (count < queue.length) setShown(queue.slice(0, ++count));
    }, 1000);
    return () => {
      room.remove();
      clearInterval(timer);
    };
  }, [dispatch, userId]);
  return shown;
}

/**
 * It takes no props, so the memo keeps it from rendering again with each second of the parent's
 * countdown. The label changes once five others are shown.
 */
export const JoinedLearnersStrip = memo(function JoinedLearnersStrip() {
  const { BORDER, BG_LIGHT } = usePlayerTheme();
  const userId = useClassSelector(({ classData }) => classData.userId ?? '');
  const userAvatar = useClassSelector(({ screen }) => screen.learner.avatar);
  const joiners = useJoiners(userId);
  return (
    <>
      <View aria-hidden style={[STYLES.strip, { borderColor: BORDER }]}>
        <View style={STYLES.window}>
          {SLOTS.map((slot) => (
            <View key={slot} style={[STYLES.avatar, { backgroundColor: BG_LIGHT }]} />
          ))}
          <JoinedAvatarRow userList={[{ uid: userId, avatar: userAvatar }, ...joiners]} />
        </View>
      </View>
      <ThemedText size={10} weight="semibold" color="TEXT_TERTIARY" style={STYLES.label}>
        {joiners.length >= SLOTS.length ? PRE_CLASS.JOINED.OTHERS : PRE_CLASS.JOINED.SELF}
      </ThemedText>
    </>
  );
});

/** The learner comes first. The row slides left to keep the newest joiner in view. */
function JoinedAvatarRow({ userList }: { readonly userList: readonly Joiner[] }) {
  // The row begins at slot 2, so three avatars fit without a slide. With six, 2 + 6 - 5 moves it
  // three slots to the left, which puts the newest in the last slot.
  const translateX = useTween(-SLOT_WIDTH * Math.max(0, OWN_SLOT + userList.length - SLOTS.length), 500);
  return (
    <Animated.View style={[STYLES.row, { transform: [{ translateX }] }]}>
      {userList.map(({ uid, avatar }, at) => (
        <JoinedAvatar key={uid} avatar={avatar} shouldAnimate={at > 0} />
      ))}
    </Animated.View>
  );
}

interface AvatarProps {
  readonly avatar: string;
  readonly shouldAnimate?: boolean;
}

const JoinedAvatar = memo(function JoinedAvatar({ avatar, shouldAnimate = false }: AvatarProps) {
  const [isLoaded, setLoaded] = useState(false);
  // A joiner's picture stays at a tenth of its size until it has loaded, so the growth isn't spent
  // on an empty image.
  const scale = useTween(shouldAnimate && !isLoaded ? 0.1 : 1, 500);
  const uri = getProfileUrl(avatar);
  return (
    <View testID="joined_avatar" style={STYLES.avatar}>
      {uri ? (
        <Animated.Image
          source={{ uri }}
          onLoad={() => setLoaded(true)}
          style={[STYLES.picture, { transform: [{ scale }] }]}
        />
      ) : null}
    </View>
  );
});

/**
 * The margins fill each avatar up to the slot width, so a slide by whole slots lines up with the
 * grey squares. Before scaling, 28 and 20 leave 4 on each side.
 */
const STYLES = StyleSheet.create({
  strip: {
    marginTop: moderateScale(12),
    paddingVertical: 8,
    paddingHorizontal: 4,
    borderWidth: 1,
    borderRadius: 8,
  },
  window: { width: SLOTS.length * SLOT_WIDTH, flexDirection: 'row', overflow: 'hidden' },
  row: { position: 'absolute', left: OWN_SLOT * SLOT_WIDTH, flexDirection: 'row' },
  avatar: {
    width: AVATAR_SIZE,
    height: AVATAR_SIZE,
    marginHorizontal: (SLOT_WIDTH - AVATAR_SIZE) / 2,
    borderRadius: 4,
  },
  picture: { width: AVATAR_SIZE, height: AVATAR_SIZE, borderRadius: 4 },
  label: { marginTop: 8, textTransform: 'uppercase', letterSpacing: 0.6 },
});
