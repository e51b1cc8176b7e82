/*
 * Draws small scenes as SVG fragments. None opens an `Svg` of its own, so they have to be rendered
 * inside one, and each is centred on x = 80. Colours come from `usePictureColors`, so the scenes
 * follow the light or dark theme. Later shapes cover earlier ones, so the order of the elements is
 * part of the picture.
 */
import { Circle, Path, Rect } from 'react-native-svg';
import { usePictureColors } from './pictureColors';
import { Phone, Star, Writing } from './shapes';

/** A cup and confetti. */
export function Celebration() {
  const { ink, green, greenShade, orange, orangeShade, sign } = usePictureColors();
  return (
    <>
      <Path
        d="M56 52h-13c0 16 6 25 20 27M104 52h13c0 16 -6 25 -20 27"
        fill="none"
        stroke={orangeShade}
        strokeWidth={6.5}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
      <Rect x={74} y={88} width={12} height={20} fill={orangeShade} />
      <Path d="M53 45a4 4 0 0 1 4 -4h46a4 4 0 0 1 4 4v22a27 27 0 0 1 -54 0z" fill={orange} />
      <Star x={80} y={66} scale={1.2} color={sign} />
      <Rect x={57} y={106} width={46} height={15} rx={5} fill={ink} />
      <Rect x={27} y={36} width={10} height={10} rx={2.5} fill={green} transform="rotate(20 32 41)" />
      <Circle cx={128} cy={38} r={5.5} fill={green} />
      <Circle cx={28} cy={86} r={4.5} fill={orange} />
      <Rect x={126} y={82} width={9} height={9} rx={2.5} fill={orange} transform="rotate(-25 130 86)" />
      <Circle cx={58} cy={24} r={4.5} fill={orange} />
      <Rect x={97} y={18} width={9} height={9} rx={2.5} fill={greenShade} transform="rotate(40 101 22)" />
    </>
  );
}

/**
 * The bow's loops mirror each other about x = 80 and meet at y = 60, where the lid begins. The lid
 * reaches down to 60 + 21 = 81 and the box starts at 74, so no gap shows between them. The ribbon
 * comes last because it crosses both.
 */
export function Gift() {
  const { green, greenShade, orange } = usePictureColors();
  return (
    <>
      <Path
        d="M80 60c-4 -20 -30 -26 -32 -11c-1 10 16 13 32 11zM80 60c4 -20 30 -26 32 -11c1 10 -16 13 -32 11z"
        fill="none"
        stroke={orange}
        strokeWidth={8}
        strokeLinejoin="round"
      />
      <Rect x={43} y={74} width={74} height={50} rx={8} fill={green} />
      <Rect x={36} y={60} width={88} height={21} rx={7} fill={greenShade} />
      <Rect x={72} y={60} width={16} height={64} fill={orange} />
    </>
  );
}

/**
 * The shackle's legs end at y = 76, below the body's top edge at 69, so the body must be drawn
 * after them to hide their ends.
 */
export function Locked() {
  const { ink, orange, sign } = usePictureColors();
  return (
    <>
      <Path d="M60 76v-16a20 20 0 0 1 40 0v16" fill="none" stroke={ink} strokeWidth={10} />
      <Rect x={45} y={69} width={70} height={54} rx={11} fill={orange} />
      <Circle cx={80} cy={91} r={7} fill={sign} />
      <Rect x={77} y={92} width={6} height={16} rx={3} fill={sign} />
    </>
  );
}

/**
 * The arrow's head has its tip at 72 + 8 = 80 and 74 - 8 = 66, just where the shaft from 83 ends.
 */
export function AppUpdate() {
  const { green, sign } = usePictureColors();
  return (
    <Phone>
      <Circle cx={80} cy={74} r={18} fill={green} />
      <Path
        d="M80 83v-17M72 74l8 -8l8 8"
        fill="none"
        stroke={sign}
        strokeWidth={5}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
      <Writing x={65} y={105} width={30} />
    </Phone>
  );
}
