import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import Svg, { Path } from 'react-native-svg';

interface Props {
  readonly color?: string;
  readonly size?: number;
}

export const LabValuesIcon = ({ color = T.COLOR_HEADING, size = T.ICON_SIZE_SMALL }: Props) => (
  <Svg width={size} height={size} viewBox="0 0 24 24">
    <Path
      d="M8.5 3h7M10 3v6.5L4.8 18.6A1.6 1.6 0 0 0 6.2 21h11.6a1.6 1.6 0 0 0 1.4-2.4L14 9.5V3M7 15h10"
      fill="none"
      stroke={color}
      strokeWidth={1.7}
      strokeLinecap="round"
      strokeLinejoin="round"
    />
  </Svg>
);
