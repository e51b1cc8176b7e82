import { setStorageLearner } from '@kovani/app/services/storage';
import { selectLearnerUid } from '@kovani/app/store/learner';
import { talkBottomSheetTimer } from '@kovani/app/store/salesSheets/talkBottomSheetTimer';
import { selectCurrentRoute } from '@kovani/app/store/slices/nav';
import { setAppRouter, store } from '@kovani/app/store/store';
import { AppNavigator } from './navigator';

setAppRouter(AppNavigator);
setStorageLearner(() => selectLearnerUid(store.getState()));
talkBottomSheetTimer.watch(() => selectCurrentRoute(store.getState()));

/** The app's store, with all that lower parts need from above. */
export { store };
