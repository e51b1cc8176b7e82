import { StatusBar } from 'react-native';
import type { DeviceStatusBarProps } from '../types';

/** Configures the status bar while mounted. */
export function DeviceStatusBar({ color, content = 'light', hidden }: DeviceStatusBarProps) {
  return <StatusBar backgroundColor={color} barStyle={`${content}-content`} hidden={hidden} />;
}

/** Shows the status bar, even if another component hid it. */
export function showStatusBar(): void {
  StatusBar.setHidden(false, 'none');
}
