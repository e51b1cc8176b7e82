import { AccessibilityInfo } from 'react-native';

let isOn = false;

const set = (isEnabled: boolean) => {
  isOn = isEnabled;
};
AccessibilityInfo.addEventListener('screenReaderChanged', set);
AccessibilityInfo.isScreenReaderEnabled().then(set, () => {});

export const isScreenReaderOn = (): boolean => isOn;
