import { restoreDraft } from '@kovani/class-player/doubts/draft';
import type { ClassState, ClassThunk } from '@kovani/class-player/store/classState';
import { appendChatMessage, updateChat } from '@kovani/class-player/store/slices/chat';
import {
  setDoubtDelivery,
  setHasAskedDoubt,
  setLocalImageUrl,
} from '@kovani/class-player/store/slices/doubts';

/** Hands what the learner has written over to the store of the next try, which sends what is still unsent. */
export const carryOverTexts =
  ({ chat, doubts }: ClassState): ClassThunk =>
  (dispatch) => {
    dispatch(updateChat({ draftText: chat.draftText }));
    for (const message of chat.unsentMessages) dispatch(appendChatMessage(message));
    dispatch(restoreDraft({ ...doubts }));
    dispatch(setLocalImageUrl(doubts.localImageUrl));
    dispatch(setHasAskedDoubt(doubts.hasAskedDoubt));
    for (const doubt of doubts.unsentDoubts) dispatch(setDoubtDelivery(doubt, 'unsent'));
    for (const doubt of doubts.lostDoubts) dispatch(setDoubtDelivery(doubt, 'lost'));
  };
