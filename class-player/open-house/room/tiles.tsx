/*
 * Draws the members of the three sections: speakers on the stage, raised hands and the audience.
 * Each tile is memoised and gets its member's data as flat props, so a new list re-renders only
 * the tiles whose values differ. An educator can tap a learner on the stage for actions or invite
 * a raised hand, and both calls go to the room controls from the context. Raised-hand and audience
 * tiles also host the reaction animation, which watches the store by itself.
 */
import { ConnectingDotsIcon } from '@kovani/class-player/kit/callIcons';
import { PlayerAvatar } from '@kovani/class-player/kit/PlayerAvatar';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { useTween } from '@kovani/platform/ui/useTween';
import { memo, type ReactNode } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { Disc, MicOffIcon, MoreIcon, RaisedHandBadgeIcon } from '../kit/icons';
import type { SectionMemberData } from '../sections';
import { ReactionsAnimation } from './ReactionsAnimation';
import { useControls } from './useControls';

/**
 * The ring is laid out at 62 and scaled by 72 / 62, about 1.16, while its member talks. It then
 * fills its box of 72, and a transform moves nothing around it.
 */
const RING = 62;
const RING_BOX = 72;
const RING_MS = 125;

/** The avatar has its letter. */
const NAMELESS = 'Learner';

/**
 * The role of the member on the tile is avatarRole, not isEducator.
 */
interface TileProps extends SectionMemberData {
  /** The viewer's role. */
  readonly isEducator: boolean;
}

/**
 * The user's own tile says "Me" whatever the name is, and carries the test id. An empty name falls
 * back to the general word.
 */
function Name({ name, isSelf, size = 12 }: Pick<TileProps, 'name' | 'isSelf'> & { readonly size?: number }) {
  return (
    <ThemedText
      testID={isSelf ? 'open_house_me' : undefined}
      weight="semibold"
      size={size}
      color="NEW_TEXT_PRIMARY"
      numberOfLines={1}
      style={STYLES.name}
    >
      {isSelf ? 'Me' : name || NAMELESS}
    </ThemedText>
  );
}

/**
 * The label gives screen readers words for an icon that has none. A positive inset moves the badge
 * into the picture's box; a negative one, as on raised hands, lets it stick out over the corner.
 */
function Badge({
  label,
  inset,
  children,
}: {
  readonly label: string;
  readonly inset: number;
  readonly children: ReactNode;
}) {
  const { BG_MAIN } = usePlayerTheme();
  return (
    <View role="img" aria-label={label} style={[STYLES.badge, { right: inset, bottom: inset }]}>
      <Disc size={22} color={BG_MAIN}>
        {children}
      </Disc>
    </View>
  );
}

/**
 * The user's own line is checked first, so a connected speaker sees no role under "Me". For
 * others, a learner keeps the role as text, while an educator who isn't on the stage yet reads
 * "Waiting...".
 */
function roleLine({ connecting, isSelf, avatarRole }: SectionMemberData): string {
  if (isSelf) return connecting ? 'Connecting...' : '';
  if (avatarRole === 'learner') return 'Learner';
  return connecting ? 'Waiting...' : 'Educator';
}

/**
 * Connecting wins over muted: the picture is grey, the ring is transparent and only the dots badge
 * shows, even if the member is muted too.
 */
export const StageMemberTile = memo(function StageMemberTile({ isEducator, ...member }: TileProps) {
  const controls = useControls();
  const theme = usePlayerTheme();
  const { name, avatar, isSelf, talking, muted, connecting } = member;
  const scale = useTween(talking ? RING_BOX / RING : 1, RING_MS);
  // Only learners can be acted on, so an educator's own tile and those of other educators stay
  // plain views.
  const hasActions = isEducator && member.avatarRole === 'learner';
  const Frame = hasActions ? Pressable : View;
  // If there are no actions this is false, and spreading false adds no props.
  const button = hasActions && { role: 'button' as const, onPress: () => controls.showActionsOn(member) };
  return (
    <Frame accessible {...button} style={[STYLES.cell, STYLES.stage]}>
      <Disc size={RING_BOX} color={theme.TRANSPARENT}>
        <Animated.View
          style={[
            STYLES.ring,
            { borderColor: muted || connecting ? theme.TRANSPARENT : theme.BLUE, transform: [{ scale }] },
          ]}
        />
        <PlayerAvatar
          size={moderateScale(58)}
          name={name || NAMELESS}
          avatar={avatar}
          greyscale={connecting}
        />
        {connecting && (
          <Badge label="Not connected yet" inset={4}>
            <ConnectingDotsIcon size={14} color={theme.NEW_TEXT_SECONDARY} />
          </Badge>
        )}
        {muted && !connecting && (
          <Badge label="Muted" inset={4}>
            <MicOffIcon size={18} />
          </Badge>
        )}
      </Disc>
      <View style={STYLES.nameLine}>
        <Name name={name} isSelf={isSelf} size={14} />
        {hasActions && (
          <Disc size={16} color={theme.NEW_DIVIDER}>
            <MoreIcon size={12} color={theme.NEW_TEXT_PRIMARY} />
          </Disc>
        )}
      </View>
      <ThemedText color="NEW_TEXT_SECONDARY">{roleLine(member)}</ThemedText>
    </Frame>
  );
});

/**
 * Since approved is taken out of the props here, the member passed to inviteLearner doesn't
 * contain it.
 */
export const RaiseHandMemberTile = memo(function RaiseHandMemberTile({
  isEducator,
  approved = false,
  ...member
}: TileProps) {
  const controls = useControls();
  const theme = usePlayerTheme();
  const { uid, name, avatar, isSelf } = member;
  // An approved hand gets a filled, greyed button that is also disabled, so the same hand can't be
  // invited twice from here while it is approved.
  const look = approved
    ? { backgroundColor: theme.NEW_DIVIDER, borderColor: theme.NEW_DIVIDER }
    : { borderColor: theme.BLUE };
  return (
    <View style={STYLES.cell}>
      <View>
        <PlayerAvatar size={moderateScale(48)} name={name || NAMELESS} avatar={avatar} />
        <Badge label="Hand raised" inset={-4}>
          <RaisedHandBadgeIcon
            color={isEducator ? theme.WHITE : theme.BG_MAIN}
            background={isEducator ? theme.BLUE : theme.NEW_TEXT_PRIMARY}
          />
        </Badge>
      </View>
      <Name name={name} isSelf={isSelf} />
      <ReactionsAnimation uid={uid} reactionType="HANDS_RAISED" isSelf={isSelf} />
      {isEducator && (
        <Pressable
          role="button"
          aria-label={`${approved ? 'Invited' : 'Invite'} ${name || NAMELESS}`}
          testID="open_house_raised_hand_invite_btn"
          disabled={approved}
          style={[STYLES.invite, look]}
          onPress={() => controls.inviteLearner(member)}
        >
          <ThemedText weight="bold" color={approved ? 'NEW_TEXT_SECONDARY' : 'BLUE'}>
            {approved ? 'Invited' : 'Invite'}
          </ThemedText>
        </Pressable>
      )}
    </View>
  );
});

/**
 * The plainest tile: it offers no action even to an educator, and has the smallest picture, 40
 * against 48 for raised hands and 58 on the stage.
 */
export const AudienceMemberTile = memo(function AudienceMemberTile({ uid, name, avatar, isSelf }: TileProps) {
  return (
    <View style={STYLES.cell}>
      <PlayerAvatar size={moderateScale(40)} name={name || NAMELESS} avatar={avatar} />
      <Name name={name} isSelf={isSelf} />
      <ReactionsAnimation uid={uid} reactionType="AUDIENCE" isSelf={isSelf} />
    </View>
  );
});

/**
 * Cells share a row evenly. On the web a flex item won't shrink below its content by default, so
 * without minWidth 0 a long name would widen its cell instead of being cut off. The name shrinks
 * for the same reason, which leaves room for the icon beside it.
 */
const STYLES = StyleSheet.create({
  cell: { flex: 1, minWidth: 0, alignItems: 'center', gap: moderateScale(7) },
  stage: { minHeight: moderateScale(116), gap: moderateScale(2) },
  ring: {
    position: 'absolute',
    width: moderateScale(RING),
    height: moderateScale(RING),
    borderRadius: moderateScale(RING / 2),
    borderWidth: 2,
  },
  badge: { position: 'absolute' },
  nameLine: {
    maxWidth: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: moderateScale(2),
  },
  name: { flexShrink: 1, maxWidth: '100%', paddingHorizontal: moderateScale(4) },
  invite: {
    width: moderateScale(80),
    minHeight: moderateScale(32),
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: moderateScale(6),
  },
});
