import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { type EventProps, KvTouchable } from '../../primitives/KvPrimitives';

interface Props {
  /** The properties of a card that reports its taps. */
  readonly card?: EventProps;
  readonly onPress: () => void;
  readonly style?: StyleProp<ViewStyle>;
  readonly children: ReactNode;
}

/** The whole of a card: a tap beside its buttons opens what it shows. */
export const CardLink = ({ card, ...touchable }: Props) => (
  <KvTouchable
    accessibilityRole="link"
    uiKey={card?.uiKey}
    eventData={card?.eventData}
    eventRedirection={card?.eventRedirection}
    {...touchable}
  />
);
