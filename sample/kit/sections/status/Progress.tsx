/*
 * Shows progress bars and rings, both still and moving, and the update progress view. The still
 * examples draw one bar or ring for each entry of SHARES. Moving steps through the same list on a
 * timer and passes the current share to the animated components. Shares are percentages from 0 to
 * 100.
 */
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H4 } from '@kovani/app/ui-components/primitives/texts';
import { AnimatedProgressBar } from '@kovani/app/ui-components/status/AnimatedProgressBar';
import { ProgressBar } from '@kovani/app/ui-components/status/ProgressBar';
import { AnimatedProgressRing } from '@kovani/app/ui-components/status/ProgressRing';
import { UpdateProgressView } from '@kovani/app/ui-components/status/UpdateProgressView';
import { useEffect, useState } from 'react';
import { Example } from '../../Example';

/**
 * Covers both ends and a fraction. The values serve as React keys in the still examples, so they
 * must not repeat.
 */
const SHARES = [0, 25, 62.5, 100];

/** Changes the value every two seconds. */
function useChangingShare() {
  // Starting at 1 makes the first share 25 instead of an empty bar. The turns then give 62.5, 100,
  // 0 and 25 again.
  const [turn, setTurn] = useState(1);
  useEffect(() => {
    // The effect runs once per mount, so its closure would keep seeing the first turn. The updater
    // form gets the latest value instead and lets the count go on.
    const clock = setInterval(() => setTurn((last) => last + 1), 2000);
    // Stops the timer on unmount; otherwise it would go on setting state for a component that is
    // gone.
    return () => clearInterval(clock);
  }, []);
  // The turn only grows, and the remainder wraps it into the list: turn 6 with four entries gives
  // index 2, which is 62.5.
  return SHARES[turn % SHARES.length];
}

/**
 * Kept apart from Examples so that the timer renders only these animated examples again, not the
 * still ones. One share drives them, so they change together.
 */
function Moving() {
  const share = useChangingShare();
  const { colors } = useKvTheme();
  // Used by the last ring alone, which adds its own colours to the size and stroke that the other
  // two rings write out. It is built here because the background comes from the theme.
  const level = { size: 64, strokeWidth: 6, fillColor: T.COLOR_PURPLE, backgroundColor: colors.divider };
  return (
    <>
      <Example title="AnimatedProgressBar">
        <AnimatedProgressBar fillPercentage={share} />
        <AnimatedProgressBar fillPercentage={share} width={328} height={8} fillColor="" backgroundColor="" />
      </Example>
      <Example row title="AnimatedProgressRing: whole, with round ends, an arc">
        <AnimatedProgressRing size={64} strokeWidth={6} fillPercentage={share} />
        <AnimatedProgressRing size={64} strokeWidth={6} fillPercentage={share} hasRoundEnds />
        <AnimatedProgressRing {...level} fillPercentage={share} startAngle={225} arc={270} hasRoundEnds>
          <Icon kvIcon name="updates" color={T.COLOR_PURPLE} />
        </AnimatedProgressRing>
      </Example>
    </>
  );
}

export function Examples() {
  return (
    <>
      <Example title="ProgressBar">
        {SHARES.map((share) => (
          <ProgressBar key={share} fillPercentage={share} strokeWidth={4} />
        ))}
      </Example>
      <Example row title="ProgressBar as a ring">
        {SHARES.map((share) => (
          <ProgressBar key={share} type="circle" radius={12} fillPercentage={share} />
        ))}
        <ProgressBar
          type="circle"
          radius={28}
          strokeWidth={5}
          fillPercentage={62.5}
          renderChild={(share) => <H4 text={`${share}%`} />}
        />
        <ProgressBar
          type="circle"
          radius={20}
          strokeWidth={2}
          fillPercentage={40}
          renderChild={() => <Icon kvIcon name="close" size="tiny" color="heading" />}
        />
      </Example>
      <Moving />
      <Example wide title="UpdateProgressView">
        <KvView style={{ height: 440 }}>
          <UpdateProgressView isVisible downloadingProgress={40} />
        </KvView>
        <KvView style={{ height: 110 }}>
          <UpdateProgressView isVisible showInOverlay={false} downloadingProgress={40} />
        </KvView>
      </Example>
    </>
  );
}
