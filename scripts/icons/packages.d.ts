/**
 * Declares what the icon scripts use of two packages: svg2ttf turns the text of an SVG font into
 * the bytes of a TrueType font, and PathKit merges, strokes and simplifies the drawings before
 * that.
 */
declare module 'svg2ttf' {
  interface FontOptions {
    readonly copyright: string;
    readonly description: string;
    readonly url: string;
    /** Creation time, in seconds since 1970. */
    readonly ts: number;
  }
  export default function svg2ttf(svgFont: string, options: FontOptions): { readonly buffer: Uint8Array };
}

declare module 'pathkit-wasm/bin/pathkit.js' {
  // The unique symbol keeps other values out: an Operation can only be taken from PathOp.
  type Operation = { readonly operation: unique symbol };

  /** Operations mutate the path and return it. */
  export interface SkPath {
    op(other: SkPath, operation: Operation): SkPath;
    simplify(): SkPath;
    stroke(line: { width: number; join: unknown; cap: unknown }): SkPath;
    /**
     * The caller passes a 3 × 3 matrix row by row; 4, 0, 0, 0, 4, 0, 0, 0, 1 enlarges a path four
     * times.
     */
    transform(...matrix: readonly number[]): SkPath;
    toSVGString(): string;
  }

  interface PathKit {
    NewPath(): SkPath;
    FromSVGString(pathData: string): SkPath;
    readonly PathOp: { readonly UNION: Operation; readonly DIFFERENCE: Operation };
    readonly StrokeJoin: { readonly ROUND: unknown };
    readonly StrokeCap: { readonly ROUND: unknown };
  }

  export default function loadPathKit(options: { readonly wasmBinary: Uint8Array }): Promise<PathKit>;
}
