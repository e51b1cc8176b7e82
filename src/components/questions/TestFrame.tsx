import type { QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import { useBar } from '@kovani/app/screen-frame/visibleBars';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvKeyboardAvoidingView,
  KvScrollView,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2 } from '@kovani/app/ui-components/primitives/texts';
import { shorten } from '@kovani/platform/text/characters';
import { type ComponentRef, type ReactNode, useEffect, useRef } from 'react';

interface Props {
  readonly questions: readonly QuizQuestion[];
  readonly slideIndex: number;
  readonly clock: ReactNode;
  readonly onTitlePress: () => void;
  readonly headerRight?: ReactNode;
  /** Shown above the footer. */
  readonly notice?: ReactNode;
  /** Buttons of the size "fullWidth". */
  readonly footer: ReactNode;
  readonly children: ReactNode;
}

/** The page of a running test: clock, header, the scrolling question and the footer. */
export function TestFrame({
  questions,
  slideIndex,
  clock,
  onTitlePress,
  headerRight,
  notice,
  footer,
  children,
}: Props) {
  const styles = sheets(useKvTheme());
  useBar('testClock', Boolean(clock));
  const scrollRef = useRef<ComponentRef<typeof KvScrollView>>(null);
  const title = questions[slideIndex]?.section?.title || `${slideIndex + 1} of ${questions.length}`;
  // biome-ignore lint/correctness/useExhaustiveDependencies: every question starts at its top.
  useEffect(() => scrollRef.current?.scrollTo({ y: 0, animated: false }), [slideIndex]);
  return (
    <ScreenWrapper hideToolbar>
      <KvKeyboardAvoidingView style={styles.page}>
        {clock}
        <KvView style={styles.header}>
          <KvTouchable testId="test_section_dropdown" style={styles.title} onPress={onTitlePress}>
            <H2 text={shorten(title, 20, 18)} numberOfLines={1} style={styles.text} />
            <Icon kvIcon name="arrow-drop-down" color="heading" />
          </KvTouchable>
          {headerRight}
        </KvView>
        <KvScrollView ref={scrollRef} keyboardShouldPersistTaps="handled">
          {children}
        </KvScrollView>
        {notice}
        <KvView style={styles.footer}>
          <ButtonRow>{footer}</ButtonRow>
        </KvView>
      </KvKeyboardAvoidingView>
    </ScreenWrapper>
  );
}

const sheets = themedSheets((colors) => {
  const bar = {
    paddingHorizontal: T.SPACING_SMALL,
    borderColor: colors.dividerLight,
    backgroundColor: colors.cardBg,
  };
  return {
    page: { flex: 1, backgroundColor: colors.bg },
    header: {
      ...bar,
      flexDirection: 'row',
      alignItems: 'center',
      gap: T.SPACING_TINY,
      borderBottomWidth: T.BORDER_WIDTH,
    },
    title: { flex: 1, flexDirection: 'row', alignItems: 'center', height: T.SPACING_XXLARGE },
    text: { flexShrink: 1 },
    footer: { ...bar, paddingVertical: T.SPACING_XSMALL, borderTopWidth: T.BORDER_WIDTH },
  };
});
