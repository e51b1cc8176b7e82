import { requireNativeComponent, StyleSheet, UIManager, View, type ViewProps } from 'react-native';
import type { GreenScreenProps } from './videoProps';

const HOST_VIEW = 'GreenScreenView';

const HostView = UIManager.hasViewManagerConfig(HOST_VIEW)
  ? requireNativeComponent<ViewProps & { readonly enabled: boolean }>(HOST_VIEW)
  : undefined;

/** Removes the green background of the video inside. A host without the view shows the video as it is. */
export function GreenScreen({ isOn, children }: GreenScreenProps) {
  if (!HostView) return <View style={StyleSheet.absoluteFill}>{children}</View>;
  return (
    <HostView enabled={isOn} style={StyleSheet.absoluteFill}>
      {children}
    </HostView>
  );
}
