/*
 * Fills the screen with one colour, status bar included, and plays a count from three over it.
 */
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { KvStyleSheet } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { CountdownAnimation } from '@kovani/app/ui-components/status/CountdownAnimation';

/**
 * Exported so that other code can wait for exactly as long as the animation is told to last.
 */
export const COUNTDOWN_TIME = 3000;

/** A countdown before a session's first question. */
export const Countdown = ({ color }: { readonly color: string }) => (
  <ScreenWrapper hideToolbar statusBarColor={color} style={{ backgroundColor: color }}>
    <CountdownAnimation count={3} duration={COUNTDOWN_TIME} style={KvStyleSheet.absoluteFill} />
  </ScreenWrapper>
);
