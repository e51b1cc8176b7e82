import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import Svg, { Circle, Path } from 'react-native-svg';

export const Coin = ({ size = T.ICON_SIZE_MID }: { readonly size?: number }) => (
  <Svg aria-hidden width={size} height={size} viewBox="0 0 16 16">
    <Circle cx={8} cy={8} r={8} fill="#F5A623" />
    <Circle cx={8} cy={8} r={5.8} fill="#FFCF5C" />
    <Path d="M8 4.4l1.1 2.3 2.5.3-1.8 1.7.4 2.5L8 10l-2.2 1.2.4-2.5L4.4 7l2.5-.3z" fill="#C97A06" />
  </Svg>
);
