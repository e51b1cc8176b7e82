import { useSystemInsets } from '@kovani/platform/ui/SafeArea';
import { TapGuard } from '@kovani/platform/ui/TapGuard';
import { type ComponentProps, useContext, useState } from 'react';
// biome-ignore lint/style/noRestrictedImports: the guard is added here.
import { Modal, View } from 'react-native';
import { ScreenVisible } from '../layout/ScreenVisible';

/**
 * A full-screen modal. From Android 15 on it also lies under the system's bars, so keep its content clear of them with
 * `ClearOfBars`. With `statusBarTranslucent`, older phones show it under the status bar, too.
 */
export function KvModal(props: ComponentProps<typeof Modal>) {
  const { bottom } = useSystemInsets();
  // Most modals of a screen never open. One that has stays mounted, so that it can fade out.
  const [hasOpened, setOpened] = useState(props.visible !== false);
  if (!hasOpened && props.visible !== false) setOpened(true);
  // A modal is a window of its own, so it would stay above a screen that covers its owner.
  if (!useContext(ScreenVisible) || !hasOpened) return null;
  return (
    <Modal {...props} navigationBarTranslucent={props.statusBarTranslucent && bottom > 0}>
      {props.children}
      {props.visible !== false && <TapGuard />}
    </Modal>
  );
}

/** Spacer that keeps the bottom of a modal clear of the system navigation bar. */
export function NavigationBarSpacer() {
  return <View style={{ height: useSystemInsets().bottom }} />;
}
