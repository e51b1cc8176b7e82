import { type DraftContent, loadDraft, saveDraft } from '@kovani/app/services/drafts';
import { defineAction } from '../defineRequest';
import type { Thunk, TypedRequestAction, TypedSuccessAction } from '../requestAction';
import { type ByKey, entryOf, reducerOf, withEntry } from '../sliceTools';
import { isGuest, isOtherLearner, type LearnerRootState } from './user/learner';

/**
 * What the learner is writing outside classes, by what it belongs to. A draft outlives its screen and the app until the
 * server has accepted it. `DraftInput` shows its text; `sendDraft` sends it.
 */
interface Draft extends DraftContent {
  readonly isSending: boolean;
}

const NO_DRAFT: Draft = { text: '', questions: [], addPostType: 0, isSending: false };

const setDraft = defineAction<{ readonly id: string; readonly draft: Draft }>('drafts/SET');

export const draftsReducer = reducerOf<ByKey<Draft>>(
  {},
  setDraft.on((drafts, { id, draft }) => withEntry(drafts, id, draft)),
);

export interface DraftsRootState extends LearnerRootState {
  readonly drafts: ByKey<Draft>;
}

export const selectDraft = ({ drafts }: Pick<DraftsRootState, 'drafts'>, id: string) =>
  entryOf(drafts, id) ?? NO_DRAFT;

const isEmpty = ({ text, questions }: DraftContent) => text === '' && questions.length === 0;

/** Brings back what an earlier run of the app left. Without that, the draft begins with this text. */
export const openDraft =
  (id: string, text = ''): Thunk<Promise<void>, DraftsRootState> =>
  async (dispatch, getState) => {
    const known = entryOf(getState().drafts, id);
    if (known && !isEmpty(known)) return;
    if (text) dispatch(setDraft({ id, draft: { ...NO_DRAFT, ...known, text } }));
    // What was sent or discarded is still on the device if its storage is full.
    if (known) return;
    const opened = getState();
    const stored = await loadDraft(id);
    const isTaken =
      selectDraft(getState(), id) !== selectDraft(opened, id) || isOtherLearner(opened, getState());
    if (stored && !isTaken) dispatch(setDraft({ id, draft: { ...stored, isSending: false } }));
  };

export const writeDraft =
  (id: string, changes: Partial<DraftContent>): Thunk<void, DraftsRootState> =>
  (dispatch, getState) => {
    const draft = { ...selectDraft(getState(), id), ...changes };
    dispatch(setDraft({ id, draft }));
    const { isSending: _isSending, ...content } = draft;
    // A guest's text would be there for the next guest.
    if (!isGuest(getState().user)) saveDraft(id, isEmpty(content) ? undefined : content);
  };

export const discardDraft =
  (id: string): Thunk<void, DraftsRootState> =>
  (dispatch, getState) => {
    // After another learner signed in, the one on the device is theirs.
    if (!entryOf(getState().drafts, id)) return;
    dispatch(setDraft({ id, draft: NO_DRAFT }));
    saveDraft(id, undefined);
  };

/** Sends something of this draft, unless it is being sent, and leaves the draft as it is. */
export const whileSending =
  <Response>(
    id: string,
    send: Thunk<Promise<Response | undefined>, DraftsRootState>,
  ): Thunk<Promise<Response | undefined>, DraftsRootState> =>
  async (dispatch, getState, screenKey) => {
    const before = getState();
    const draft = selectDraft(before, id);
    if (draft.isSending) return undefined;
    dispatch(setDraft({ id, draft: { ...draft, isSending: true } }));
    const response = await send(dispatch, getState, screenKey);
    // A guest who logged in meanwhile keeps the draft.
    const left = entryOf(getState().drafts, id);
    if (left) dispatch(setDraft({ id, draft: { ...left, isSending: false } }));
    return isOtherLearner(before, getState()) ? undefined : response;
  };

/** Sends the request that holds this draft's text, unless it is being sent. Once accepted, the text is dropped. */
export const sendDraft =
  <Data>(
    id: string,
    request: TypedRequestAction<Data>,
  ): Thunk<Promise<TypedSuccessAction<Data> | undefined>, DraftsRootState> =>
  async (dispatch, getState, screenKey) => {
    const { text: sent } = selectDraft(getState(), id);
    const response = await dispatch(whileSending(id, () => dispatch({ ...request, screenKey })));
    if (response) {
      // The learner may have begun the next one meanwhile.
      const { text } = selectDraft(getState(), id);
      dispatch(writeDraft(id, { text: text.startsWith(sent) ? text.slice(sent.length) : text }));
    }
    return response;
  };
