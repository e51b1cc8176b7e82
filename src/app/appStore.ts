import { analyticsSender } from '../analytics/analyticsSender';
import { setStorageLearner } from '../services/storage';
import { onBatchedServerError } from '../store/batching';
import { selectLearnerUid } from '../store/learner';
import { talkBottomSheetTimer } from '../store/salesSheets/talkBottomSheetTimer';
import { selectCurrentRoute } from '../store/slices/nav';
import { setAppRouter, store } from '../store/store';
import { AppNavigator } from './navigator';

setAppRouter(AppNavigator);
setStorageLearner(() => selectLearnerUid(store.getState()));
talkBottomSheetTimer.watch(() => selectCurrentRoute(store.getState()));
onBatchedServerError((path) =>
  analyticsSender.sendKv({
    name: 'Android Debug',
    'Event Name': 'Skyrail API Error 500',
    Payload: path,
  }),
);

/** The app's store, with all that lower parts need from above. */
export { store };
