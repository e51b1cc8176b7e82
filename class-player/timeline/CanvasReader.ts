import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { BRUSH_CONSTANT, DRAWING_MODE, EVENTS, TRANSFORM_EVENTS } from '@kovani/class-player/constants/wire';
import {
  readFlag,
  readList,
  readNumber,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import { createDrawingObject, type DrawingObject, readPoint, readPoints, type Tool } from './drawingObjects';
import type { BoardAction, PastedObject, PasteTransform } from './slides';
import { getImageObjectUrl, type SlideLocation } from './slideUrls';

export interface CanvasOptions extends SlideLocation {
  /** The canvas version of the educator's app. */
  readonly version?: number | null;
}

const LAST_VERSION_WITH_OLD_PEN = 645;

const readIds = (value: unknown) => readList(value).map((id) => readText(id));
const readNumbers = (value: unknown) => readList(value).map((number) => readNumber(number));

function readPasteTransform(path: UnknownRecord): PasteTransform {
  const rotation = readRecord(path.rotationVals);
  return {
    dx: readNumber(path.dx),
    dy: readNumber(path.dy),
    sx: readNumber(path.sx, 1),
    sy: readNumber(path.sy, 1),
    shx: readNumber(path.shx),
    shy: readNumber(path.shy),
    totalAngle: readNumber(rotation.totalAngle),
    rcx: readNumber(rotation.x),
    rcy: readNumber(rotation.y),
  };
}

function readTransform(data: UnknownRecord): BoardAction | undefined {
  switch (data.t) {
    case TRANSFORM_EVENTS.SELECT:
      return { type: 'select', ids: readIds(data.ids) };
    case TRANSFORM_EVENTS.TRANSLATE:
      return { type: 'translate', dx: readNumber(data.dx), dy: readNumber(data.dy) };
    case TRANSFORM_EVENTS.SCALE:
      return {
        type: 'scale',
        sx: readNumber(data.sx, 1),
        sy: readNumber(data.sy, 1),
        origin: readPoint(data.p),
      };
    case TRANSFORM_EVENTS.END:
      return { type: 'deselect' };
    default:
      return undefined;
  }
}

/**
 * Turns canvas events into board actions. Each stroke takes its tool along, so tool changes are filed under
 * no slide; the pools keep what a later paste may copy.
 */
export class CanvasReader {
  readonly #options: CanvasOptions;
  readonly #objectPool = new Map<string, DrawingObject>();
  readonly #eraserPathsPools = new Map<string, DrawingObject>();
  #tool: Tool;
  #penChosenAt = -1;
  #currentDrawingObject: DrawingObject | undefined;
  #poolMissEventSent = false;

  constructor(options: CanvasOptions) {
    this.#options = options;
    const { version } = options;
    this.#tool = {
      mode: DRAWING_MODE.MARKER,
      color: '#1E82CD',
      penWidth:
        version && version <= LAST_VERSION_WITH_OLD_PEN
          ? BRUSH_CONSTANT.INITIAL_PEN_STOKE_WIDTH_OLD
          : BRUSH_CONSTANT.INITIAL_PEN_STOKE_WIDTH_NEW,
      eraserWidth: BRUSH_CONSTANT.INITIAL_ERASE_STOKE_WIDTH,
    };
  }

  /** Undefined for a tool change, and for an event that is unknown or has nothing to act on. */
  read(data: UnknownRecord, index: number): BoardAction | undefined {
    switch (data.e) {
      case EVENTS.MOVE:
        return this.#extend('move', data);
      case EVENTS.DOWN:
        return this.#begin(data);
      case EVENTS.UP:
        return this.#end(data);
      case EVENTS.POINTER:
        return { type: 'pointer', point: readPoint(data.p) };
      case EVENTS.UNDO:
        return { type: 'undo' };
      case EVENTS.ERASE_ALL:
        return { type: 'eraseAll' };
      case EVENTS.PLAY_GIF:
        return { type: 'playGif' };
      case EVENTS.DELETE_OBJECTS:
        return { type: 'delete', ids: readIds(data.ids) };
      case EVENTS.TRANSFORM:
        return readTransform(data);
      case EVENTS.ROTATE_SLIDE:
        return { type: 'rotate', degrees: readNumber(data.t, 90) };
      case EVENTS.SLIDE_BACKGROUND_CHANGE:
        return readText(data.c) ? { type: 'background', color: readText(data.c) } : undefined;
      case EVENTS.ZOOM:
        return readNumber(data.v) > 0 ? { type: 'zoom', scale: readNumber(data.v) } : undefined;
      case EVENTS.PAN:
        return { type: 'pan', point: readPoint(data.v), isFinal: readFlag(readRecord(data.v).u) };
      case EVENTS.CREATE_IMAGE_OBJECT:
        return this.#place(data);
      case EVENTS.AUTO_CORRECT:
        return this.#correct(data);
      case EVENTS.PASTE_DRAWING_OBJECTS:
        return { type: 'paste', copies: readRecords(data.paths).flatMap((path) => this.#readCopy(path)) };
      case EVENTS.PASTE_DRAWING_OBJECTS_V2:
        return { type: 'paste', copies: this.#copyFromPool(readRecord(data.path)) };
      default:
        this.#changeTool(data, index);
        return undefined;
    }
  }

  #changeTool(data: UnknownRecord, index: number): void {
    const { e } = data;
    // Each event has one of these.
    const { s, c, m, v, v2, dc } = optional(data);
    const tool = this.#tool;
    if (e === EVENTS.PEN_STROKE_CHANGE && typeof s === 'number') {
      this.#tool = { ...tool, penWidth: s };
      this.#penChosenAt = index;
    } else if (e === EVENTS.ERASER_STROKE_CHANGE && typeof s === 'number') {
      this.#tool = { ...tool, eraserWidth: s };
    } else if (e === EVENTS.CHANGE_COLOR && typeof c === 'string') {
      this.#tool = { ...tool, color: c };
    } else if (e === EVENTS.MODE_CHANGE && typeof m === 'string') {
      const imgSrc = getImageObjectUrl(readText(v2) || readText(v), this.#options);
      this.#tool = { ...tool, mode: m, imgSrc, dashConfig: readNumbers(dc) };
    }
  }

  #begin(data: UnknownRecord): BoardAction {
    const object = createDrawingObject(this.#tool, readText(data.oid), [readPoint(data.p)]);
    this.#currentDrawingObject = object;
    if (!object) return { type: 'blank' };
    (object.kind === 'PartialEraser' ? this.#eraserPathsPools : this.#objectPool).set(object.id, object);
    return { type: 'down', object, penChosenAt: this.#penChosenAt };
  }

  #extend(type: 'move' | 'up', { p }: UnknownRecord): BoardAction | undefined {
    const object = this.#currentDrawingObject;
    if (!object) return undefined;
    if (p) object.ppts.push(readPoint(p));
    return { type, object, count: object.ppts.length };
  }

  #end(data: UnknownRecord): BoardAction | undefined {
    const object = this.#currentDrawingObject;
    const action = this.#extend('up', data);
    if (object?.kind === 'PartialEraser') {
      for (const id of readIds(data.peIds)) this.#eraserPathsPools.set(id, object);
    }
    this.#currentDrawingObject = undefined;
    return action;
  }

  #place({ oid, src, bb }: UnknownRecord): BoardAction | undefined {
    const imgSrc = getImageObjectUrl(readText(src), this.#options);
    const tool = { ...this.#tool, mode: DRAWING_MODE.SHAPE, imgSrc };
    const object = createDrawingObject(tool, readText(oid), readPoints(bb));
    return object && { type: 'place', object };
  }

  #correct({ oid, oidN, data }: UnknownRecord): BoardAction | undefined {
    const shapes = readRecords(data);
    const tool = { ...this.#tool, mode: DRAWING_MODE.SHAPE };
    const box = createDrawingObject(tool, readText(oidN), readPoints(shapes[0]?.bb));
    if (!box) return undefined;
    const object = { ...box, collectedShapeData: shapes.map(({ pts }) => readPoints(pts)) };
    this.#objectPool.set(object.id, object);
    return { type: 'correct', replacedId: readText(oid), object };
  }

  /** The older paste carries the whole object. */
  #readCopy(path: UnknownRecord): PastedObject[] {
    const tool: Tool = {
      ...this.#tool,
      mode: readText(path.mode),
      color: readText(path.strokeColor, this.#tool.color).slice(0, '#rrggbb'.length),
      penWidth: readNumber(path.strokeSize, this.#tool.penWidth),
      imgSrc: getImageObjectUrl(readText(path.imgSrc), this.#options),
      dashConfig: readNumbers(path.dashConfig),
    };
    const object = createDrawingObject(tool, readText(path.id), readPoints(path.ppts));
    return object ? [this.#paste(object, path)] : [];
  }

  #copyFromPool(path: UnknownRecord): PastedObject[] {
    const copyId = readText(path.copyId);
    const source = this.#objectPool.get(copyId);
    if (source) {
      const strokeSize = readNumber(path.strokeSize, source.strokeSize);
      return [this.#paste({ ...source, id: readText(path.pasteId), strokeSize }, path)];
    }
    if (!this.#poolMissEventSent) {
      EventSender.sendData('PREPROCESSOR_POOL_CACHE_MISS', '', {
        copyId,
        eventName: EVENTS.PASTE_DRAWING_OBJECTS_V2,
      });
    }
    this.#poolMissEventSent = true;
    return [];
  }

  #paste(object: DrawingObject, path: UnknownRecord): PastedObject {
    this.#objectPool.set(object.id, object);
    const eraserPaths = readRecords(path.eraserPaths).flatMap(({ id, cloneId, strokeSize }) => {
      const source = this.#eraserPathsPools.get(readText(id));
      if (!source) return [];
      const clone = {
        ...source,
        id: readText(cloneId),
        strokeSize: readNumber(strokeSize, source.strokeSize),
      };
      this.#eraserPathsPools.set(clone.id, clone);
      return [clone];
    });
    return { object, transform: readPasteTransform(path), eraserPaths };
  }
}
