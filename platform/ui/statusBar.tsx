import { StatusBar } from 'react-native';
import type { DeviceStatusBarProps } from '../types';

export type { DeviceStatusBarProps } from '../types';

/** Configures the status bar while mounted. */
export function DeviceStatusBar({ color, content = 'light', hidden }: DeviceStatusBarProps) {
  return <StatusBar backgroundColor={color} barStyle={`${content}-content`} hidden={hidden} />;
}
