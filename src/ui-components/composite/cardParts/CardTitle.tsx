/*
 * Shows a card's title on at most two lines, ending longer text with an ellipsis.
 */
import type { StyleProp, TextStyle } from 'react-native';
import { Title } from '../../primitives/texts';

interface Props {
  readonly text: string | undefined;
  readonly style?: StyleProp<TextStyle>;
}

export const CardTitle = ({ text, style }: Props) => (
  <Title text={text} numberOfLines={2} ellipsizeMode="tail" style={style} />
);
