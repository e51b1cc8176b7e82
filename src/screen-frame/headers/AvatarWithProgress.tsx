import { useRootDispatch } from '@kovani/app/store/hooks';
import { updateGamificationAnimationStatus } from '@kovani/app/store/slices/creditStreak';
import { selectCurrentRoute } from '@kovani/app/store/slices/nav';
import { selectLaunchProperties, selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { Avatar } from '@kovani/app/ui-components/images/Avatar';
import { ANIMATIONS } from '@kovani/app/ui-components/pictures/animations';
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { AnswerAnimation } from '@kovani/app/ui-components/status/AnswerAnimation';
import { AnimatedProgressRing } from '@kovani/app/ui-components/status/ProgressRing';
import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import { memo, useEffect, useState } from 'react';
import { useSelector } from 'react-redux';

const FILLING_TIME = 1000;
const CELEBRATION_TIME = 1500;

/** A ring without any progress looks broken. */
const MIN_PERCENT = 2;

interface Props {
  readonly screenRoute: string;
}

/** The learner's avatar in a ring that shows progress towards today's goal. */
export const AvatarWithProgress = memo(function AvatarWithProgress({ screenRoute }: Props) {
  const { colors } = useKvTheme();
  const dispatch = useRootDispatch();
  const avatar = useSelector((state: RootState) =>
    selectLaunchProperties(state).is_anonymous ? undefined : selectUser(state)?.avatar,
  );
  const { currentProgress, previousProgress, isAnimationPending } = useSelector(
    (state: RootState) => state.creditStreak.gamification,
  );
  const isInFront = useSelector(selectCurrentRoute) === screenRoute;
  const [phase, setPhase] = useState<'still' | 'filling' | 'celebrating'>('still');

  const isDue = isInFront && isAnimationPending && currentProgress === 100;
  useEffect(() => {
    if (!isDue) return;
    dispatch(updateGamificationAnimationStatus(false));
    setPhase('filling');
  }, [isDue, dispatch]);

  return (
    <KvView>
      <AnimatedProgressRing
        size={RING_SIZE}
        strokeWidth={T.BORDER_RADIUS_MINIMUM + 1}
        fillPercentage={(isAnimationPending ? previousProgress : currentProgress) || MIN_PERCENT}
        fillColor={colors.success}
        backgroundColor={colors.halfGreyVariant}
        animationDuration={phase === 'filling' ? FILLING_TIME : 1}
        onAnimationFinish={() => {
          if (phase === 'filling') setPhase(deviceUtils.isNougat() ? 'still' : 'celebrating');
        }}
      >
        <Avatar uri={avatar} size="small" style={STYLES.photo} />
      </AnimatedProgressRing>
      {phase === 'celebrating' && (
        <KvView pointerEvents="none" style={STYLES.celebration}>
          <AnswerAnimation
            autoSize={false}
            source={ANIMATIONS.confetti}
            duration={CELEBRATION_TIME}
            onAnimationFinish={() => setPhase('still')}
            style={STYLES.confetti}
          />
        </KvView>
      )}
    </KvView>
  );
});

const RING_SIZE = T.ICON_SIZE_MEDIUM_ORIGINAL;
const PHOTO_SIZE = T.ICON_SIZE_SMALL_ORIGINAL - 2;

const STYLES = {
  photo: { width: PHOTO_SIZE, height: PHOTO_SIZE, borderRadius: PHOTO_SIZE / 2 },
  celebration: { position: 'absolute', top: -RING_SIZE / 2, left: -RING_SIZE / 2 },
  confetti: { width: 2 * RING_SIZE, height: 2 * RING_SIZE },
} as const;
