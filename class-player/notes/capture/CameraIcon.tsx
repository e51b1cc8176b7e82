import { circle } from '@kovani/class-player/kit/Illustration';
import Svg, { Path } from 'react-native-svg';

const BODY =
  'M4 7.5h3.5l1.5-2.5h6l1.5 2.5h3.5a1 1 0 0 1 1 1v9.5a1 1 0 0 1-1 1h-16a1 1 0 0 1-1-1v-9.5a1 1 0 0 1 1-1z';

export function CameraIcon({ size, color }: { readonly size: number; readonly color: string }) {
  return (
    <Svg aria-hidden width={size} height={size} viewBox="0 0 24 24">
      <Path
        d={BODY + circle(12, 13, 3.2)}
        fill="none"
        stroke={color}
        strokeWidth={1.7}
        strokeLinejoin="round"
      />
    </Svg>
  );
}
