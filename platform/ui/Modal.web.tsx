import { type ComponentProps, useContext } from 'react';
import { Modal as WebModal } from 'react-native-web';
import { VirtualizedListContext } from 'react-native-web/dist/vendor/react-native/VirtualizedList/VirtualizedListContext.js';

/** Refuses what only fails on a phone: Android closes a modal when the list row that renders it leaves the window. */
export function Modal(props: ComponentProps<typeof WebModal>) {
  if (useContext(VirtualizedListContext)) throw new Error('A modal in a list belongs in a Portal');
  return <WebModal {...props} />;
}
