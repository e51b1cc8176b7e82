/*
 * Draws the top of an educator's profile: picture, level tag, name, bio, figures with a follow or
 * edit button, and the community card. The profile's `kind`, `educatorType` and ex-educator flag
 * decide which of these parts appear, and each part checks them for itself. Edits and follows are
 * handed to the parent through callbacks, while the leaderboard, followers and dedications are
 * opened from here after the press has been passed to `timePress`.
 */
import { CLICK_EVENT_NAMES as CLICKS } from '@kovani/app/analytics/clickNames';
import { SCREEN_LOAD_NAMES as LOADS } from '@kovani/app/analytics/loadNames';
import { educatorProperties, sourceProperty } from '@kovani/app/analytics/profileEvents';
import { PROFILE_UI_KEYS as UI } from '@kovani/app/analytics/profileUiKeys';
import type { UserProfile } from '@kovani/app/models/UserProfile';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openRoute } from '@kovani/app/navigation/operations/opens';
import { useRootSelector } from '@kovani/app/store/hooks';
import { selectUser } from '@kovani/app/store/slices/user';
import { readableColor } from '@kovani/app/theme/readableColor';
import { followLabel } from '@kovani/app/ui-components/composite/cardParts/followLabel';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { AvatarStack } from '@kovani/app/ui-components/images/AvatarStack';
import { ProfileBadge } from '@kovani/app/ui-components/images/ProfileBadge';
import {
  KvText,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, H3, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { readPath, readText } from '@kovani/platform/read';
import { memo, type ReactNode } from 'react';
import { openAvatar, type ProfilePage, timePress } from '../profilePage';
import { CommunityCard } from './CommunityCard';

/**
 * The smaller components below pick their props from this type, so a renamed field changes for all
 * of them at once.
 */
interface Props {
  readonly page: ProfilePage;
  readonly data: UserProfile;
  readonly isMySelf: boolean;
  readonly onFollowPress: () => void;
  readonly onEditPress: () => void;
  /** Positioned below the row with the follow button. */
  readonly followTooltip?: ReactNode;
}

/** Educators of this type show only their followers. */
const FOLLOWERS_ONLY_TYPE = 4;

/**
 * Upper-cases the letters in the formatter's output, so a result such as "1.2k" is shown as
 * "1.2K".
 */
const compact = (count: number) => formatUtils.nFormatter(count).toUpperCase();

export const EducatorHeader = memo(function EducatorHeader(props: Props) {
  const { page, data, isMySelf } = props;
  const styles = sheets(useKvTheme());
  const user = useRootSelector(selectUser);
  // On the learner's own profile the avatar in the user slice comes first, and the profile's copy
  // is used only if that one is missing or empty. For anyone else the first operand is false and
  // the profile's avatar is taken. The same value is opened on a press, so the picture seen is the
  // picture opened.
  const avatar = (isMySelf && user?.avatar) || data.avatar;
  // An educator of kind 'platformEducator' gets neither the figures nor the community card, but
  // the tooltip slot stays outside that condition. The bio is left out for ex-educators even when
  // there is one.
  return (
    <KvView style={styles.header}>
      <ProfileBadge
        avatarUrl={avatar}
        avatarSize={T.THUMBNAIL_WIDTH}
        showBorder={data.hasSubscription}
        hasSorvexSubscription={user?.isSorvexAvailableInSubscriptions()}
        onPress={() => openAvatar(page, avatar)}
      />
      <LevelTag page={page} data={data} />
      <KvView style={styles.nameRow}>
        <H2 isPageTitle text={data.name} style={styles.name} />
        {data.isVerified && <Icon kvIcon name="check-circle" color="verified" size="mid" />}
      </KvView>
      {data.bio && !data.isExEducator ? <P text={data.bio} style={styles.centred} /> : null}
      <KvView style={styles.followRow}>
        {!(data.isEducator && data.kind === 'platformEducator') && <Statistics {...props} />}
        {props.followTooltip}
      </KvView>
      {data.kind !== 'platformEducator' && <CommunityCard data={data} />}
    </KvView>
  );
});

function LevelTag({ page, data }: Pick<Props, 'page' | 'data'>) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  // The level is looked up by id in the configuration held by the store, so the tag appears by
  // itself once that entry is there.
  const level = useRootSelector((state) => readPath(state.levels.levelsConfig, data.levelId));
  const name = readText(readPath(level, 'name'));
  const { levelGoal } = data;
  // Checked before the level, so the "Ex-educator" label shows even when no level name can be
  // found.
  if (data.isExEducator) {
    return (
      <KvView style={styles.tag}>
        <Span bold color="primary" text="Ex-educator" />
      </KvView>
    );
  }
  // The tag reads as level "in" goal, so it needs both names; with either one empty nothing is
  // drawn.
  if (data.kind === 'platformEducator' || !name || !levelGoal.name) return null;

  function onPressRank() {
    // Timing comes first and navigation last, so the work of reporting and opening the route falls
    // after the press has been noted.
    timePress(CLICKS.ON_LEADERBOARD_RANK_CLICK, LOADS.EDUCATOR_LEADERBOARD_SCREEN_LOAD);
    page.report(UI.EDUCATOR_LEADERBOARD_VIEWED, { ...educatorProperties(data), ...sourceProperty() });
    openRoute(page.navigation, 'EducatorLeaderboard', {
      goalId: levelGoal.uid,
      goalName: levelGoal.name,
      username: data.username,
      topicId: data.leaderboardSubjectUid,
    });
  }
  // `||` rather than `??`, because an empty colour text must also fall back to the heading colour.
  // `readableColor` then gets the theme along with the colour.
  const color = readableColor(readText(readPath(level, 'color.primary')) || theme.colors.heading, theme);
  return (
    <KvTouchable hitSlop={T.SPACING_XSMALL} onPress={onPressRank} style={styles.tag}>
      <KvText numberOfLines={1}>
        <Span bold text={name} style={{ color }} />
        <Span text=" in " />
        <Span bold color="primary" text={levelGoal.name} />
      </KvText>
    </KvTouchable>
  );
}

function Figure({ count, label }: { readonly count: number | undefined; readonly label: string }) {
  const styles = sheets(useKvTheme());
  // A dash stands for a figure that is not known; a count of 0 is a real value and goes through
  // the formatter.
  return (
    <KvView style={styles.figure}>
      <H3 text={count === undefined ? '-' : compact(count)} />
      <Span text={label} />
    </KvView>
  );
}

/**
 * Ex-educators show watch minutes only, with no button. Type 4 shows followers, plus the follow
 * button for visitors; on one's own profile of that type there is no button at all. Other
 * educators show dedications or lesson views, minutes and followers, followed by "Edit profile"
 * for oneself or the follow button for visitors.
 */
function Statistics({ page, data, isMySelf, onFollowPress, onEditPress }: Props) {
  const styles = sheets(useKvTheme());
  const { navigation, username, handleEvent } = page;
  // Built ahead of the early return because both layouts use it.
  const minutes = <Figure count={data.statistics?.watchMinutes} label="Watch mins" />;
  if (data.isExEducator) return <KvView style={[styles.statistics, styles.gathered]}>{minutes}</KvView>;

  const isShort = data.educatorType === FOLLOWERS_ONLY_TYPE;
  // Spread into both buttons, so edit and follow presses carry the same event data and handler.
  const reported = { eventData: data.dataKey, eventRedirection: handleEvent };
  function openFollowers() {
    timePress(CLICKS.ON_FOLLOWERS_CLICK, LOADS.FOLLOWERS_SCREEN_LOAD);
    navigationHelper.gotoFollows(navigation, { username, type: 'followers' });
  }
  // In a style array the later entry wins and `false` is skipped: `gathered` replaces the
  // spread-out layout with a centred one when few figures are left.
  return (
    <KvView style={[styles.statistics, isShort && styles.gathered]}>
      {!isShort && <Dedications page={page} data={data} />}
      {!isShort && minutes}
      <KvTouchable onPress={openFollowers}>
        <Figure count={data.followers} label="Followers" />
      </KvTouchable>
      {isMySelf && !isShort && (
        <Button
          type="hollow"
          size="small"
          label="Edit profile"
          uiKey="edit_profile"
          {...reported}
          onPress={onEditPress}
        />
      )}
      {!isMySelf && (
        <Button
          type="hollow"
          size="small"
          label={followLabel(data)}
          active={!data.isFollowing}
          uiKey="profile_follow"
          {...reported}
          onPress={onFollowPress}
        />
      )}
    </KvView>
  );
}

function Dedications({ page, data }: Pick<Props, 'page' | 'data'>) {
  const styles = sheets(useKvTheme());
  const { dedications } = data;
  // Without dedications this place in the row goes to the lesson views, which can't be pressed.
  if (dedications.length === 0) return <Figure count={data.lessonViews} label="Lesson views" />;
  function openDedicationModal() {
    timePress(CLICKS.ON_DEDECATION_MODEL_CLICK, LOADS.MILESTONE_DEDICATION_MODEL_SCREEN_LOAD);
    page.report(UI.EDUCATOR_HATS_VIEWED, educatorProperties(data));
    navigationHelper.gotoMilestoneDedications(page.navigation, page.username);
  }
  // Only the first two pictures are stacked, but the number sums all dedications: counts of 3, 4
  // and 5 show two pictures and 12.
  return (
    <KvTouchable
      uiKey="profile_dedications"
      eventData={data.dataKey}
      eventRedirection={page.handleEvent}
      onPress={openDedicationModal}
      style={styles.figure}
    >
      <KvView style={styles.hats}>
        <AvatarStack
          images={dedications.slice(0, 2).map(({ picture }) => picture)}
          avatarSize={T.ICON_SIZE_SMALL}
        />
        <KvView style={styles.count}>
          <Span
            bold
            color="white"
            text={formatUtils.nFormatter(dedications.reduce((sum, { count }) => sum + count, 0))}
          />
        </KvView>
      </KvView>
      <Span text="Dedications" />
    </KvTouchable>
  );
}

/**
 * Several parts rely on negative margins: the tag is pulled up towards the picture, and the count
 * is drawn over the edge of the avatars. `followRow` cancels the header's side padding, and
 * `statistics` adds the same amount back, so those two values must change together with the
 * padding.
 */
const sheets = themedSheets((colors) => ({
  header: {
    alignItems: 'center',
    gap: T.SPACING_TINY,
    paddingHorizontal: T.SPACING_SMALL,
    paddingBottom: T.SPACING_SMALL,
  },
  tag: {
    maxWidth: '100%',
    marginTop: -T.SPACING_SMALL,
    paddingHorizontal: T.SPACING_XSMALL,
    paddingVertical: T.SPACING_MINIMUM,
    borderRadius: T.BORDER_RADIUS_MAX,
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
    backgroundColor: colors.cardBg,
    elevation: 2,
  },
  nameRow: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_MINIMUM, maxWidth: '100%' },
  name: { flexShrink: 1, textAlign: 'center', fontSize: T.fontSize20, lineHeight: T.fontSize28 },
  centred: { textAlign: 'center' },
  // As wide as the page, because the tooltip is placed by the page's width.
  followRow: { alignSelf: 'stretch', marginHorizontal: -T.SPACING_SMALL },
  statistics: {
    marginHorizontal: T.SPACING_SMALL,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginTop: T.SPACING_TINY,
  },
  gathered: { justifyContent: 'center', gap: T.SPACING_LARGE },
  figure: {
    alignItems: 'center',
    justifyContent: 'flex-end',
    minHeight: T.ICON_SIZE_LARGE - T.SPACING_MINIMUM,
  },
  hats: { flexDirection: 'row', alignItems: 'center' },
  count: {
    minWidth: T.ICON_SIZE_SMALL,
    height: T.ICON_SIZE_SMALL,
    marginLeft: -T.SPACING_MINIMUM,
    paddingHorizontal: T.SPACING_MINIMUM,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: T.BORDER_RADIUS_MAX,
    backgroundColor: colors.heading,
  },
}));
