/*
 * Draws an educator as a pressable row of avatar, name, optional statistics and level, with a
 * follow button at the end and the bio below on large cards. `render` lays out the row and leaves
 * each text block to a helper that reads the props itself and returns null when its data is
 * missing. A press on the card reports the username and uid, while the button hands over the whole
 * user. Both handlers look up their callback at press time, because `ContentCard` may skip the
 * render that would have brought a new one.
 */
import type User from '@kovani/app/models/User';
import { readableColor } from '@kovani/app/theme/readableColor';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { readPath, readText } from '@kovani/platform/read';
import type { StyleProp, ViewStyle } from 'react-native';
import { Button } from '../../controls/Button';
import { Icon } from '../../icons/Icon';
import { AvatarWithLevelBadge } from '../../images/AvatarWithLevelBadge';
import { StatusTag } from '../../labels/StatusTag';
import {
  type EventProps,
  KvText,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
  withKvTheme,
} from '../../primitives/KvPrimitives';
import { P, Span } from '../../primitives/texts';
import { CardLink } from '../cardParts/CardLink';
import { followLabel } from '../cardParts/followLabel';
import { EducatorName } from '../EducatorName';
import { ContentCard } from './ContentCard';
import { withMarked } from './withMarked';

/**
 * `color.primary` serves twice: unchanged for the avatar badge, and adjusted to the theme for the
 * level name.
 */
interface EducatorLevel {
  readonly name: string;
  readonly color: { readonly primary: string };
  readonly asset?: { readonly badge?: string };
}

interface Props extends ThemedProps, EventProps {
  readonly user: User;
  readonly onProfilePress?: (username: User['username'], uid: User['uid']) => void;
  /**
   * Without this callback no button is drawn, even when `showFollow` is true.
   */
  readonly onFollowButtonPress?: (user: User) => void;
  /** One line under the name. */
  readonly subText?: string;
  /** A large card also shows the educator's bio. */
  readonly type?: 'small' | 'large';
  /**
   * Defaults to true, so a caller that passes a follow callback must set false to hide the button.
   */
  readonly showFollow?: boolean;
  /**
   * A live educator gets the hollow button whatever this says.
   */
  readonly isButtonTypeHollow?: boolean;
  readonly truncate?: boolean;
  readonly isNameFontBold?: boolean;
  /** Leaderboard position. */
  readonly rank?: number;
  /** Rating and minutes taught. */
  readonly showStats?: boolean;
  /**
   * Enough by itself for the badge on the avatar. The text line with the level name also needs
   * `showLevelWithGoal` and a goal name in the user's `levelInfo`.
   */
  readonly levelData?: EducatorLevel | null;
  readonly showLevelWithGoal?: boolean;
  /** The educator is teaching a live class. */
  readonly isLive?: boolean;
  /**
   * Sets the horizontal padding to 0, which in React Native takes precedence over the card's
   * general padding, so the space above and below stays.
   */
  readonly removeSidePadding?: boolean;
  readonly showBorder?: boolean;
  /**
   * Widens the gap in the whole row, not just beside the avatar, and also moves the avatar down a
   * little.
   */
  readonly increaseAvatarNameMargin?: boolean;
  readonly style?: StyleProp<ViewStyle>;
}

class EducatorCardView extends ContentCard<Props> {
  /**
   * The spelling of this name must stay as it is: `override` compiles only when the base class
   * declares a member with the same name.
   */
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'educator_card', 'Component Name': 'EducatorCard' };
  }

  private readonly openProfile = () => {
    const { user, onProfilePress } = this.props;
    onProfilePress?.(user.username, user.uid);
  };

  /**
   * Passes the user without the live state. The same callback runs whether the label says "Watch",
   * "Following" or "Follow", so the caller has to tell these cases apart.
   */
  private readonly follow = () => this.props.onFollowButtonPress?.(this.props.user);

  override render() {
    // A rank of 0 counts as no rank, since it is tested for truth. An omitted `type` means a large
    // card, but the bio still needs text to appear.
    const { theme, user, type = 'large', rank, showFollow = true, levelData } = this.props;
    const hasButton = showFollow && this.props.onFollowButtonPress !== undefined;
    const { removeSidePadding, showBorder, increaseAvatarNameMargin: isWider } = this.props;
    const styles = sheets(theme);
    return (
      <CardLink
        card={this.props}
        onPress={this.openProfile}
        style={[
          styles.card,
          showBorder && styles.framed,
          removeSidePadding && styles.withoutSides,
          this.props.style,
        ]}
      >
        <KvView style={[styles.row, isWider && styles.widerRow]}>
          {rank ? <Span color="primary" text={rank} style={styles.rank} /> : null}
          <AvatarWithLevelBadge
            imageUrl={user.avatar}
            size={T.ICON_SIZE_LARGE}
            level={levelData ? levelLook(levelData) : undefined}
            containerStyle={isWider && styles.lowered}
          />
          <KvView style={styles.texts}>
            {this.renderName()}
            {this.renderStats()}
            {this.renderLevel()}
          </KvView>
          {hasButton && this.renderButton()}
        </KvView>
        {type === 'large' && user.bio ? <P text={user.bio} style={styles.bio} /> : null}
      </CardLink>
    );
  }

  /**
   * The name may shrink so that the LIVE tag beside it keeps its place in the row. `subText` sits
   * outside that row and is cut to one line.
   */
  private renderName() {
    const { theme, user, subText, truncate, isNameFontBold = false, isLive } = this.props;
    return (
      <>
        <KvView style={sheets(theme).line}>
          <EducatorName
            educator={user}
            size="large"
            showAvatar={false}
            bold={isNameFontBold}
            truncate={truncate}
            truncateLength={15}
            style={SHRINKING}
          />
          {isLive && <StatusTag text="LIVE" displayType="error" size="small" />}
        </KvView>
        {subText ? <Span text={subText} numberOfLines={1} ellipsizeMode="tail" /> : null}
      </>
    );
  }

  private renderStats() {
    const { theme, user, showStats } = this.props;
    if (!showStats) return null;
    const styles = sheets(theme);
    // A missing rating becomes 0, and 0 hides both star and number, so an unrated educator shows
    // just the minutes. A rating of 4.56 is shown as "4.6".
    const rating = user.avgRating ?? 0;
    // 5400 seconds become 90 minutes before formatting. Zero seconds give an empty text, and the
    // bullet is added only when both a rating and minutes exist, so it never stands alone.
    const minutes = minutesText(user.liveMinutes);
    return (
      <KvView style={styles.line}>
        {rating > 0 && (
          <>
            <Icon kvIcon name="star-filled" size="tiny" color="highlight" />
            <Span text={rating.toFixed(1)} style={styles.rating} />
          </>
        )}
        <Span text={rating > 0 && minutes ? `•  ${minutes}` : minutes} numberOfLines={1} style={SHRINKING} />
      </KvView>
    );
  }

  private renderLevel() {
    const { theme, user, levelData, showLevelWithGoal } = this.props;
    // The goal is read by path from the user, not from `levelData`, so the sentence "level in
    // goal" joins two sources and is dropped when either is missing.
    const goal = readText(readPath(user.levelInfo, 'goal.name'));
    if (!showLevelWithGoal || !levelData || !goal) return null;
    // The level colour is data and not a theme token, so it goes through `readableColor` with the
    // current theme before it is used for text.
    const style = { color: readableColor(levelData.color.primary, theme), fontFamily: T.AVERTA_FONT_BOLD };
    return (
      <KvText numberOfLines={1}>
        <Span text={levelData.name} style={style} />
        <Span text={` in ${goal}`} />
      </KvText>
    );
  }

  private renderButton() {
    // Live overrides follow state in the look as well as the label: error colour and hollow shape.
    // `active` still depends on `isFollowing` alone.
    const { theme, user, isButtonTypeHollow, isLive } = this.props;
    return (
      <Button
        label={followLabel(user, isLive)}
        themeColor={isLive ? theme.colors.error : undefined}
        type={isLive || isButtonTypeHollow ? 'hollow' : 'fill'}
        size="small"
        active={!user.isFollowing}
        onPress={this.follow}
      />
    );
  }
}

/** The server reports live minutes in seconds. */
const minutesText = (seconds: number) =>
  seconds ? `${formatUtils.nFormatter(Math.round(seconds / 60))} minutes taught` : '';

/**
 * Converts a level to the shape that the avatar takes. A level without an asset keeps its colour
 * and gets an undefined badge image.
 */
const levelLook = ({ color, asset }: EducatorLevel) => ({
  color: color.primary,
  badgeImageUrl: asset?.badge,
});

/**
 * React Native does not shrink flex children by default, so a long text in a row would push its
 * neighbours out without this.
 */
const SHRINKING = { flexShrink: 1 };

/**
 * `texts` takes the width left over by rank, avatar and button, which keeps the button at the
 * right edge. `rank` has a minimum width so that avatars line up in a list while the numbers are
 * short.
 */
const sheets = themedSheets((colors) => ({
  card: { padding: T.SPACING_SMALL, gap: T.SPACING_XSMALL, backgroundColor: colors.bg },
  framed: { borderWidth: T.BORDER_WIDTH, borderRadius: T.BORDER_RADIUS_BIG, borderColor: colors.divider },
  withoutSides: { paddingHorizontal: 0 },
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_XSMALL },
  widerRow: { gap: T.SPACING_SMALL },
  rank: { minWidth: T.SPACING_SMALL, textAlign: 'center' },
  lowered: { marginTop: T.SPACING_MINIMUM },
  texts: { flex: 1, gap: T.SPACING_DWARF },
  line: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_MINIMUM },
  rating: { color: colors.orangeVariant, fontFamily: T.AVERTA_FONT_SEMI_BOLD },
  bio: { color: colors.textSecondary },
}));

export const EducatorCard = withMarked('user', withKvTheme(EducatorCardView));
