import type Milestone from '@kovani/app/models/rewards/Milestone';
import { useRootSelector } from '@kovani/app/store/hooks';
import { type ContestAchievement, selectAchievements } from '@kovani/app/store/slices/profile';
import { startDedication } from '@kovani/app/ui-components/composite/sheets/milestoneParts';
import { EmptyMessage } from '@kovani/app/ui-components/lists/ListEnds';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import {
  KvImage,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Span } from '@kovani/app/ui-components/primitives/texts';
import { Shimmer, useShimmerPosition } from '@kovani/app/ui-components/status/Shimmer';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { getImageUrl } from '@kovani/platform/network/imageUrl';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { memo, type ReactNode, useState } from 'react';
import { AchievementKind } from '../constants';
import type { ProfilePage } from '../profilePage';
import { KnowledgeHatModal, VantorAchievementModal } from './achievementModals';

interface Props {
  readonly page: ProfilePage;
  /** Only their owner can open achievements. */
  readonly myself: boolean;
  readonly hasFailed: boolean;
}

export const LearnerAchievements = memo(function LearnerAchievements({ page, myself, hasFailed }: Props) {
  const achievements = useRootSelector((state) => selectAchievements(state, page.username));
  const [hatModalData, setHatModalData] = useState<Milestone>();
  const [vantorAchievementModalData, setVantorAchievementModalData] = useState<ContestAchievement>();
  if (!achievements) return !hasFailed && <AchievementsPlaceholder />;

  const { hats, nextHat, badges, streaks } = achievements;
  const allHats = [...[...hats].reverse(), ...(nextHat ? [nextHat] : [])];
  if (allHats.length + badges.length + streaks.length === 0)
    return <EmptyMessage text="No achievements yet" />;

  const renderContest = (
    title: string,
    kind: keyof typeof AchievementKind,
    list: readonly ContestAchievement[],
  ) =>
    list.length > 0 && (
      <Section title={title}>
        {list.map((each) => (
          <AchievementTile
            key={each.name}
            imageUrl={each.icon}
            title={each.name}
            subTitle={
              kind === AchievementKind.MILESTONE && each.count <= 1
                ? DateTimeUtils.formatDDMMYY(each.unlockDate)
                : ''
            }
            count={each.count}
            onPress={myself ? () => setVantorAchievementModalData(each) : undefined}
          />
        ))}
      </Section>
    );
  return (
    <>
      {allHats.length > 0 && (
        <Section title="Knowledge Hats">
          {allHats.map((each) => (
            <AchievementTile
              key={each.id}
              imageUrl={each.isUpcoming ? getImageUrl('locked-hat.png') : each.shownPicture}
              title={each.shownName}
              subTitle={each.name}
              onPress={myself && !each.isUpcoming ? () => setHatModalData(each) : undefined}
            />
          ))}
        </Section>
      )}
      {renderContest('Badges', AchievementKind.MILESTONE, badges)}
      {renderContest('Streaks', AchievementKind.STREAK, streaks)}
      {hatModalData && (
        <KnowledgeHatModal
          data={hatModalData}
          handleModalClose={() => setHatModalData(undefined)}
          onDedicatePress={() => {
            setHatModalData(undefined);
            startDedication(page.navigation, hatModalData);
          }}
        />
      )}
      {vantorAchievementModalData && (
        <VantorAchievementModal
          data={vantorAchievementModalData}
          handleModalClose={() => setVantorAchievementModalData(undefined)}
        />
      )}
    </>
  );
});

function Section({ title, children }: { readonly title: ReactNode; readonly children: ReactNode }) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.section}>
      <KvView style={styles.heading}>
        {typeof title === 'string' ? <Span bold color="primary" text={title} /> : title}
        <KvView style={styles.line} />
      </KvView>
      <KvView style={styles.grid}>{children}</KvView>
    </KvView>
  );
}

interface TileProps {
  readonly imageUrl: string;
  readonly title: string;
  readonly subTitle: string;
  /** How often it was won. */
  readonly count?: number;
  readonly onPress?: () => void;
}

function AchievementTile({ imageUrl, title, subTitle, count = 1, onPress }: TileProps) {
  const styles = sheets(useKvTheme());
  const size = count > 1 ? T.SPACING_XXLARGE : T.SPACING_XXXLARGE;
  return (
    <KvTouchable activeOpacity={1} onPress={onPress} style={styles.tile}>
      <KvView style={styles.box}>
        <KvView>
          <KvImage source={{ uri: imageUrl }} resizeMode="contain" style={{ width: size, height: size }} />
          {count > 1 && (
            <KvView style={styles.bubble}>
              <Span bold color="white" text={count} />
            </KvView>
          )}
        </KvView>
      </KvView>
      <Span bold color="primary" text={title} numberOfLines={2} style={styles.text} />
      {subTitle ? <Span text={subTitle} numberOfLines={1} style={styles.text} /> : null}
    </KvTouchable>
  );
}

function AchievementsPlaceholder() {
  const styles = sheets(useKvTheme());
  const shimmerPosition = useShimmerPosition();
  return [9, 5].map((length) => (
    <Section key={length} title={<Shimmer shimmerPosition={shimmerPosition} style={styles.bar} />}>
      {[...Array(length).keys()].map((place) => (
        <KvView key={place} style={[styles.tile, { gap: T.SPACING_TINY }]}>
          <Shimmer shimmerPosition={shimmerPosition} style={circle(T.SPACING_XXXLARGE)} />
          <Shimmer shimmerPosition={shimmerPosition} style={styles.bar} />
        </KvView>
      ))}
    </Section>
  ));
}

const sheets = themedSheets((colors) => ({
  section: { paddingTop: T.SPACING_MEDIUM, paddingHorizontal: T.SPACING_SMALL, gap: T.SPACING_TINY },
  heading: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY },
  line: { flex: 1, height: T.BORDER_WIDTH, backgroundColor: colors.divider },
  grid: { flexDirection: 'row', flexWrap: 'wrap', rowGap: T.SPACING_SMALL },
  tile: { width: '33.33%', alignItems: 'center', paddingHorizontal: T.SPACING_MINIMUM },
  box: { height: T.THUMBNAIL_WIDTH, justifyContent: 'center' },
  bubble: {
    ...circle(scaledSize(20)),
    position: 'absolute',
    right: -T.SPACING_MINIMUM,
    bottom: -T.SPACING_MINIMUM,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.activeColor,
  },
  text: { textAlign: 'center' },
  bar: { width: scaledSize(70), height: T.SPACING_SMALL, borderRadius: T.BORDER_RADIUS },
}));
