import { usePhoneBars } from '@kovani/platform/ui/SafeArea';
import type { ComponentProps } from 'react';
import { Modal, View } from 'react-native';

/** A layer over the whole app; with `statusBarTranslucent` it covers what the app's own window covers. */
export function KvModal(props: ComponentProps<typeof Modal>) {
  const { bottom } = usePhoneBars();
  return <Modal {...props} navigationBarTranslucent={props.statusBarTranslucent && bottom > 0} />;
}

/** Keeps the foot of such a layer clear of the phone's navigation bar. */
export function NavigationBarRoom() {
  return <View style={{ height: usePhoneBars().bottom }} />;
}
