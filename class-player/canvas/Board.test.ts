/*
 * Replays lists of class events through a `PreProcessor` and compares the state of the resulting
 * `Board`. Small builders make single events or bundles of them, `boardOf` turns a list into the
 * first slide's board, and `describeBoard` shortens its figures to strings. The order within a
 * list matters, since a tool or pen change affects the strokes that follow it.
 */
import { DRAWING_MODE, EVENTS, TRANSFORM_EVENTS } from '@kovani/class-player/constants/wire';
import { PreProcessor } from '@kovani/class-player/timeline/PreProcessor';
import { onBoard, onCanvas, stroke } from '@kovani/sample/testTimeline';
import { expect, it } from 'vitest';
import { Board } from './Board';

const act = (e: string, fields = {}) => onCanvas(0, { e, ...fields });
const tool = (m: string) => onBoard(0, { e: EVENTS.MODE_CHANGE, m });
const undo = act(EVENTS.UNDO);
/**
 * Takes back every stroke that shares the newest one's `aId`, instead of a single stroke.
 */
const undoAction = act(EVENTS.UNDO, { useAId: true });
const [a, b] = [stroke(0, 'a', 0.2), stroke(0, 'b', 0.8)];
/**
 * The mode change must come first to make this stroke an eraser. Its 0.21 lies close to a's 0.2
 * and far from b's 0.8.
 */
const eraseA = [tool(DRAWING_MODE.ERASER), ...stroke(0, 'rubber', 0.21)];
/**
 * Offsets count from the selection, so the halfway step isn't added to the last one: `move(0.1)`
 * shifts by 100 units, not 150.
 */
const move = (dx: number) => [
  act(EVENTS.TRANSFORM, { t: TRANSFORM_EVENTS.SELECT, ids: ['a'] }),
  act(EVENTS.TRANSFORM, { t: TRANSFORM_EVENTS.TRANSLATE, dx: dx / 2, dy: 0 }),
  act(EVENTS.TRANSFORM, { t: TRANSFORM_EVENTS.TRANSLATE, dx, dy: 0 }),
  act(EVENTS.TRANSFORM, { t: TRANSFORM_EVENTS.END }),
];
/**
 * The spread comes last, so a case can add an offset or eraser paths to the plain copy of a.
 */
const paste = (path: object) =>
  act(EVENTS.PASTE_DRAWING_OBJECTS_V2, { path: { copyId: 'a', pasteId: 'c', ...path } });

async function boardOf(events: readonly unknown[], playIndex?: number) {
  const timeline = new PreProcessor();
  // Cases mix single events with arrays of them; `flat` removes that one level of nesting.
  await timeline.replace(events.flat());
  const [slide] = timeline.slidesList;
  if (!slide) throw new Error('A timeline starts with a slide');
  return new Board(slide, 500, playIndex);
}

/** Each figure's id, how far it was moved to the right and whether it was erased: "a+100/". */
const describeBoard = ({ figures }: Board) =>
  figures.map(
    ({ object, matrix, cuts }) => `${object.id}${matrix[4] ? `+${matrix[4]}` : ''}${'/'.repeat(cuts.length)}`,
  );

it.each([
  ['undo takes the newest stroke', [a, b, undo], ['a']],
  ['a second undo takes the one before', [a, b, undo, undo, undo], []],
  ['undo passes over the highlighter', [a, b, tool(DRAWING_MODE.HIGHLIGHTER), stroke(0, 'h'), undo], ['a']],
  ['undo takes back a press that drew nothing', [a, b, tool('lasso'), stroke(0, 'l'), undo], ['a', 'b']],
  [
    'undo by action takes all its strokes',
    [stroke(0, 'a', 0, { aId: 1 }), stroke(0, 'b', 0, { aId: 2 }), stroke(0, 'c', 0, { aId: 2 }), undoAction],
    ['a'],
  ],
  [
    'undo by action stops at a stroke without an action',
    [stroke(0, 'a', 0, { aId: 1 }), b, stroke(0, 'c', 0, { aId: 1 }), undoAction],
    ['a', 'b'],
  ],
  ['a deletion is undone', [a, b, act(EVENTS.DELETE_OBJECTS, { ids: ['a'] }), undo], ['a', 'b']],
  ['erase all clears what came before', [a, act(EVENTS.ERASE_ALL), b], ['b']],
  ['moves add up, and one is undone whole', [a, move(0.1), move(0.2), move(0.4), undo], ['a+300']],
  ['the eraser cuts only what it touches', [a, b, eraseA], ['a/', 'b']],
  ['the eraser misses what has moved away', [a, move(0.35), eraseA], ['a+350']],
  [
    'a copy keeps its cuts',
    [a, eraseA, paste({ dx: 0.1, eraserPaths: [{ id: 'rubber' }] })],
    ['a/', 'c+100/'],
  ],
  ['a copy outlives its source', [a, act(EVENTS.ERASE_ALL), paste({})], ['c']],
  [
    'a clean shape replaces a rough one',
    [a, act(EVENTS.AUTO_CORRECT, { oid: 'a', oidN: 'n', data: [] })],
    ['n'],
  ],
])('%s', async (_, events, expected) => {
  // Figures are compared in painting order, and highlighter traces don't appear because they are
  // never in `figures`.
  expect(describeBoard(await boardOf(events))).toEqual(expected);
});

it('shows a stroke until it is undone, and half of it while it is being drawn', async () => {
  // The undo has index 6, and a board applies only events below its play index, so b is still
  // there.
  expect(describeBoard(await boardOf([a, b, undo], 6))).toEqual(['a', 'b']);
  // At 5 the last event of b is still to come, so two of its points are drawn and it counts as
  // transient.
  const board = await boardOf([a, b, undo], 5);
  expect(board.transientFigures.map(({ outline }) => outline.points.length)).toEqual([2]);
  expect(board.advance(6)).toBe(true);
  // `advance` can't take a figure back, so it returns false on reaching the undo and leaves the
  // rebuilding to its caller.
  expect(board.advance(7)).toBe(false);
});

// The reach is (scale - 1) / 2, and the pan is multiplied by the scale before it is limited. At
// scale 2 the reach is 0.5: 0.1 becomes 0.2, while 0.8 becomes 1.6 and is cut to 0.5. At scale 1
// nothing can move.
it.each([
  [1, 0.8, 0],
  [2, 0.1, 0.2],
  [2, 0.8, 0.5],
  [2, -0.8, -0.5],
])('at scale %d limits a pan of %d to %d, and draws thinner lines', async (scale, x, translationX) => {
  // The pen is chosen before the zoom, which is what makes the zoom thin it: width 4 becomes 2 at
  // scale 2.
  const board = await boardOf([
    onBoard(0, { e: EVENTS.PEN_STROKE_CHANGE, s: 4 }),
    act(EVENTS.ZOOM, { v: scale }),
    act(EVENTS.PAN, { v: { x, y: 0, u: true } }),
    a,
  ]);
  expect(board.view).toMatchObject({ canvasScale: scale, translationX });
  expect(board.figures[0]?.width).toBe(4 / scale);
});

it.each([
  [DRAWING_MODE.LINE, 'M100 100L300 200'],
  [DRAWING_MODE.RECTANGLE, 'M100 100h200v100h-200Z'],
  [DRAWING_MODE.CIRCLE, 'M100 150a100 50 0 1 0 200 0a100 50 0 1 0 -200 0'],
])('draws a %s between the ends of the drag', async (mode, d) => {
  // The move to (0.9, 0.9) must leave no trace, as only the ends of the drag count. On a board 500
  // high they are (100, 100) and (300, 200).
  const board = await boardOf([
    tool(mode),
    act(EVENTS.DOWN, { p: { x: 0.1, y: 0.2 } }),
    act(EVENTS.MOVE, { p: { x: 0.9, y: 0.9 } }),
    act(EVENTS.UP, { p: { x: 0.3, y: 0.4 } }),
  ]);
  expect(board.figures[0]?.outline.d).toBe(d);
});

it('clamps path points that are impossibly far away', async () => {
  const board = await boardOf([stroke(0, 'a', 1e308)]);
  // The pattern has no room for "Infinity", "NaN" or an exponent, any of which an unclamped 1e308
  // could put into the path.
  expect(board.figures[0]?.outline.d).toMatch(/^[MQL\d. ]+$/);
});
