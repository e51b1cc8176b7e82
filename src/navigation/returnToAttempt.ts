import type { Navigation } from './types';

/** Brings the open attempt of this test, or the upload of its answers, to the front. Returns false if there is none. */
export const returnToAttempt = (navigation: Navigation, testUid: string): boolean =>
  navigation.returnToBusy({ quizId: testUid }) || navigation.returnToBusy({ quizUid: testUid });
