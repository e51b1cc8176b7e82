/*
 * Builds short animated scenes from stacked layers that share one `progress` value. Each scene
 * hands its props on to `Layer`, which turns keyframe tracks into opacity and transform styles and
 * lays its own `Svg` over the parent. Nothing here starts or times the animation: the caller
 * drives `progress`, and the table at the end offers a default duration for each scene. Because
 * tracks use fractions of the progress, a different duration stretches a whole scene evenly.
 */
import type { ComponentType, ReactNode } from 'react';
import type { Animated } from 'react-native';
import Svg, { Circle, G, Path, Rect } from 'react-native-svg';
import { KvAnimatedView, KvStyleSheet } from '../primitives/KvPrimitives';
import { usePictureColors } from './pictureColors';
import { Star } from './shapes';

/** A scene fills its parent, a square of `size`. */
interface SceneProps {
  /** Runs from 0 to 1. */
  readonly progress: Animated.Value;
  readonly size: number;
}

export interface PictureAnimation {
  readonly Scene: ComponentType<SceneProps>;
  /** Default duration in milliseconds. */
  readonly duration: number;
}

/** Keyframes. */
type Track = readonly (readonly [progress: number, value: number])[];

interface LayerProps extends SceneProps {
  readonly opacity?: Track;
  readonly scale?: Track;
  /** In degrees. */
  readonly turn?: Track;
  /** As a fraction of the size. */
  readonly x?: Track;
  /**
   * Positive values move the layer down.
   */
  readonly y?: Track;
  readonly children: ReactNode;
}

/**
 * The resting tracks have two keyframes because an interpolation needs at least two points.
 */
const STILL: Track = [
  [0, 0],
  [1, 0],
];
const FULL: Track = [
  [0, 1],
  [1, 1],
];

/** Shapes animated together on a 100×100 canvas, using the native driver. */
function Layer({ progress, size, children, ...tracks }: LayerProps) {
  // A track left out keeps the layer opaque, at its natural size and in place, so a scene lists
  // only what moves.
  const { opacity = FULL, scale = FULL, turn = STILL, x = STILL, y = STILL } = tracks;
  // Splits a track into the two parallel lists that `interpolate` takes, so keyframes must be in
  // ascending order of progress. Clamping holds the first value before the track starts and the
  // last one after it ends; without it, values would run on past both ends. `write` adds the unit,
  // as in `30deg`.
  const follow = <Value extends string | number>(track: Track, write: (value: number) => Value) =>
    progress.interpolate({
      inputRange: track.map(([at]) => at),
      outputRange: track.map(([, value]) => write(value)),
      extrapolate: 'clamp',
    });
  // The shifts come first, so turning and scaling do not bend or stretch them. For a `size` of
  // 200, an `x` of -0.05 moves the layer 10 points to the left.
  const transform = [
    { translateX: follow(x, (value) => value * size) },
    { translateY: follow(y, (value) => value * size) },
    { rotate: follow(turn, (value) => `${value}deg`) },
    { scale: follow(scale, (value) => value) },
  ];
  return (
    <KvAnimatedView
      style={[KvStyleSheet.absoluteFill, { opacity: follow(opacity, (value) => value), transform }]}
    >
      <Svg width={size} height={size} viewBox="0 0 100 100">
        {children}
      </Svg>
    </KvAnimatedView>
  );
}

/**
 * Grows from nothing, overshoots, dips and settles. `popUp(0.2)` reaches 1.14 at 0.4, 0.96 at 0.5
 * and 1 at 0.58. A start above 0.62 would leave the last keyframe beyond the end of the progress.
 */
const popUp = (start: number): Track => [
  [start, 0],
  [start + 0.2, 1.14],
  [start + 0.3, 0.96],
  [start + 0.38, 1],
];

const SHAKE: Track = [
  [0.5, 0],
  [0.56, -0.05],
  [0.64, 0.05],
  [0.72, -0.03],
  [0.8, 0.02],
  [0.86, 0],
];

interface VerdictProps extends SceneProps {
  readonly color: string;
  readonly sign: string;
  /**
   * Passed on to all three layers with the rest of the scene, so ring, disc and symbol shake as
   * one.
   */
  readonly x?: Track;
}

/** A symbol on a disc that pops up and emits a ring. */
function Verdict({ color, sign, ...scene }: VerdictProps) {
  // The first layer is the ring: a full disc hidden behind the main one until it outgrows it. At
  // scale 1.35 its radius is 34 × 1.35 = 45.9, still within the canvas, and by then it has faded
  // out.
  const colors = usePictureColors();
  return (
    <>
      <Layer
        {...scene}
        scale={[
          [0.15, 0.7],
          [0.6, 1.35],
        ]}
        opacity={[
          [0.15, 0],
          [0.2, 0.4],
          [0.6, 0],
        ]}
      >
        <Circle cx={50} cy={50} r={34} fill={color} />
      </Layer>
      <Layer {...scene} scale={popUp(0)}>
        <Circle cx={50} cy={50} r={34} fill={color} />
      </Layer>
      <Layer {...scene} scale={popUp(0.2)}>
        <Path
          d={sign}
          fill="none"
          stroke={colors.sign}
          strokeWidth={8}
          strokeLinecap="round"
          strokeLinejoin="round"
        />
      </Layer>
    </>
  );
}

function Correct(scene: SceneProps) {
  return <Verdict {...scene} color={usePictureColors().green} sign="M35 51l10 10l20 -21" />;
}

function Wrong(scene: SceneProps) {
  return <Verdict {...scene} color={usePictureColors().red} sign="M39 39l22 22M61 39l-22 22" x={SHAKE} />;
}

function Missing(scene: SceneProps) {
  return <Verdict {...scene} color={usePictureColors().orange} sign="M36 50h28" />;
}

function Clock(scene: SceneProps) {
  // The short hand stays in the still layer. The long one starts at the canvas centre, which is
  // also the point its layer turns around, so it sweeps one full circle like a real hand.
  const { paper, ink, orange } = usePictureColors();
  return (
    <>
      <Layer {...scene}>
        <Circle cx={50} cy={50} r={38} fill={paper} stroke={ink} strokeWidth={9} />
        <Path d="M50 50h14" stroke={ink} strokeWidth={8} strokeLinecap="round" />
      </Layer>
      <Layer
        {...scene}
        turn={[
          [0, 0],
          [1, 360],
        ]}
      >
        <Path d="M50 50v-22" stroke={orange} strokeWidth={8} strokeLinecap="round" />
      </Layer>
    </>
  );
}

/** Confetti scattered around the centre; each layer has every third piece. */
function Pieces({ layer }: { readonly layer: number }) {
  const { green, greenShade, orange, red } = usePictureColors();
  const colors = [green, orange, greenShade, red];
  return Array.from({ length: 10 }, (_, row) => {
    // The three layers interleave: layer 0 has pieces 0, 3, 6 and so on up to 27, and layer 2 ends
    // at 29. At 12 degrees apart, the 30 pieces go once around the circle.
    const index = row * 3 + layer;
    // Remainders spread the pieces without randomness, so a redraw gives the same picture. Piece 7
    // lies at 84 degrees and 30 + 77 % 17 = 39 units out, and is a red rectangle.
    const distance = 30 + ((index * 11) % 17);
    const color = colors[index % 4];
    return (
      <G key={index} x={50} y={50} rotation={index * 12}>
        <G y={-distance} rotation={index * 50}>
          {index % 5 < 2 ? (
            <Circle r={2.6} fill={color} />
          ) : (
            <Rect x={-2} y={-3.5} width={4} height={7} rx={1} fill={color} />
          )}
        </G>
      </G>
    );
  });
}

/** Bursts outwards, leaving the centre free for content. */
function Confetti(scene: SceneProps) {
  // Layers start 0.06 apart and turn in alternating directions, so the burst looks less like one
  // rigid sheet. They fade from 0.65 to 0.95 while sinking slightly. The farthest piece, 46 units
  // out, ends at 46 × 1.06, about 49, just inside the canvas edge.
  return [0, 1, 2].map((layer) => (
    <Layer
      key={layer}
      {...scene}
      scale={[
        [layer * 0.06, 0.3],
        [0.35 + layer * 0.06, 0.95],
        [1, 1.06],
      ]}
      opacity={[
        [layer * 0.06, 0],
        [layer * 0.06 + 0.08, 1],
        [0.65, 1],
        [0.95, 0],
      ]}
      turn={[
        [0, 0],
        [1, layer % 2 === 0 ? 30 : -30],
      ]}
      y={[
        [0.4, 0],
        [1, 0.05],
      ]}
    >
      <Pieces layer={layer} />
    </Layer>
  ));
}

function LevelUp(scene: SceneProps) {
  // Drawn from back to front: confetti, then the ribbon with the medal's disc over its top, then
  // the star. The star follows 0.2 later and straightens up from -72 degrees while it grows.
  const { orange, orangeShade, sign } = usePictureColors();
  return (
    <>
      <Confetti {...scene} />
      <Layer {...scene} scale={popUp(0)}>
        <Path d="M38 60l-7 24l12 -4l7 10l7 -10l12 4l-7 -24z" fill={orangeShade} />
        <Circle cx={50} cy={48} r={25} fill={orange} />
      </Layer>
      <Layer
        {...scene}
        scale={popUp(0.2)}
        turn={[
          [0.2, -72],
          [0.5, 0],
        ]}
      >
        <Star x={50} y={48} color={sign} />
      </Layer>
    </>
  );
}

/** Stars that light up one after another and stay. */
function Stars(scene: SceneProps) {
  const { orange, orangeShade } = usePictureColors();
  const stars = [
    { x: 28, y: 34, scale: 0.9, color: orange },
    { x: 62, y: 22, scale: 0.5, color: orangeShade },
    { x: 74, y: 58, scale: 1.1, color: orange },
    { x: 36, y: 74, scale: 0.6, color: orangeShade },
  ];
  // Layers scale around the canvas centre, not around the star, so a star also moves outwards to
  // its place as it grows. The last one starts at 0.45 and settles at 0.83. The `x` values serve
  // as keys and have to differ.
  return stars.map((star, index) => (
    <Layer key={star.x} {...scene} scale={popUp(index * 0.15)}>
      <Star {...star} />
    </Layer>
  ));
}

/** The built-in animations, by name. */
export const ANIMATIONS = {
  correct: { Scene: Correct, duration: 900 },
  wrong: { Scene: Wrong, duration: 900 },
  missing: { Scene: Missing, duration: 900 },
  levelUp: { Scene: LevelUp, duration: 1200 },
  confetti: { Scene: Confetti, duration: 1500 },
  stars: { Scene: Stars, duration: 1000 },
  time: { Scene: Clock, duration: 2000 },
} as const satisfies Record<string, PictureAnimation>;
