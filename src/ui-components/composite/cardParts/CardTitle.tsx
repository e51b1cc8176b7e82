import type { StyleProp, TextStyle } from 'react-native';
import { Title } from '../../primitives/texts';

/** Shown for a record without a name, whose card can still be opened. */
export const UNTITLED = 'Untitled';

interface Props {
  readonly text: string | undefined;
  readonly style?: StyleProp<TextStyle>;
}

export const CardTitle = ({ text, style }: Props) => (
  <Title text={text || UNTITLED} numberOfLines={2} ellipsizeMode="tail" style={style} />
);
