import { RESET } from '@kovani/app/router/actions';
import { isNavigatorRecord } from '@kovani/app/router/levels';
import { combineReducers } from 'redux';
import { pagedListsReducer } from './lists/pagedList';
import { marksReducer } from './marks';
import type { PlainAction } from './requestAction';
import { cardValidityReducer } from './slices/cardValidity';
import { constantsReducer } from './slices/constants';
import { contestReducer } from './slices/contest';
import { creditStreakReducer } from './slices/creditStreak';
import { downloadsReducer } from './slices/downloads';
import { draftsReducer } from './slices/drafts';
import { educatorFeedReducer } from './slices/educatorFeed';
import { emptySlices } from './slices/emptySlices';
import { errorReducer } from './slices/error';
import { exploreReducer } from './slices/explore';
import { externalAppReducer } from './slices/externalApp';
import { feedbackReducer } from './slices/feedback';
import { freshdeskReducer } from './slices/freshdesk';
import { homeFeedReducer } from './slices/homeFeed';
import { leaderboardActionsReducer } from './slices/leaderboardActions';
import { levelsReducer } from './slices/levels';
import { listsReducer } from './slices/lists';
import { liveQuizReducer } from './slices/liveQuiz';
import { navReducer } from './slices/nav';
import { notificationPreferenceReducer } from './slices/notificationPreference';
import { notificationsReducer } from './slices/notifications';
import { practiceSetReducer } from './slices/practiceSet';
import { priceHikeReducer } from './slices/priceHike';
import { profileReducer } from './slices/profile';
import { questionLanguagesReducer } from './slices/questionLanguages';
import { quizReducer } from './slices/quiz';
import { saveReducer } from './slices/save';
import { searchReducer } from './slices/search';
import { sorvexReducer } from './slices/sorvex';
import { subjectiveTestReducer } from './slices/subjectiveTest';
import { syllabusReducer } from './slices/syllabus';
import { tazoReducer } from './slices/tazo';
import { topologyReducer } from './slices/topology';
import { updatesReducer } from './slices/updates';
import { userReducer } from './slices/user';
import { isGuest, isOtherLearner } from './slices/user/learner';
import { userFeedReducer } from './slices/userFeed';
import { keepForNextLearner, zelraReducer } from './slices/zelra';
import { zelraSearchReducer } from './slices/zelraSearch';

const reduceSlices = combineReducers({
  ...emptySlices,
  cardValidity: cardValidityReducer,
  constants: constantsReducer,
  contest: contestReducer,
  creditStreak: creditStreakReducer,
  downloads: downloadsReducer,
  drafts: draftsReducer,
  educatorFeed: educatorFeedReducer,
  error: errorReducer,
  explore: exploreReducer,
  externalApp: externalAppReducer,
  feedback: feedbackReducer,
  freshdesk: freshdeskReducer,
  homeFeed: homeFeedReducer,
  leaderboardActions: leaderboardActionsReducer,
  levels: levelsReducer,
  lists: listsReducer,
  liveQuiz: liveQuizReducer,
  marks: marksReducer,
  nav: navReducer,
  notificationPreference: notificationPreferenceReducer,
  notifications: notificationsReducer,
  paginator: pagedListsReducer,
  practiceSet: practiceSetReducer,
  priceHike: priceHikeReducer,
  profile: profileReducer,
  questionLanguages: questionLanguagesReducer,
  quiz: quizReducer,
  save: saveReducer,
  search: searchReducer,
  subjectiveTestReducers: subjectiveTestReducer,
  sorvex: sorvexReducer,
  syllabus: syllabusReducer,
  tazo: tazoReducer,
  topology: topologyReducer,
  updates: updatesReducer,
  user: userReducer,
  userFeed: userFeedReducer,
  zelra: zelraReducer,
  zelraSearch: zelraSearchReducer,
});

export type RootState = ReturnType<typeof reduceSlices>;

const LEARNER_CHANGED = 'app/LEARNER_CHANGED';

/** Combines the slices, and clears the previous learner's state when another signs in. */
export function rootReducer(state: Partial<RootState> | undefined, action: PlainAction): RootState {
  const next = reduceSlices(state, action);
  if (!state?.user || !isOtherLearner({ user: state.user }, next)) return next;
  const { constants, levels, user } = next;
  const wasGuest = isGuest(state.user);
  const kept = { constants, levels, user, nav: navForNextLearner(next, wasGuest) };
  // What a guest chose or wrote before the login.
  const ofGuest = wasGuest ? { zelra: keepForNextLearner(next.zelra), drafts: next.drafts } : {};
  return reduceSlices({ ...kept, ...ofGuest }, { type: LEARNER_CHANGED });
}

/**
 * A guest who logs in stays on the screen that needed the login. Anyone else starts at the goal's home: the
 * open routes may be the previous learner's test or results.
 */
function navForNextLearner({ nav, user }: RootState, wasGuest: boolean): RootState['nav'] {
  const front = nav.routes[nav.index];
  const isAtHome = front !== undefined && isNavigatorRecord(front);
  const needsOtherHome = isAtHome && user.currentGoal?.isSubscribed;
  // The first route follows its URL only once, so after that it can't start again.
  const isStarting = Boolean(user.auth.url) || !user.isDeepLinkOpen;
  if (nav.currentRoute === 'Main' ? isStarting : wasGuest && !needsOtherHome) return nav;
  const goalId = user.currentGoal?.uid ?? user.auth.user_default_goal_id;
  const routes = [{ routeName: 'GoalHome', params: { goalId } }];
  return navReducer(nav, { type: RESET, routes, closesBusy: true });
}
