import { CLICK_EVENT_NAMES } from '@kovani/app/analytics/clickNames';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { learnerProperties } from '@kovani/app/analytics/profileEvents';
import { PROFILE_UI_KEYS } from '@kovani/app/analytics/profileUiKeys';
import { getVantorBadgeAndLevelAndColor } from '@kovani/app/models/contest/contestLevels';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { usePageGoal } from '@kovani/app/navigation/pageGoal';
import { useRootSelector } from '@kovani/app/store/hooks';
import { selectMyRating, selectRatingLevels } from '@kovani/app/store/slices/contest';
import { selectAchievements } from '@kovani/app/store/slices/profile';
import { selectUser } from '@kovani/app/store/slices/user';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { AvatarStack } from '@kovani/app/ui-components/images/AvatarStack';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import {
  KvImage,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, Span } from '@kovani/app/ui-components/primitives/texts';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import type { ProfileProps } from '../ProfileLayout';
import { openAvatar, timePress } from '../profilePage';
import { selectVantorGoal } from './vantorGoal';

const SHOWN_HATS = 3;

export function LearnerProfileHeader({
  page,
  data,
  isMySelf,
  hasFailed,
  onHatsPress,
}: ProfileProps & { readonly onHatsPress: () => void }) {
  const avatar = useRootSelector((state) => (isMySelf && selectUser(state)?.avatar) || data.avatar);
  const hats = useRootSelector((state) => selectAchievements(state, page.username)?.hats);
  const pageGoalUid = usePageGoal()?.uid;
  const goalUid = useRootSelector((state) => (isMySelf && selectVantorGoal(state, pageGoalUid)?.uid) || '');
  const rating = useRootSelector((state) => selectMyRating(state, goalUid)?.currentRating);
  const levels = useRootSelector((state) => selectRatingLevels(state, goalUid)?.levels);
  const { badge, level, color } = getVantorBadgeAndLevelAndColor(rating, levels);

  function onFollowsClicked() {
    page.report(PROFILE_UI_KEYS.LEARNER_FOLLOWING_VIEWED, learnerProperties(data));
    timePress(CLICK_EVENT_NAMES.ON_FOLLOWERS_CLICK, SCREEN_LOAD_NAMES.FOLLOWERS_SCREEN_LOAD);
    navigationHelper.gotoFollows(page.navigation, { username: page.username, type: 'followings' });
  }
  return (
    <KvView style={STYLES.header}>
      <KvTouchable accessibilityLabel="Profile picture" onPress={() => openAvatar(page, avatar)}>
        <KvImage source={{ uri: avatar }} style={circle(T.THUMBNAIL_WIDTH)} />
        <KvImage source={{ uri: badge }} resizeMode="contain" style={STYLES.badge} />
      </KvTouchable>
      <KvView style={STYLES.texts}>
        {level ? <Span bold text={level.toUpperCase()} style={[STYLES.level, { color }]} /> : null}
        <H2 isPageTitle text={data.name} numberOfLines={1} style={STYLES.name} />
        <KvView style={STYLES.facts}>
          {!hats && !hasFailed && (
            <AvatarStack dummy dummyImagesCount={SHOWN_HATS} avatarSize={T.ICON_SIZE_SMALL} />
          )}
          {hats && hats.length > 0 && (
            <KvTouchable accessibilityLabel="Knowledge hats" onPress={onHatsPress} style={STYLES.fact}>
              <AvatarStack
                images={hats.slice(0, SHOWN_HATS).map(({ shownPicture }) => shownPicture)}
                avatarSize={T.ICON_SIZE_SMALL}
              />
              {hats.length > SHOWN_HATS && (
                <Span text={`+${formatUtils.pluralize(hats.length - SHOWN_HATS, 'hat')}`} />
              )}
            </KvTouchable>
          )}
          {data.followsCount > 0 && (
            <KvTouchable onPress={onFollowsClicked} style={STYLES.fact}>
              <Icon kvIcon name="following" size="mid" color="secondary" />
              <Span text={`${data.followsCount} Following`} />
            </KvTouchable>
          )}
        </KvView>
      </KvView>
    </KvView>
  );
}

const STYLES = {
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_SMALL,
    paddingHorizontal: T.SPACING_SMALL,
    paddingBottom: T.SPACING_SMALL,
  },
  badge: {
    position: 'absolute',
    alignSelf: 'center',
    bottom: -T.SPACING_XSMALL,
    width: T.ICON_SIZE_MEDIUM,
    height: T.ICON_SIZE_MEDIUM,
  },
  texts: { flex: 1 },
  level: { letterSpacing: 1 },
  name: { fontSize: T.fontSize20, lineHeight: T.fontSize28 },
  facts: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_SMALL, minHeight: T.SPACING_XLARGE },
  fact: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_MINIMUM, minHeight: T.SPACING_XLARGE },
} as const;
