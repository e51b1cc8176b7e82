import { Line, Path } from 'react-native-svg';
import { THEME_CONSTANTS as T } from '../primitives/KvPrimitives';

interface Point {
  readonly x: number;
  readonly y: number;
}

interface Props {
  readonly points: readonly Point[];
  /** The index up to which the area is drawn stronger. */
  readonly split: number;
  /** The y of the area's lower edge. */
  readonly base: number;
  readonly color: string;
  readonly grid: { readonly levels: readonly number[]; readonly width: number; readonly color: string };
}

const line = (points: readonly Point[]) =>
  `M${points.map(({ x, y }) => `${x.toFixed(1)} ${y.toFixed(1)}`).join('L')}`;

/** A curve over dashed grid lines, with the area below it in two shades. Goes inside an `Svg`. */
export function SplitCurve({ points, split, base, color, grid }: Props) {
  const area = (part: readonly Point[]) => `${line(part)}V${base}H${part[0]?.x}z`;
  return (
    <>
      {grid.levels.map((y) => (
        <Line key={y} x1={0} x2={grid.width} y1={y} y2={y} stroke={grid.color} strokeDasharray="7.5 7.5" />
      ))}
      <Path d={area(points.slice(0, split + 1))} fill={color} fillOpacity={0.25} />
      <Path d={area(points.slice(split))} fill={color} fillOpacity={0.1} />
      <Path d={line(points)} fill="none" stroke={color} strokeWidth={T.SPACING_DWARF} />
    </>
  );
}
