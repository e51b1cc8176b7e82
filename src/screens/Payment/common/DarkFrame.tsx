import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvKeyboardAvoidingView,
  KvScrollView,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2 } from '@kovani/app/ui-components/primitives/texts';
import type { ReactNode } from 'react';
import { type CodeEntry, DarkCodeBlock } from './CodeBlock';
import { DARK } from './darkColors';
import { KeyboardShade, useIsKeyboardShown } from './keyboard';

interface Props {
  readonly title: string;
  readonly closeIcon: 'close' | 'arrow-back';
  readonly onClose: () => void;
  readonly background?: ReactNode;
  readonly code: CodeEntry | undefined;
  /** Hidden while the keyboard is up. */
  readonly bottomBar?: ReactNode;
  readonly children: ReactNode;
}

/** A black screen with scrolling content above a code field. */
export function DarkFrame({ title, closeIcon, onClose, background, code, bottomBar, children }: Props) {
  const isKeyBoardShown = useIsKeyboardShown();
  return (
    <ScreenWrapper statusBarColor={DARK.ground} style={styles.screen}>
      {background}
      <KvView style={styles.header}>
        <KvTouchable
          aria-label={closeIcon === 'close' ? 'Close' : 'Back'}
          onPress={onClose}
          style={styles.close}
        >
          <Icon kvIcon name={closeIcon} color={DARK.text} />
        </KvTouchable>
        <H2 isPageTitle text={title} style={styles.title} />
      </KvView>
      <KvKeyboardAvoidingView>
        <KvView style={styles.body}>
          <KvScrollView
            showsVerticalScrollIndicator={false}
            keyboardDismissMode="on-drag"
            keyboardShouldPersistTaps="handled"
            contentContainerStyle={styles.content}
          >
            {children}
          </KvScrollView>
          {isKeyBoardShown && <KeyboardShade opacity={0.8} />}
        </KvView>
        {code && <DarkCodeBlock entry={code} isKeyBoardShown={isKeyBoardShown} />}
        {!isKeyBoardShown && bottomBar}
      </KvKeyboardAvoidingView>
    </ScreenWrapper>
  );
}

const styles = {
  screen: { backgroundColor: DARK.ground },
  header: { flexDirection: 'row', alignItems: 'center', paddingRight: T.SPACING_SMALL },
  close: { padding: T.SPACING_SMALL },
  title: { color: DARK.text, paddingVertical: T.SPACING_TINY },
  body: { flex: 1 },
  content: { padding: T.SPACING_SMALL, paddingTop: T.SPACING_MINIMUM, gap: T.SPACING_SMALL },
} as const;
