import { isRecord, readNumber, type UnknownRecord } from '@kovani/platform/read';
import type { Middleware } from 'redux';
import { type LearnerRootState, selectLearnerUid } from './learner';
import type { PaginatedListState } from './lists/paginatedLists';
import { isPlainAction, type PlainAction, type RequestAction } from './requestAction';
import type { Handler, Handlers, RequestFamily } from './sliceTools';

/** Says the same to lists that don't know the request; each action gets the changed field too. */
export type Mark = PlainAction | readonly PlainAction[];

/**
 * Changes that show before the server has agreed. One field of the request's actions says what holds: first
 * what the learner wants, after a failure what held before. Reducers only take that value over, with `atEachStep`.
 */
interface ShownChange {
  readonly types: RequestAction['types'];
  /** What is changed; later requests for the same thing of the same types count with it. */
  readonly subject: string;
  readonly field: string;
  readonly before: unknown;
  readonly mark?: Mark;
}

const isShownChange = (value: unknown): value is ShownChange =>
  isRecord(value) && typeof value.subject === 'string' && Array.isArray(value.types);

const keyOf = ({ types: [request], subject }: Pick<ShownChange, 'types' | 'subject'>) =>
  `${request} ${subject}`;

export const showAtOnce = (
  request: RequestAction,
  change: Omit<ShownChange, 'types'>,
): RequestAction & { readonly shownChange: ShownChange } => {
  const shownChange = { ...change, types: request.types };
  return {
    ...request,
    promise: (client) => inTurn(keyOf(shownChange), () => request.promise(client)),
    shownChange,
  };
};

const lastInTurn = new Map<string, Promise<unknown>>();

/** On a weak network a later request can arrive first; the server has to end with what the learner chose last. */
function inTurn<Answer>(key: string, send: () => Promise<Answer>): Promise<Answer> {
  const before = lastInTurn.get(key);
  const answer = before ? before.then(send) : send();
  const settled = answer.then(
    () => undefined,
    () => undefined,
  );
  lastInTurn.set(key, settled);
  settled.then(() => {
    if (lastInTurn.get(key) === settled) lastInTurn.delete(key);
  });
  return answer;
}

/** One handler for the request, its success and its failure. */
export const atEachStep = <State>(
  [request, success, failure]: RequestFamily,
  handler: Handler<State>,
): Handlers<State> => ({ [request]: handler, [success]: handler, [failure]: handler });

/** Where a row stands that a request takes out at once; the fields go into the request. */
export function placeOf({ results }: PaginatedListState, isAbout: (row: UnknownRecord) => boolean) {
  const index = results.findIndex((row) => isRecord(row) && isAbout(row));
  return { removedRow: results[index], removedIndex: index };
}

/** The list after the request failed: with the row where it stood. */
export function withRowBack(
  list: PaginatedListState,
  { removedRow, removedIndex }: PlainAction,
): PaginatedListState {
  if (!isRecord(removedRow)) return list;
  const index = readNumber(removedIndex);
  return { ...list, results: [...list.results.slice(0, index), removedRow, ...list.results.slice(index)] };
}

interface OpenChange {
  /** What the server is known to hold. */
  readonly confirmed: unknown;
  readonly wanted: unknown;
  /** The request that wants it; none once that has failed. */
  readonly latest: unknown;
  readonly running: number;
}

/** Finds what holds when requests for the same thing overtake each other or fail, in whatever order. */
export const undoMiddleware: Middleware<object, LearnerRootState> = ({ getState }) => {
  const open = new Map<string, OpenChange>();
  let learner = '';

  function follow(change: ShownChange, action: PlainAction): unknown {
    const [request, success] = change.types;
    const key = keyOf(change);
    const held = open.get(key) ?? {
      confirmed: change.before,
      wanted: undefined,
      latest: undefined,
      running: 0,
    };
    const { requestId } = action;
    const value = action[change.field];
    const next =
      action.type === request
        ? { ...held, wanted: value, latest: requestId, running: held.running + 1 }
        : {
            ...held,
            confirmed: action.type === success ? value : held.confirmed,
            latest: action.type !== success && held.latest === requestId ? undefined : held.latest,
            running: held.running - 1,
          };
    if (next.running > 0) open.set(key, next);
    else open.delete(key);
    return next.latest === undefined ? next.confirmed : next.wanted;
  }

  return (next) => (action) => {
    const change = isPlainAction(action) ? action.shownChange : undefined;
    if (!isPlainAction(action) || !isShownChange(change) || !change.types.includes(action.type)) {
      return next(action);
    }
    const present = selectLearnerUid(getState());
    if (present !== learner) open.clear();
    learner = present;
    const value = { [change.field]: follow(change, action) };
    const passed = next({ ...action, ...value });
    for (const mark of [change.mark ?? []].flat()) next({ ...mark, ...value });
    return passed;
  };
};
