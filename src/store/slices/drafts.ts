import { loadDraft, saveDraft } from '@kovani/app/services/drafts';
import { defineAction } from '../defineRequest';
import type { Thunk, TypedRequestAction, TypedSuccessAction } from '../requestAction';
import { type ByKey, entryOf, reducerOf, withEntry } from '../sliceTools';
import { isGuest, isOtherLearner, type LearnerRootState } from './user/learner';

/**
 * What the learner is writing outside classes. A draft outlives its screen and the app until the server has accepted
 * it. `DraftInput` shows one; `sendDraft` sends it.
 */
interface Draft {
  readonly text: string;
  readonly isSending: boolean;
}

const NO_DRAFT: Draft = { text: '', isSending: false };

const setDraft = defineAction<{ readonly id: string; readonly draft: Draft }>('drafts/SET');

export const draftsReducer = reducerOf<ByKey<Draft>>(
  {},
  setDraft.on((drafts, { id, draft }) => withEntry(drafts, id, draft)),
);

interface Root extends LearnerRootState {
  readonly drafts: ByKey<Draft>;
}

export const selectDraft = ({ drafts }: Pick<Root, 'drafts'>, id: string) => entryOf(drafts, id) ?? NO_DRAFT;

const change =
  (id: string, draft: Draft): Thunk<void, Root> =>
  (dispatch, getState) => {
    dispatch(setDraft({ id, draft }));
    // A guest's text would be there for the next guest.
    if (!isGuest(getState().user)) saveDraft(id, draft.text);
  };

/** Brings back what an earlier run of the app left. */
export const openDraft =
  (id: string): Thunk<Promise<void>, Root> =>
  async (dispatch, getState) => {
    const before = getState();
    if (entryOf(before.drafts, id)) return;
    const text = await loadDraft(id);
    const isTaken = entryOf(getState().drafts, id) || isOtherLearner(before, getState());
    if (text && !isTaken) dispatch(setDraft({ id, draft: { text, isSending: false } }));
  };

export const writeDraft =
  (id: string, text: string): Thunk<void, Root> =>
  (dispatch, getState) =>
    dispatch(change(id, { ...selectDraft(getState(), id), text }));

/** Sends the request that holds this draft's text, unless it is being sent. Once accepted, the text is dropped. */
export const sendDraft =
  <Data>(
    id: string,
    request: TypedRequestAction<Data>,
  ): Thunk<Promise<TypedSuccessAction<Data> | undefined>, Root> =>
  async (dispatch, getState, screenKey) => {
    const before = getState();
    const { text: sent, isSending } = selectDraft(before, id);
    if (isSending) return undefined;
    dispatch(setDraft({ id, draft: { text: sent, isSending: true } }));
    const response = await dispatch({ ...request, screenKey });
    if (isOtherLearner(before, getState())) return undefined;
    // The learner may have begun the next one meanwhile.
    const { text } = selectDraft(getState(), id);
    const rest = response && text.startsWith(sent) ? text.slice(sent.length) : text;
    dispatch(change(id, { text: rest, isSending: false }));
    return response;
  };
