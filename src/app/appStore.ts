/*
 * Hands the navigator and the store to lower layers while the module loads, then exports the
 * store, so whoever imports it from here gets it with those already in place.
 */
import { setStorageLearner } from '@kovani/app/services/storage';
import { selectSalesRoute } from '@kovani/app/store/salesSheets/hydrateTtkQmvData';
import { talkBottomSheetTimer } from '@kovani/app/store/salesSheets/talkBottomSheetTimer';
import { selectLearnerUid } from '@kovani/app/store/slices/user/learner';
import { setAppRouter, store } from '@kovani/app/store/store';
import { setUtilsStore } from '@kovani/app/store/utils';
import { AppNavigator } from './navigator';

setAppRouter(AppNavigator);
setUtilsStore(store);
// The state is read at each call, so a change of learner is noticed.
setStorageLearner(() => selectLearnerUid(store.getState()));
talkBottomSheetTimer.watch((goalUid) => selectSalesRoute(store.getState(), goalUid));

/** The app's store, with the dependencies that lower layers need injected. */
export { store };
