/*
 * Paints figures that are already outlined as SVG. SketchView cuts the list into groups, each
 * group hands its figures to a memoised view, and that view draws a path or an image with the
 * erased parts masked out. Coordinates are in board units: the view box stretches to the parent
 * without keeping its proportions. Re-rendering is decided by identity, so a changed figure has to
 * arrive as a new object in a new list; one altered in place would stay on the screen as it was.
 */
import { memo, type ReactNode, useId } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Circle, G, Image, Mask, Path, Rect } from 'react-native-svg';
import type { Figure, Pointer } from './Board';
import { BOARD_WIDTH, grow, IDENTITY, type Matrix, toBoard } from './geometry';

const DEFAULT_DASHES = [10, 8];
const POINTER_COLOR = '#F0352B';
/** Leaves room for an arrow's head, which reaches beyond the box of its ends. */
const MASK_MARGIN = 20;
/** A change renders the groups that it touches, so it costs about the same however full the slide is. */
const GROUP_SIZE = 100;

/**
 * Compares by reference, so an equal matrix that isn't the shared IDENTITY object still gets a
 * transform, which is harmless.
 */
const toTransform = (matrix: Matrix) => (matrix === IDENTITY ? undefined : `matrix(${matrix.join(' ')})`);

function Ink({ object, outline: { d, box }, width }: Pick<Figure, 'object' | 'outline' | 'width'>) {
  const { imgSrc, strokeColor, dashConfig } = object;
  if (!d) return imgSrc ? <Image {...box} href={imgSrc} preserveAspectRatio="none" /> : null;
  // An empty dashConfig asks for the default dashes, 10 drawn and 8 skipped, while a missing one
  // leaves the line solid.
  const dashes = dashConfig?.length === 0 ? DEFAULT_DASHES : dashConfig;
  return <Path d={d} stroke={strokeColor} strokeWidth={width} strokeDasharray={dashes?.join(' ')} />;
}

const FigureView = memo(function FigureView({ matrix, cuts, ...ink }: Omit<Figure, 'key'>) {
  // React's ids contain punctuation, which is stripped so that the id can stand inside url(#...).
  const maskId = `cut${useId().replace(/\W/g, '')}`;
  if (cuts.length === 0 && matrix === IDENTITY) return <Ink {...ink} />;
  // The stroke reaches past the outline's box, and whatever lies outside the mask's area isn't
  // painted. A line of width 4 therefore grows the box by 24.
  const area = grow(ink.outline.box, ink.width + MASK_MARGIN);
  return (
    <G transform={toTransform(matrix)}>
      {cuts.length > 0 && (
        <Mask id={maskId} maskUnits="userSpaceOnUse" {...area}>
          <Rect {...area} fill="#fff" />
          {cuts.map(({ id, d, width, matrix: placement }) => (
            <Path
              key={id}
              d={d}
              fill="none"
              stroke="#000"
              strokeWidth={width}
              strokeLinecap="round"
              strokeLinejoin="round"
              transform={toTransform(placement)}
            />
          ))}
        </Mask>
      )}
      <G mask={cuts.length > 0 ? `url(#${maskId})` : undefined}>
        <Ink {...ink} />
      </G>
    </G>
  );
});

interface FigureProps {
  readonly figures: readonly Figure[];
}

/**
 * groupsOf makes new arrays at each render, so the default comparison would find every group
 * changed. This one compares the figures inside, in order.
 */
const FigureGroup = memo(
  function FigureGroup({ figures }: FigureProps) {
    return (
      <G>
        {figures.map(({ key, ...figure }) => (
          <FigureView key={key} {...figure} />
        ))}
      </G>
    );
  },
  (shown, { figures }) =>
    shown.figures.length === figures.length && shown.figures.every((figure, at) => figure === figures[at]),
);

/**
 * 250 figures give groups of 100, 100 and 50, and a figure added at the end touches only the last
 * group. Removing an early one shifts the groups after it, which then render again.
 */
function groupsOf(figures: readonly Figure[]): readonly (readonly Figure[])[] {
  return Array.from({ length: Math.ceil(figures.length / GROUP_SIZE) }, (_, group) =>
    figures.slice(group * GROUP_SIZE, (group + 1) * GROUP_SIZE),
  );
}

interface SketchProps extends FigureProps {
  /** In board units. */
  readonly height: number;
  readonly testID?: string;
  readonly children?: ReactNode;
}

/** Paints figures over the whole of its parent. */
export const SketchView = memo(function SketchView({ figures, height, testID, children }: SketchProps) {
  return (
    <View style={styles.layer} testID={testID}>
      <Svg width="100%" height="100%" viewBox={`0 0 ${BOARD_WIDTH} ${height}`} preserveAspectRatio="none">
        <G fill="none" strokeLinecap="round" strokeLinejoin="round">
          {groupsOf(figures).map((group, at) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a group is its place in the drawing
            <FigureGroup key={at} figures={group} />
          ))}
        </G>
        {children}
      </Svg>
    </View>
  );
});

interface PointerProps {
  readonly pointer: Pointer;
  readonly height: number;
  readonly canvasScale: number;
}

/** Keeps its size on the screen however far the educator zooms in. */
export function PointerView({ pointer, height, canvasScale }: PointerProps) {
  const { x, y } = toBoard(pointer, height);
  // The parent is already scaled by canvasScale, so the division cancels it: at a zoom of 2 a
  // radius of 7 becomes 3.5.
  const radius = (pointer.isPen ? 4 : 7) / canvasScale;
  return (
    <Circle
      cx={x}
      cy={y}
      r={radius}
      fill={POINTER_COLOR}
      stroke={POINTER_COLOR}
      strokeOpacity={0.25}
      strokeWidth={radius * 1.6}
    />
  );
}

const styles = StyleSheet.create({ layer: { ...StyleSheet.absoluteFill, pointerEvents: 'none' } });
