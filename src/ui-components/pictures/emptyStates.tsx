/*
 * Draws the pictures for screens with nothing to show or with a failed request. Each component
 * returns bare shapes, which need a surrounding `Svg`; `Picture` supplies one with 160 × 160
 * units. Shapes are painted in order, so later ones cover earlier ones. Several pictures use this
 * to put a rim in the background colour around a front object, which separates it from what lies
 * behind.
 */
import { Circle, G, Path, Rect } from 'react-native-svg';
import { usePictureColors } from './pictureColors';
import { Badge, Calendar, GAP, Writing } from './shapes';

export function NoInternet() {
  // Three circles and a rectangle merge into one cloud. The outer circles and the rectangle all
  // end at y = 110, which makes the base flat. On it, two arcs and a dot form the signal sign,
  // with the outer arc in the muted colour.
  const { paper, line, green, orange } = usePictureColors();
  return (
    <>
      <Circle cx={50} cy={90} r={20} fill={paper} />
      <Circle cx={78} cy={72} r={30} fill={paper} />
      <Circle cx={110} cy={86} r={24} fill={paper} />
      <Rect x={50} y={80} width={60} height={30} fill={paper} />
      <G fill="none" strokeWidth={7} strokeLinecap="round">
        <Path d="M58 77a31 31 0 0 1 44 0" stroke={line} />
        <Path d="M68 88a17 17 0 0 1 24 0" stroke={green} />
      </G>
      <Circle cx={80} cy={99} r={5} fill={green} />
      <Badge sign="cross" color={orange} />
    </>
  );
}

/** A server with a plaster. */
export function ServerError() {
  // The units are 27 high and 31 apart, which leaves 4 between them, and the middle one has the
  // orange lamp. The plaster's parts are placed around its own centre, so the group's single
  // rotation tilts the pad and its four dots together.
  const { background, paper, green, orange, orangeShade, sign } = usePictureColors();
  return (
    <>
      {[36, 67, 98].map((y) => (
        <G key={y} y={y}>
          <Rect x={38} width={84} height={27} rx={8} fill={paper} />
          <Circle cx={53} cy={13.5} r={4.5} fill={y === 67 ? orange : green} />
          <Writing x={66} y={11} width={42} />
        </G>
      ))}
      <G x={100} y={74} rotation={-38}>
        <Rect x={-30} y={-10.5} width={60} height={21} rx={10.5} stroke={background} strokeWidth={GAP} />
        <Rect x={-30} y={-10.5} width={60} height={21} rx={10.5} fill={orange} />
        <Rect x={-10.5} y={-10.5} width={21} height={21} fill={orangeShade} />
        {[-4, 4].map((x) => [-4, 4].map((y) => <Circle key={y} cx={x} cy={y} r={1.8} fill={sign} />))}
      </G>
    </>
  );
}

/** A magnifying glass over a page. */
export function NoResults() {
  // The filled background circle hides the page under the lens, and its wider stroke leaves a
  // margin of `GAP` around the rim. The handle comes before the rim, which covers its inner end.
  const { background, paper, green, orange, ink } = usePictureColors();
  return (
    <>
      <Rect x={40} y={30} width={68} height={90} rx={9} fill={paper} />
      <Writing x={52} y={44} width={30} color={green} />
      <Writing x={52} y={58} width={44} />
      <Writing x={52} y={70} width={36} />
      <Writing x={52} y={82} width={44} />
      <Circle cx={98} cy={90} r={23} fill={background} stroke={background} strokeWidth={7 + 2 * GAP} />
      <Path d="M116 108l14 14" stroke={orange} strokeWidth={11} strokeLinecap="round" />
      <Circle cx={98} cy={90} r={23} fill="none" stroke={ink} strokeWidth={7} />
      <Path d="M86 85a14 14 0 0 1 8 -8" fill="none" stroke={paper} strokeWidth={5} strokeLinecap="round" />
    </>
  );
}

/** Rows that fade away. */
export function EmptyList() {
  // The three opacities belong to the rows by index, so another row needs another value. Only the
  // first, fully opaque row has a green dot.
  const { paper, green, line } = usePictureColors();
  return (
    <>
      {[34, 66, 98].map((y, index) => (
        <G key={y} y={y} opacity={[1, 0.65, 0.35][index]}>
          <Rect x={34} width={92} height={27} rx={8} fill={paper} />
          <Circle cx={49} cy={13.5} r={7} fill={index === 0 ? green : line} />
          <Writing x={64} y={6.5} width={48} />
          <Writing x={64} y={15.5} width={30} />
        </G>
      ))}
    </>
  );
}

/** A shelf with few books. */
export function EmptyLibrary() {
  // The upright books end at y = 114, the top of the shelf. The third turns around its lower right
  // corner, so its lower left one dips 18 × sin 15°, about 4.7 units, below that line. The shelf
  // is 8 thick and drawn last, so it hides the corner.
  const { ink, green, greenShade, orange, sign } = usePictureColors();
  return (
    <>
      <Rect x={38} y={52} width={21} height={62} rx={4} fill={green} />
      <Rect x={38} y={64} width={21} height={5} fill={sign} />
      <Rect x={61} y={40} width={18} height={74} rx={4} fill={greenShade} />
      <Rect x={61} y={96} width={18} height={5} fill={sign} />
      <G x={102} y={114} rotation={-15}>
        <Rect x={-18} y={-64} width={18} height={64} rx={4} fill={orange} />
        <Rect x={-18} y={-52} width={18} height={5} fill={sign} />
      </G>
      <Rect x={26} y={114} width={108} height={8} rx={4} fill={ink} />
    </>
  );
}

/** A calendar and a cup of tea. */
export function NoClasses() {
  const { background, orange, orangeShade } = usePictureColors();
  // Used twice: first in the background colour with a stroke of 2 × `GAP`, half of which falls
  // outside the outline and clears a margin over the calendar. The orange cup then covers the
  // inner half of the handle, a full ring centred on the cup's edge.
  const cup = 'M-20 -14h40v10a18 18 0 0 1 -18 18h-4a18 18 0 0 1 -18 -18z';
  return (
    <>
      <Calendar />
      <G x={112} y={108}>
        <Path d={cup} fill={background} stroke={background} strokeWidth={2 * GAP} strokeLinejoin="round" />
        <Circle cx={20} cy={-3} r={7.5} fill="none" stroke={orangeShade} strokeWidth={5} />
        <Path d={cup} fill={orange} />
      </G>
    </>
  );
}
