import { setStorageLearner } from '../services/storage';
import { selectLearnerUid } from '../store/learner';
import { talkBottomSheetTimer } from '../store/salesSheets/talkBottomSheetTimer';
import { selectCurrentRoute } from '../store/slices/nav';
import { setAppRouter, store } from '../store/store';
import { AppNavigator } from './navigator';

setAppRouter(AppNavigator);
setStorageLearner(() => selectLearnerUid(store.getState()));
talkBottomSheetTimer.watch(() => selectCurrentRoute(store.getState()));

/** The app's store, with all that lower parts need from above. */
export { store };
