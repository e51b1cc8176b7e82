import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { Parser } from 'htmlparser2';
import loadPathKit, { type SkPath } from 'pathkit-wasm/bin/pathkit.js';
import { type Contour, type Point, readContours, windForFont } from './contours';

const wasmFile = createRequire(import.meta.url).resolve('pathkit-wasm/bin/pathkit.wasm');
const PathKit = await loadPathKit({ wasmBinary: readFileSync(wasmFile) });

/** Shapes are traced to a quarter of a unit: drawings of 24 units are enlarged, or small circles get corners. */
const ENLARGED = 4;

type Attributes = Readonly<Record<string, string>>;

/**
 * The outline of an SVG drawing as path data in the units of a font, whose y axis points up. A drawing
 * consists of paths: lines become shapes, and white paths cut out of what lies below them.
 */
export function traceDrawing(svg: string, em: number, descent: number): string {
  const { viewBox = '', paths } = readDrawing(svg);
  const [left = 0, top = 0, width = 24] = viewBox.split(' ').map(Number);
  const scale = em / width;
  const place = ([x, y]: Point) =>
    `${Math.round((x / ENLARGED - left) * scale)} ${Math.round(em - descent - (y / ENLARGED - top) * scale)}`;
  const write = (contour: Contour) =>
    contour.map(({ from, controls, to }, index) => {
      const curve = `${'LQC'[controls.length]}${[...controls, to].map(place).join(' ')}`;
      return index === 0 ? `M${place(from)}${curve}` : curve;
    });

  return windForFont(readContours(mergePaths(paths).toSVGString()))
    .map((contour) => `${write(contour).join('')}Z`)
    .join('');
}

function readDrawing(svg: string) {
  let root: Attributes = {};
  const paths: Attributes[] = [];
  const parser = new Parser(
    {
      onopentag(name, attributes) {
        if (name === 'svg') root = attributes;
        else if (name === 'path') paths.push({ ...root, ...attributes });
        else throw new Error(`A drawing consists of paths; it can't have <${name}>`);
      },
    },
    { xmlMode: true },
  );
  parser.end(svg);
  return { viewBox: root.viewBox, paths };
}

function mergePaths(paths: readonly Attributes[]): SkPath {
  const drawing = PathKit.NewPath();
  const add = (shape: SkPath, color: string) =>
    drawing.op(shape, color === 'white' ? PathKit.PathOp.DIFFERENCE : PathKit.PathOp.UNION);
  const enlarge = (d: string) => PathKit.FromSVGString(d).transform(ENLARGED, 0, 0, 0, ENLARGED, 0, 0, 0, 1);
  const roundLine = { join: PathKit.StrokeJoin.ROUND, cap: PathKit.StrokeCap.ROUND };

  for (const { d = '', fill = 'currentColor', stroke = 'none', 'stroke-width': width } of paths) {
    if (fill !== 'none') add(enlarge(d), fill);
    if (stroke !== 'none') add(enlarge(d).stroke({ width: Number(width) * ENLARGED, ...roundLine }), stroke);
  }
  return drawing.simplify();
}
