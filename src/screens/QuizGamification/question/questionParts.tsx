import { AnimatedFillBar } from '@kovani/app/components/liveQuiz/AnimatedFillBar';
import { Coin } from '@kovani/app/components/liveQuiz/Coin';
import { QuizGradientBackground } from '@kovani/app/components/liveQuiz/QuizGradientBackground';
import { QuizTimerPill } from '@kovani/app/components/liveQuiz/QuizTimerPill';
import { FILL_PARENT, ON_BLUE, TABULAR } from '@kovani/app/components/liveQuiz/quizStyles';
import { useBar } from '@kovani/app/screen-frame/visibleBars';
import { useSecondsUntil } from '@kovani/app/ui-components/composite/CountdownTimerText';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { ScreenVisible } from '@kovani/app/ui-components/layout/ScreenVisible';
import {
  KvImage,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, Span } from '@kovani/app/ui-components/primitives/texts';
import { CountdownAnimation } from '@kovani/app/ui-components/status/CountdownAnimation';
import { Beginning } from '@kovani/platform/ui/Beginning';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { type ReactNode, useContext } from 'react';
import { BluePage } from '../BluePage';

export interface Countdown {
  readonly duration: number;
  readonly roundIndex: number;
}

const secondsIn = ({ duration }: Countdown) => Math.max(1, Math.round(duration / 1000));

const startingText = ({ roundIndex }: Countdown) =>
  roundIndex > 0 ? `Starting Round ${roundIndex + 1} in` : 'Starting in';

/** Shows only the background until the countdown's length is known. */
export const CountdownPage = ({ countdown }: { readonly countdown?: Countdown }) => (
  <BluePage>
    {countdown && (
      <>
        <CountdownAnimation duration={countdown.duration} count={secondsIn(countdown)} style={FILL_PARENT} />
        <Beginning
          label={`${startingText(countdown)} ${secondsIn(countdown)} seconds`}
          of={countdown.roundIndex}
          style={STYLES.caption}
        >
          <QuizTimerPill text={`${startingText(countdown)}...`} />
        </Beginning>
      </>
    )}
  </BluePage>
);

function SecondsLeft({ deadline }: { readonly deadline: number }) {
  // The hook rounds up; this shows whole seconds.
  return <H3 text={`${useSecondsUntil(deadline - 999)}s`} style={STYLES.seconds} />;
}

/** Counts only while it can be seen. */
const Timer = ({ deadline }: { readonly deadline: number }) =>
  useContext(ScreenVisible) && <SecondsLeft deadline={deadline} />;

interface HeaderProps {
  /** Absent while the question loads. `deadline` is on the clock of `steadyNow`. */
  readonly time?: { readonly duration: number; readonly deadline: number };
  /** The first item of the right pill. */
  readonly standing: ReactNode;
  readonly learnersCount?: number;
}

export function QuestionHeader({ time, standing, learnersCount }: HeaderProps) {
  useBar('testClock', true);
  return (
    <>
      <QuizGradientBackground style={STYLES.band} />
      <KvView style={STYLES.bar}>
        <AnimatedFillBar isLinear animationDuration={time?.duration} />
      </KvView>
      <KvView style={STYLES.row}>
        <QuizTimerPill>{time && <Timer deadline={time.deadline} />}</QuizTimerPill>
        <QuizTimerPill materialIcon={null}>
          {standing}
          <KvView style={STYLES.divider} />
          <Icon name="person" size="mid" color="white_pure" />
          <H3
            text={String(learnersCount ?? '-')}
            label={`Players: ${learnersCount ?? '-'}`}
            style={ON_BLUE}
          />
        </QuizTimerPill>
      </KvView>
    </>
  );
}

export const HostStanding = ({ quizCode }: { readonly quizCode?: string }) => (
  <>
    <Span bold text="ID" style={STYLES.badge} />
    <H3 text={quizCode} style={ON_BLUE} />
  </>
);

export const CreditsStanding = ({ credits }: { readonly credits?: number }) => (
  <>
    <Coin />
    <H3 text={String(credits ?? '-')} label={`Credits: ${credits ?? '-'}`} style={ON_BLUE} />
  </>
);

export function ImageViewer({ uri, onClose }: { readonly uri: string; readonly onClose: () => void }) {
  const { white } = useKvTheme().colors;
  return (
    <KvView style={[FILL_PARENT, { backgroundColor: white }]}>
      <KvTouchable role="button" aria-label="Close" style={STYLES.close} onPress={onClose}>
        <Icon name="close" color="black" />
      </KvTouchable>
      <KvImage source={{ uri }} resizeMode="contain" style={STYLES.image} />
    </KvView>
  );
}

const STYLES = {
  caption: { position: 'absolute', bottom: T.SPACING_XLARGE, alignSelf: 'center' },
  band: { bottom: 'auto', height: scaledSize(112) },
  bar: { flexDirection: 'row', marginHorizontal: T.SPACING_SMALL, marginTop: T.SPACING_TINY },
  row: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    marginHorizontal: T.SPACING_SMALL,
    marginVertical: T.SPACING_XSMALL,
  },
  seconds: { ...ON_BLUE, ...TABULAR, minWidth: T.SPACING_MEDIUM },
  divider: { width: T.BORDER_WIDTH, height: T.SPACING_SMALL, backgroundColor: T.COLOR_WHITE_GRADIENT },
  badge: {
    ...ON_BLUE,
    paddingHorizontal: T.SPACING_MINIMUM,
    borderRadius: T.BORDER_RADIUS,
    borderWidth: T.BORDER_WIDTH,
    borderColor: T.COLOR_WHITE,
  },
  close: { alignSelf: 'flex-start', padding: T.SPACING_SMALL },
  image: { flex: 1 },
} as const;
