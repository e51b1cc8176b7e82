/*
 * Draws scores as a polygon over rings and spokes, one spoke for each criterion. Every position
 * comes from `pointAt`, which takes an angle and a distance in outer radii; corners, dots and
 * labels differ only in that distance. The drawing is hidden from screen readers, so its content
 * needs to be available to them elsewhere.
 */
import { shorten } from '@kovani/platform/text/characters';
import Svg, { Circle, G, Line, Polygon, Text } from 'react-native-svg';
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '../primitives/KvPrimitives';

interface Props {
  readonly data: readonly { readonly content: string; readonly score: number }[];
  /** The score at the outer ring. */
  readonly maxValue: number;
  /** The colours of the spokes, of the score's area, and of the labels and dots. */
  readonly lineStokeColor?: string;
  readonly radarStrokeFillColor?: string;
  readonly texColor?: string;
  readonly width?: number;
  readonly height?: number;
  /** Of the outer ring. */
  readonly radius?: number;
  readonly fontSize?: number;
}

const MAX_RINGS = 10;
const LABEL_LENGTH = 13;

/** A criterion's first two words. */
function radarLabel(content: string, maxLength: number): readonly string[] {
  const [first = '', second] = content.split(' ');
  // The second word goes on a line of its own and is held to 6, whatever room the first one has.
  return [shorten(first, maxLength, maxLength), ...(second ? [shorten(second, 6, 6)] : [])];
}

export function StrengthRadarChart({ data, maxValue, ...look }: Props) {
  const { colors } = useKvTheme();
  const { lineStokeColor = colors.grey, radarStrokeFillColor = colors.orange, texColor = colors.blue } = look;
  // Unpacked in steps, as the default radius needs the width, and the default height needs the
  // radius.
  const { width = T.SCREEN_WIDTH - 2 * T.SPACING_SMALL, radius = 0.27 * width } = look;
  // Labels sit at 1.3 radii above and below the centre, which makes 2.6; the 48 leaves room for
  // their lines.
  const { height = 2.6 * radius + 48, fontSize = T.fontSize12 } = look;

  // Angle 0 points right and angles grow clockwise, as y grows downwards. Four criteria therefore
  // lie right, below, left and above.
  function pointAt(angle: number, factor: number) {
    const radians = (angle * Math.PI) / 180;
    return {
      x: width / 2 + Math.cos(radians) * radius * factor,
      y: height / 2 + Math.sin(radians) * radius * factor,
    };
  }

  // One ring per point up to 10, beyond which the rings stand for larger steps: a maximum of 5
  // gives 5 rings, one of 20 gives 10 rings of 2 points each.
  const rings = Math.min(MAX_RINGS, Math.floor(maxValue));
  const criteria = data.map((criterion, index) => ({ ...criterion, angle: (360 * index) / data.length }));
  // Fractions of a score are dropped: 3.7 of 5 lies at 3 / 5 = 0.6 of the radius. Scores above the
  // maximum stay on the outer ring, and a maximum of 0 puts all corners in the centre.
  const corners = criteria.map(({ angle, score }) =>
    pointAt(angle, maxValue > 0 ? Math.min(1, Math.trunc(score) / maxValue) : 0),
  );
  const centre = pointAt(0, 0);
  return (
    <KvView aria-hidden style={{ alignSelf: 'center' }}>
      <Svg width={width} height={height}>
        {Array.from({ length: rings }, (_, index) => (radius * (index + 1)) / rings).map((r) => (
          <Circle
            key={r}
            cx={centre.x}
            cy={centre.y}
            r={r}
            fill="none"
            stroke={colors.black}
            strokeOpacity={0.2}
            strokeWidth={0.5}
          />
        ))}
        <Polygon
          points={corners.map(({ x, y }) => `${x},${y}`).join(' ')}
          fill={radarStrokeFillColor}
          fillOpacity={0.3}
        />
        {criteria.map(({ angle, content }) => {
          const [end, dot, label] = [pointAt(angle, 1), pointAt(angle, 1.1), pointAt(angle, 1.2)];
          const isOnRight = angle < 90 || angle > 270;
          // Labels on the left end at `label.x`, so that is all the width they have. With a
          // character taken as 0.65 of the font size, 80 at size 12 has room for floor(80 / 7.8) =
          // 10 characters.
          const room = isOnRight ? LABEL_LENGTH : Math.floor(label.x / (0.65 * fontSize));
          // Labels near angle 0 start farthest to the right, with the least space before the edge,
          // so they get only 4.
          const maxLength = angle < 45 || angle > 315 ? 4 : Math.min(LABEL_LENGTH, room);
          return (
            <G key={angle}>
              <Line
                x1={centre.x}
                y1={centre.y}
                x2={end.x}
                y2={end.y}
                stroke={lineStokeColor}
                strokeWidth={0.5}
              />
              <Circle cx={dot.x} cy={dot.y} r={2} fill={texColor} />
              {radarLabel(content, maxLength).map((line, index) => (
                <Text
                  key={line}
                  x={label.x}
                  y={pointAt(angle, 1.3).y + 15 * index}
                  textAnchor={isOnRight ? 'start' : 'end'}
                  fontSize={fontSize}
                  fontFamily={T.AVERTA_FONT_SEMI_BOLD}
                  fill={texColor}
                >
                  {line}
                </Text>
              ))}
            </G>
          );
        })}
      </Svg>
    </KvView>
  );
}
