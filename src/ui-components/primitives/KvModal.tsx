import { useSystemInsets } from '@kovani/platform/ui/SafeArea';
import { DOUBLE_TAP_TIME, TapGuard } from '@kovani/platform/ui/TapGuard';
import { type ComponentProps, useContext, useState } from 'react';
// biome-ignore lint/style/noRestrictedImports: the guard is added here.
import { Modal, View } from 'react-native';
import { ScreenVisible } from '../layout/ScreenVisible';

interface Props extends ComponentProps<typeof Modal> {
  /** It opens beside its button, for the next tap. */
  readonly isMenu?: boolean;
}

/**
 * A full-screen modal. From Android 15 on it also lies under the system's bars, so keep its content clear of them with
 * `ClearOfBars`. With `statusBarTranslucent`, older phones show it under the status bar, too.
 */
export function KvModal({ isMenu, ...props }: Props) {
  const { bottom } = useSystemInsets();
  // Most modals of a screen never open. One that has stays mounted, so that it can fade out.
  const [hasOpened, setOpened] = useState(props.visible !== false);
  if (!hasOpened && props.visible !== false) setOpened(true);
  // A modal is a window of its own, so it would stay above a screen that covers its owner.
  if (!useContext(ScreenVisible) || !hasOpened) return null;
  return (
    <Modal {...props} navigationBarTranslucent={props.statusBarTranslucent && bottom > 0}>
      {props.children}
      {props.visible !== false && <TapGuard time={isMenu ? DOUBLE_TAP_TIME : undefined} />}
    </Modal>
  );
}

/** Spacer that keeps the bottom of a modal clear of the system navigation bar. */
export function NavigationBarSpacer() {
  return <View style={{ height: useSystemInsets().bottom }} />;
}
