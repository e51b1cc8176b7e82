/*
 * Draws an educator as a card: avatar, name and one line of text on top, a bio of up to three
 * lines below, then a course count and a follow button. The press handlers are instance fields
 * that look up the callback and the user in the props at the moment of the press. A callback that
 * was not given also changes what is drawn: the button disappears, and the count gets no press
 * handler. The exported card is the class wrapped twice, once for the theme and once around the
 * `user` prop.
 */
import type User from '@kovani/app/models/User';
import { followLabel } from '@kovani/app/ui-components/composite/cardParts/followLabel';
import { ContentCard } from '@kovani/app/ui-components/composite/cards/ContentCard';
import { withMarked } from '@kovani/app/ui-components/composite/cards/withMarked';
import { EducatorName } from '@kovani/app/ui-components/composite/EducatorName';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { Avatar } from '@kovani/app/ui-components/images/Avatar';
import { Stats } from '@kovani/app/ui-components/labels/Stats';
import {
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
  withKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P, Span } from '@kovani/app/ui-components/primitives/texts';
import type { StyleProp, ViewProps, ViewStyle } from 'react-native';

interface Props extends ThemedProps {
  readonly user: User;
  /** One line under the name. */
  readonly subText?: string;
  readonly onProfilePress?: (username: string) => void;
  /** Also called when the educator is live and the button reads "Watch". Without it there is no button. */
  readonly onFollowButtonPress?: (user: User) => void;
  /**
   * Without it the course count is still shown, but without a press handler.
   */
  readonly onCoursesPress?: (user: User) => void;
  readonly isLive?: boolean;
  readonly onLayout?: ViewProps['onLayout'];
  readonly style?: StyleProp<ViewStyle>;
}

class DetailedEducatorCardView extends ContentCard<Props> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'detailed_educator_card', 'Component Name': 'DetailedEducatorCard' };
  }

  /**
   * Arrow fields keep `this` bound when handed to child components, and stay the same functions
   * across renders.
   */
  private readonly openProfile = (username: string) => this.props.onProfilePress?.(username);
  private readonly openCourses = () => this.props.onCoursesPress?.(this.props.user);
  private readonly follow = () => this.props.onFollowButtonPress?.(this.props.user);

  override render() {
    // `isLive` changes the look and the label of the button, not its action: a press still runs
    // `follow`.
    const { theme, user, subText, isLive, onFollowButtonPress, onCoursesPress, onLayout, style } = this.props;
    const styles = sheets(theme);
    // Only NaN hides the count. A count of 1 reads "Course", while 0 or 12 reads "Courses".
    const { courseCount } = user;
    return (
      <KvView onLayout={onLayout} style={[styles.card, style]}>
        <KvView style={styles.row}>
          <Avatar uri={user.avatar} username={user.username ?? ''} onPress={this.openProfile} />
          <KvView style={styles.texts}>
            <EducatorName educator={user} size="large" showAvatar={false} onPress={this.openProfile} />
            <Span text={subText} numberOfLines={1} ellipsizeMode="tail" />
          </KvView>
        </KvView>
        <KvView style={styles.bio}>
          {user.bio ? <P text={user.bio} numberOfLines={3} ellipsizeMode="tail" /> : null}
        </KvView>
        <KvView style={styles.row}>
          {!Number.isNaN(courseCount) && (
            <Stats
              stats={courseCount}
              statsLabel={courseCount === 1 ? 'Course' : 'Courses'}
              onStatPress={onCoursesPress && this.openCourses}
            />
          )}
          {onFollowButtonPress && (
            <Button
              size="fullWidth"
              type={isLive ? 'hollow' : 'fill'}
              label={followLabel(user, isLive)}
              active={!user.isFollowing}
              onPress={this.follow}
            />
          )}
        </KvView>
      </KvView>
    );
  }
}

/**
 * `row` styles both the avatar line and the line with the count and the button, so a change to it
 * affects both.
 */
const sheets = themedSheets((colors) => ({
  card: { padding: T.SPACING_SMALL, gap: T.SPACING_SMALL, backgroundColor: colors.cardBg },
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_SMALL },
  texts: { flex: 1, gap: T.SPACING_DWARF },
  /** Fills the remaining space, so that the buttons of adjacent cards line up. */
  bio: { flexGrow: 1 },
}));

/** An educator card with a bio. */
export const DetailedEducatorCard = withMarked('user', withKvTheme(DetailedEducatorCardView));
