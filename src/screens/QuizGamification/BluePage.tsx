import { QuizGradientBackground } from '@kovani/app/components/liveQuiz/QuizGradientBackground';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import type { ReactNode } from 'react';

/** The colour of the header of the live screens, for the status bar. */
export const QUIZ_BLUE = T.COLOR_BLUE_VARIANT;

interface PageProps {
  readonly background?: ReactNode;
  readonly children?: ReactNode;
}

/** A screen on the blue gradient. */
export const BluePage = ({ background = <QuizGradientBackground />, children }: PageProps) => (
  <ScreenWrapper statusBarColor={QUIZ_BLUE}>
    {background}
    {children}
  </ScreenWrapper>
);

/** The buttons at the bottom of a screen, side by side. */
export const Footer = ({ children }: { readonly children: ReactNode }) => (
  <KvView style={sheets(useKvTheme()).footer}>{children}</KvView>
);

export const GROWS = { flex: 1 } as const;

const sheets = themedSheets((colors) => ({
  footer: {
    flexDirection: 'row',
    gap: T.SPACING_XSMALL,
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_XSMALL,
    borderTopWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
    backgroundColor: colors.bg,
  },
}));
