import { LinearGradientView } from '@kovani/platform/ui/linearGradient';
import type { StyleProp, ViewStyle } from 'react-native';
import { FILL_PARENT } from './quizStyles';

const COLORS = ['#2975E0', '#2E85FF'];

export const QuizGradientBackground = ({ style }: { readonly style?: StyleProp<ViewStyle> }) => (
  <LinearGradientView colors={COLORS} style={[FILL_PARENT, style]} />
);
