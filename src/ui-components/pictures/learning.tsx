/*
 * Draws the study-related pictures as bare shapes in the same 160-unit space as the other
 * illustrations. Each component reads its colours from the theme hook and paints from back to
 * front, so the order of the elements matters. The pencil, calendar, badge and text lines are
 * shared shapes, which keeps the pictures alike.
 */
import { Circle, Path, Rect } from 'react-native-svg';
import { usePictureColors } from './pictureColors';
import { Badge, Calendar, Pencil, Writing } from './shapes';

/** An answer sheet. */
export function Test() {
  const { paper, ink, green, line } = usePictureColors();
  // The marked column for each row, counted from 0. The first row has 1, so its circle at x = 72
  // is green; the last has 2, which marks x = 85 at y = 60 + 3 × 16 = 108.
  const answers = [1, 3, 0, 2];
  return (
    <>
      <Rect x={42} y={28} width={72} height={96} rx={9} fill={paper} />
      <Writing x={54} y={41} width={32} color={ink} />
      {answers.map((answer, row) =>
        [59, 72, 85, 98].map((x, column) => (
          <Circle key={x} cx={x} cy={60 + row * 16} r={4.5} fill={column === answer ? green : line} />
        )),
      )}
      <Pencil x={92} y={118} />
    </>
  );
}

/** A hit target. */
export function Practice() {
  // Rings go from the largest to the smallest, since a larger disc painted later would cover the
  // others. Even positions are green, so the centre, at position 3, is paper-coloured. The arrow's
  // shaft starts exactly there, and the feathers cover its far end.
  const { paper, ink, green, orange } = usePictureColors();
  return (
    <>
      {[46, 35, 24, 12].map((radius, ring) => (
        <Circle key={radius} cx={76} cy={85} r={radius} fill={ring % 2 === 0 ? green : paper} />
      ))}
      <Path d="M76 85l40 -40" stroke={ink} strokeWidth={6} strokeLinecap="round" />
      <Path
        d="M111 50v-13l13 -13v13h13l-13 13z"
        fill={orange}
        stroke={orange}
        strokeWidth={3}
        strokeLinejoin="round"
      />
    </>
  );
}

/** Books under a graduate's cap. */
export function Syllabus() {
  // The pages of the lower book reach its right edge and those of the upper book its left edge, so
  // the spines face opposite ways. The lower part of the cap is drawn before the board, which
  // hides its top.
  const { paper, ink, green, greenShade, orange } = usePictureColors();
  return (
    <>
      <Rect x={34} y={101} width={92} height={21} rx={6} fill={green} />
      <Rect x={48} y={105.5} width={78} height={12} fill={paper} />
      <Rect x={42} y={80} width={78} height={21} rx={6} fill={orange} />
      <Rect x={42} y={84.5} width={64} height={12} fill={paper} />
      <Path d="M57 50v18c0 7 10 12 23 12s23 -5 23 -12v-18z" fill={greenShade} />
      <Path d="M80 28l44 18l-44 18l-44 -18z" fill={ink} stroke={ink} strokeWidth={3} strokeLinejoin="round" />
      <Path d="M116 50v17" stroke={orange} strokeWidth={4} />
      <Circle cx={116} cy={70} r={5.5} fill={orange} />
    </>
  );
}

/** An educator on a screen. */
export function LiveClass() {
  // The stand comes first, so the screen overlaps its upper end. The inner panel leaves a frame of
  // 7 units, and the shoulders are a half disc whose flat side lies on the panel's lower edge, 43
  // + 62 = 105.
  const { paper, ink, green, orange } = usePictureColors();
  return (
    <>
      <Rect x={73} y={108} width={14} height={12} fill={ink} />
      <Rect x={56} y={118} width={48} height={7} rx={3.5} fill={ink} />
      <Rect x={26} y={36} width={108} height={76} rx={10} fill={ink} />
      <Rect x={33} y={43} width={94} height={62} rx={5} fill={paper} />
      <Circle cx={62} cy={69} r={11.5} fill={orange} />
      <Path d="M41 105a21 21 0 0 1 42 0z" fill={green} />
      <Circle cx={115} cy={55} r={5} fill={orange} />
      <Writing x={91} y={69} width={28} />
      <Writing x={91} y={80} width={18} />
      <Writing x={91} y={91} width={28} />
    </>
  );
}

export function Notes() {
  // The darker strip is the spine. Its left corners have the same radius of 9 as the cover, so it
  // does not stick out at the rounding.
  const { paper, green, greenShade } = usePictureColors();
  return (
    <>
      <Rect x={44} y={30} width={70} height={94} rx={9} fill={green} />
      <Path d="M58 30v94h-5a9 9 0 0 1 -9 -9v-76a9 9 0 0 1 9 -9z" fill={greenShade} />
      <Rect x={68} y={44} width={36} height={24} rx={4} fill={paper} />
      <Writing x={74} y={50} width={24} />
      <Writing x={74} y={58} width={14} />
      <Pencil x={92} y={118} />
    </>
  );
}

/**
 * Shares its calendar with `AddedToPlan`, so swapping one for the other changes just the badge.
 */
export function AddToPlan() {
  const { orange } = usePictureColors();
  return (
    <>
      <Calendar />
      <Badge sign="plus" color={orange} />
    </>
  );
}

export function AddedToPlan() {
  const { green } = usePictureColors();
  return (
    <>
      <Calendar />
      <Badge sign="check" color={green} />
    </>
  );
}
