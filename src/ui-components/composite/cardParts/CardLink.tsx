import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { type EventProps, KvTouchable } from '../../primitives/KvPrimitives';

interface Props {
  /** The card's analytics props, if it reports taps. */
  readonly card?: EventProps;
  readonly onPress: () => void;
  readonly style?: StyleProp<ViewStyle>;
  readonly children: ReactNode;
}

/** Makes the whole card tappable, apart from its own buttons. */
export const CardLink = ({ card, ...touchable }: Props) => (
  <KvTouchable
    accessibilityRole="link"
    uiKey={card?.uiKey}
    eventData={card?.eventData}
    eventRedirection={card?.eventRedirection}
    {...touchable}
  />
);
