/*
 * Draws what stands above the posts: a bar for writing a post, a row of channel avatars, a sign-up
 * prompt and a link to the library. The user, the goal's channels and the launch flag come from
 * the store, while presses go out through the parent's callbacks. Each section has its own
 * condition, so a header can hold several of them or none. Sizes and layout sit in a constant, and
 * styles that need theme colours come from a themed sheet.
 */
import { selectLaunchProperties, selectUser } from '@kovani/app/store/slices/user';
import { type GoalChannel as Channel, selectGoalChannels } from '@kovani/app/store/slices/userFeed';
import type { RootState } from '@kovani/app/store/store';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { Avatar } from '@kovani/app/ui-components/images/Avatar';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import {
  type EventRedirection,
  KvScrollView,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { readFlag } from '@kovani/platform/read';
import { useSelector } from 'react-redux';
import { SignupNow } from './SignupNow';

interface Props {
  readonly goalUid: string;
  readonly eventRedirection: EventRedirection;
  readonly onCreateFeedItemPress: (channelUid: string) => void;
  readonly onChannelPress: (username: string) => void;
  readonly onSignupPress: () => void;
  /** Opens the library; only set where the home has no other link to it. */
  readonly onLibraryPress?: () => void;
}

export function FeedHeader(props: Props) {
  const { goalUid, onCreateFeedItemPress, onChannelPress, onLibraryPress } = props;
  const user = useSelector(selectUser);
  // The selector may have nothing for this goal; the empty array then fails the length check below
  // and the row is left out.
  const channels = useSelector((state: RootState) => selectGoalChannels(state, goalUid)) ?? [];
  /** The host can hide the sign-up prompt with a launch property. */
  const isSignupHidden = useSelector((state: RootState) =>
    readFlag(selectLaunchProperties(state).feed_signup_remove),
  );
  // False for a missing user, and for an anonymous one whose prompt the host hides. That anonymous
  // learner gets the channel row instead. A missing user is caught by the separate `!user` test
  // below, so the prompt appears there whatever the flag says, and can stand under the channel
  // row.
  const isGuest = user?.isAnonymous === true && !isSignupHidden;
  return (
    <>
      {user?.channelUid && (
        <CreatePostBar avatar={user.avatar} onPress={() => onCreateFeedItemPress(user.channelUid)} />
      )}
      {!isGuest && channels.length >= MIN_CHANNELS && (
        <KvScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          contentContainerStyle={STYLES.channels}
        >
          {channels.map((channel) => (
            <GoalChannel key={channel.uid} channel={channel} onPress={onChannelPress} />
          ))}
        </KvScrollView>
      )}
      {(isGuest || !user) && (
        <SignupNow
          title="Sign up to save and download courses"
          description="To save courses you’ve watched and to keep credits earned, log in or create a new account."
          uiKey="login_signup_free_course_page"
          eventData="-"
          eventRedirection={props.eventRedirection}
          onSignupPress={props.onSignupPress}
        />
      )}
      {onLibraryPress && (
        <>
          <KvTouchable onPress={onLibraryPress} style={STYLES.library}>
            <H3 text="My Library" style={STYLES.filling} />
            <Icon kvIcon name="chevron-right" color="heading" />
          </KvTouchable>
          <Divider style={STYLES.divider} />
        </>
      )}
    </>
  );
}

/**
 * Two channels give no row, three give one. The constant is read during rendering, after the
 * module has been evaluated, so it can stand below the component that uses it.
 */
const MIN_CHANNELS = 3;

/**
 * Looks like a text field but is a single touchable: nothing is typed here, and a press anywhere
 * on the bar calls `onPress`.
 */
function CreatePostBar({ avatar, onPress }: { readonly avatar: string; readonly onPress: () => void }) {
  const styles = sheets(useKvTheme());
  return (
    <KvTouchable accessibilityLabel="Create a post" onPress={onPress} style={STYLES.createBar}>
      <Avatar uri={avatar} />
      <KvView style={styles.field}>
        <P text="Share something with your learners" numberOfLines={1} />
      </KvView>
    </KvTouchable>
  );
}

interface GoalChannelProps {
  readonly channel: Channel;
  readonly onPress: Props['onChannelPress'];
}

/**
 * The ring takes the "new" colour while the channel has a new story.
 */
function GoalChannel({ channel: { user, hasNewStory }, onPress }: GoalChannelProps) {
  const styles = sheets(useKvTheme());
  // `username` may be empty: the avatar is still drawn, but the press then does nothing, because
  // the callback identifies the channel by that name.
  const { username, avatar, firstName, name } = user;
  return (
    <KvTouchable
      accessibilityLabel={name}
      onPress={() => username && onPress(username)}
      style={STYLES.channel}
    >
      <KvView style={[styles.ring, hasNewStory && styles.newRing]}>
        <Avatar uri={avatar} size="large" />
      </KvView>
      <Span color="primary" text={firstName} numberOfLines={1} ellipsizeMode="tail" />
    </KvTouchable>
  );
}

/**
 * These styles use no theme colours, so one constant serves every render; coloured ones belong in
 * `sheets`.
 */
const STYLES = {
  createBar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    padding: T.SPACING_SMALL,
  },
  channels: { gap: T.SPACING_SMALL, padding: T.SPACING_SMALL },
  channel: { width: T.SPACING_XXXLARGE, alignItems: 'center', gap: T.SPACING_MINIMUM },
  library: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: T.SPACING_XXLARGE,
    paddingHorizontal: T.SPACING_SMALL,
  },
  filling: { flex: 1 },
  divider: { marginHorizontal: T.SPACING_SMALL },
} as const;

/**
 * Serves as both border and padding, so the gap between ring and avatar is as wide as the ring
 * itself.
 */
const RING = T.BORDER_WIDTH_MID;

/**
 * `newRing` changes just the border colour. It has to come after `ring` in the style array,
 * because the later style wins.
 */
const sheets = themedSheets((colors) => ({
  field: {
    flex: 1,
    justifyContent: 'center',
    height: T.PROFILE_PHOTO_SIZE_MEDIUM,
    paddingHorizontal: T.SPACING_SMALL,
    borderRadius: T.BORDER_RADIUS_ROUND,
    backgroundColor: colors.bgV3,
  },
  ring: {
    padding: RING,
    borderWidth: RING,
    borderRadius: T.PROFILE_PHOTO_SIZE_LARGE,
    borderColor: colors.divider,
  },
  newRing: { borderColor: colors.success },
}));
