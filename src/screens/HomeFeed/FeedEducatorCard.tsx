/*
 * Draws a bordered card with an educator's avatar, name, course count and a button to follow them
 * or, when they are live, to open the class. The avatar and the name share openProfile, and the
 * button calls follow; both only pass data to callbacks from the props, so the card changes
 * nothing itself. The caller must give a numeric width, because the name's limit and the button's
 * width are worked out from it.
 */
import type User from '@kovani/app/models/User';
import { followLabel } from '@kovani/app/ui-components/composite/cardParts/followLabel';
import { ContentCard } from '@kovani/app/ui-components/composite/cards/ContentCard';
import { withMarked } from '@kovani/app/ui-components/composite/cards/withMarked';
import { EducatorName } from '@kovani/app/ui-components/composite/EducatorName';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { Avatar } from '@kovani/app/ui-components/images/Avatar';
import {
  KvText,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
  withKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import type { LayoutChangeEvent, ViewStyle } from 'react-native';

interface Props extends ThemedProps {
  readonly user: User;
  readonly onFollowButtonPress: (user: User) => void;
  readonly onProfilePress: (username: string) => void;
  readonly hideCoursesCount?: boolean;
  /** The educator is live, so the button opens the class. */
  readonly isLive?: boolean;
  readonly onLayout?: (event: LayoutChangeEvent) => void;
  /** The button uses the same width. */
  readonly style: ViewStyle & { readonly width: number };
}

class FeedEducatorCardView extends ContentCard<Props> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'feed_educator_card', 'Component Name': 'FeedEducatorCard' };
  }

  /**
   * Without a username there is no profile to go to, so the press is ignored. The avatar and the
   * name stay pressable all the same.
   */
  private readonly openProfile = () => {
    const { user, onProfilePress } = this.props;
    if (user.username) onProfilePress(user.username);
  };

  /**
   * Hands over the whole user whether or not the educator is live, so it is the caller that
   * decides between following and opening the class.
   */
  private readonly follow = () => this.props.onFollowButtonPress(this.props.user);

  override render() {
    const { theme, user, hideCoursesCount, isLive, onLayout, style } = this.props;
    const styles = sheets(theme);
    // A courseCount of NaN means that there is no number to show, and it takes Number.isNaN to
    // detect it, since NaN is unequal even to itself. A count of 0 is shown as "0 Courses" and 1
    // as "1 Course". The name may be as wide as the card less one SPACING_TINY on each side, so a
    // long name keeps clear of the border. The button's label and type both depend on isLive, so
    // they change together.
    return (
      <KvView onLayout={onLayout} style={[styles.card, style]}>
        <KvTouchable accessibilityLabel={user.name} onPress={this.openProfile}>
          <Avatar uri={user.avatar} size="large" />
        </KvTouchable>
        <EducatorName
          showOnlyFirstName
          educator={user}
          size="large"
          showAvatar={false}
          onPress={this.openProfile}
          style={[styles.name, { maxWidth: style.width - 2 * T.SPACING_TINY }]}
        />
        {!hideCoursesCount && !Number.isNaN(user.courseCount) && (
          <KvText style={styles.courses}>
            {user.courseCount} {user.courseCount === 1 ? 'Course' : 'Courses'}
          </KvText>
        )}
        <Button
          label={followLabel(user, isLive)}
          type={isLive ? 'hollow' : 'fill'}
          active={!user.isFollowing}
          onPress={this.follow}
          containerStyle={styles.buttonArea}
          style={[styles.button, { width: style.width }]}
        />
      </KvView>
    );
  }
}

/**
 * The button is as wide as the whole card, but the card's border takes BORDER_WIDTH from each side
 * of the space inside. The negative margins of buttonArea win that back, so the button covers the
 * border at the left, right and bottom. Its top corners are square because they meet the card's
 * straight sides, not its rounded corners.
 */
const sheets = themedSheets((colors) => ({
  card: {
    alignItems: 'center',
    paddingTop: T.SPACING_MID,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS,
    borderColor: colors.halfGrey,
    backgroundColor: colors.bg,
  },
  name: { marginTop: T.SPACING_TINY },
  courses: {
    marginTop: T.SPACING_MINIMUM,
    fontFamily: T.AVERTA_FONT_NORMAL,
    fontSize: T.fontSize12,
    color: colors.textSecondary,
  },
  buttonArea: { marginTop: T.SPACING_TINY, marginHorizontal: -T.BORDER_WIDTH, marginBottom: -T.BORDER_WIDTH },
  button: { borderTopLeftRadius: 0, borderTopRightRadius: 0 },
}));

/** A small portrait educator card for horizontal lists. */
export const FeedEducatorCard = withMarked('user', withKvTheme(FeedEducatorCardView));
