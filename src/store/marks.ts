import { requestTimeOf } from '@kovani/app/models/requestTime';
import { withChanges } from '@kovani/app/models/withChanges';
import { getResponseLabels } from '@kovani/app/services/appContext';
import { isRecord } from '@kovani/platform/read';
import type { PlainAction } from './requestAction';
import { type ByKey, entryOf, type Handlers } from './sliceTools';

/**
 * What the learner saved, followed and enrolled in while the app was open. Lists keep their records as the
 * server sent them; cards read them through `useMarked`, screens through `selectMarked`.
 */

export type Flag = 'isSaved' | 'isEnrolled' | 'isFollowing';

/** A change of a record's flag, carried by actions in the field `mark`. */
interface Mark {
  readonly flag: Flag;
  /** The record's uid, or a person's username. */
  readonly id: string;
  /** Undefined if the host app only reported that the flag changed. */
  readonly value?: boolean;
  readonly time: number;
}

/** The changes of each record. */
type MarksState = ByKey<readonly Mark[]>;

export interface MarksRootState {
  readonly marks: MarksState;
}

const SET = 'marks/SET';

/** Now, but not before what has been requested: the phone's clock may have been put back since. */
export const getMarkTime = () =>
  Math.max(Date.now(), ...getResponseLabels().map((label) => requestTimeOf({ dataKey: label })));

/** Changes a flag without a request; toggles it if `value` is omitted. */
export const setMark = (flag: Flag, id: string, value?: boolean) => ({
  type: SET,
  mark: { flag, id, value, time: getMarkTime() },
});

const isMark = (value: unknown): value is Mark => isRecord(value) && typeof value.flag === 'string';

/** A handler for `setMark`, to spread into a reducer or a paged list's `updateOn`. */
export const onMarkSet = <State>(
  handle: (state: NoInfer<State>, flag: Flag) => NoInfer<State>,
): Handlers<State> => ({
  [SET]: (state, { mark }) => (isMark(mark) ? handle(state, mark.flag) : state),
});

/** Follows every action that carries a `mark`. */
export function marksReducer(state: MarksState = {}, { mark }: PlainAction): MarksState {
  if (!isMark(mark)) return state;
  const earlier = entryOf(state, mark.id) ?? [];
  const kept = mark.value === undefined ? earlier : earlier.filter(({ flag }) => flag !== mark.flag);
  return { ...state, [mark.id]: [...kept, mark] };
}

export interface Markable {
  readonly uid?: string | false | null;
  readonly username?: string | null;
  readonly dataKey?: string;
  readonly isSaved?: boolean;
  readonly saveCount?: number;
  readonly isEnrolled?: boolean;
  readonly isFollowing?: boolean;
}

const idOf = ({ uid, username, isFollowing }: Markable) => (isFollowing === undefined ? uid : username) || '';

/** Whether a request that changes the record's flag is still running. */
export const isChanging = ({ marks }: MarksRootState, item: Markable, changed: Flag): boolean =>
  entryOf(marks, idOf(item))?.some(
    ({ flag, time }) => flag === changed && time === Number.POSITIVE_INFINITY,
  ) ?? false;

function applyMarks<Item extends Markable>(item: Item, marks: readonly Mark[]): Item {
  const requestTime = requestTimeOf(item);
  return marks.reduce((shown, { flag, value = !shown[flag], time }) => {
    if (time < requestTime || shown[flag] === undefined || shown[flag] === value) return shown;
    const { saveCount } = shown;
    const counts = flag === 'isSaved' &&
      saveCount !== undefined && { saveCount: Math.max(0, saveCount + (value ? 1 : -1)) };
    return withChanges<Markable>(shown, { [flag]: value, ...counts }) as Item;
  }, item);
}

/** The last result for each record, so that a record without new changes keeps its identity. */
const markedRecords = new WeakMap<object, { readonly marks: readonly Mark[]; readonly result: object }>();
/** A card may pass its result on to another card, where the changes must not apply twice. */
const originals = new WeakMap<object, object>();

/** The record with the changes that were made since it was requested. */
export function selectMarked<Item extends Markable | null | undefined>(
  state: MarksRootState,
  item: Item,
): Item {
  const marks = item && entryOf(state.marks, idOf(item));
  if (!marks) return item;
  const original = (originals.get(item) ?? item) as typeof item;
  const last = markedRecords.get(original);
  if (last?.marks === marks) return last.result as Item;
  const result = applyMarks(original, marks);
  markedRecords.set(original, { marks, result });
  originals.set(result, original);
  return result;
}
