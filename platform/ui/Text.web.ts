import { type ComponentProps, createElement } from 'react';
import { Text as WebText } from 'react-native-web';

/** As on Android, a text begins at the left unless it says otherwise, also one that runs from the right. */
export const Text = ({ style, ...text }: ComponentProps<typeof WebText>) =>
  createElement(WebText, { ...text, style: [FROM_LEFT, style] });

const FROM_LEFT = { textAlign: 'left' } as const;
