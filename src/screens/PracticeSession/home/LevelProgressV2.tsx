/*
 * Shows a learner's level as a ring next to the level's name and a running count of points. New
 * props don't reach the ring directly: `ringSteps` turns the change into timed steps, and each
 * step replaces the `shown` state that the ring draws. The points take the new value at once, so
 * they count up while the ring is still celebrating.
 */
import { CountingText } from '@kovani/app/ui-components/composite/CountingText';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Span } from '@kovani/app/ui-components/primitives/texts';
import { AnimatedProgressRing } from '@kovani/app/ui-components/status/ProgressRing';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { useEffect, useState } from 'react';

interface Ring {
  readonly xp: number;
  readonly level: number;
  readonly percentCompleted: number;
  readonly color: string;
}

/**
 * Both times are in milliseconds, as the steps are handed to `setTimeout`.
 */
const MOVE_TIME = 800;
const PAUSE = 500;

/** What the ring shows on its way to a new value, and when. A level-up fills it, empties it, then shows the new level. */
export function ringSteps(from: Ring, to: Ring): readonly (Ring & { at: number; duration: number })[] {
  // Within a level the ring moves straight to the new value. A fall to a lower level takes 1 ms,
  // so it jumps instead of running backwards.
  if (to.level <= from.level) return [{ ...to, at: 0, duration: to.level < from.level ? 1 : MOVE_TIME }];
  // A learner's first points skip the celebration.
  if (from.xp === 0) {
    // The ring first moves to its new percentage under the old level's number, at 500 ms, and the
    // new number follows at 1300 ms.
    return [
      { ...to, level: from.level, at: PAUSE, duration: MOVE_TIME },
      { ...to, at: PAUSE + MOVE_TIME, duration: MOVE_TIME },
    ];
  }
  const filled = { ...from, percentCompleted: 100, duration: MOVE_TIME };
  // Fills in the old colour at 0 ms, takes the new colour at 800, empties in 1 ms at 1300 and
  // moves to the new percentage at 1800. The level's number changes in the last step. A gain of
  // several levels still fills the ring once.
  return [
    { ...filled, at: 0 },
    { ...filled, color: to.color, at: MOVE_TIME },
    { ...from, color: to.color, percentCompleted: 0, duration: 1, at: MOVE_TIME + PAUSE },
    { ...to, duration: MOVE_TIME, at: MOVE_TIME + 2 * PAUSE },
  ];
}

const xpText = (xp: number) => `${formatUtils.commas(Math.round(xp))} XP`;

export function LevelProgressV2({ level, percentCompleted, color, xp }: Ring) {
  const { colors, dark } = useKvTheme();
  // Starts at the props' values, so the first run of the effect finds no change of level and there
  // is no celebration on mounting.
  const [shown, setShown] = useState({ level, percentCompleted, color, xp, duration: MOVE_TIME });
  // Reads the latest `shown` without making it a dependency of the effect. As a dependency, it
  // would rerun the effect after the first step and cancel the remaining ones.
  const play = useEffectEvent((to: Ring) =>
    ringSteps(shown, to).map((step) => setTimeout(() => setShown(step), step.at)),
  );
  useEffect(() => {
    const timers = play({ level, percentCompleted, color, xp });
    // If new values arrive midway, the remaining steps are dropped and the next sequence starts
    // from whatever the ring shows then.
    return () => timers.forEach(clearTimeout);
  }, [level, percentCompleted, color, xp]);
  return (
    <KvView style={ROW}>
      <AnimatedProgressRing
        size={44}
        strokeWidth={4}
        arc={270}
        startAngle={225}
        fillPercentage={shown.percentCompleted}
        fillColor={shown.color}
        backgroundColor={colors.divider}
        animationDuration={shown.duration}
      >
        <Icon kvIcon name="updates" size="mid_save" color={shown.color} />
      </AnimatedProgressRing>
      <KvView>
        <Span text={`Level ${shown.level}`} />
        {/* The levels' colours are too dim for text on a dark page. */}
        <CountingText
          value={xp}
          format={xpText}
          style={[XP, { color: dark ? colors.heading : shown.color }]}
        />
      </KvView>
    </KvView>
  );
}

const ROW = { flex: 1, flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY } as const;
const XP = { fontFamily: T.H3_FONT, fontSize: T.H3_SIZE, lineHeight: T.P_LINE_HEIGHT };
