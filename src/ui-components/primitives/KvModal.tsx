import { useSystemInsets } from '@kovani/platform/ui/SafeArea';
import type { ComponentProps } from 'react';
import { Modal, View } from 'react-native';

/** A full-screen modal; with `statusBarTranslucent` it covers the same area as the app's window. */
export function KvModal(props: ComponentProps<typeof Modal>) {
  const { bottom } = useSystemInsets();
  return <Modal {...props} navigationBarTranslucent={props.statusBarTranslucent && bottom > 0} />;
}

/** Spacer that keeps the bottom of a modal clear of the system navigation bar. */
export function NavigationBarSpacer() {
  return <View style={{ height: useSystemInsets().bottom }} />;
}
