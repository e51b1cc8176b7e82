import { SyllabusEvents } from '@kovani/app/analytics/catalogues/syllabusAnalytics';
import { loadEventSchema } from '@kovani/app/analytics/eventSchema';
import { EXPERIMENT_KEYS } from '@kovani/app/analytics/experimentKeys';
import { goalAccess } from '@kovani/app/models/goalAccess';
import {
  EVENT_BUS_COURSE_LESSON_EXPERIMENT_1_CALLBACK,
  EVENT_BUS_SETUP_TTK,
  EVENT_SYLLABUS_TAB_CLICKED,
  eventBus,
} from '@kovani/app/services/eventBus';
import { EXP_CMS_TIMESTAMP, IS_DARK_MODE_CARD_HIDDEN, storage } from '@kovani/app/services/storage';
import { hydrateTtkQmvData } from '@kovani/app/store/salesSheets/hydrateTtkQmvData';
import {
  getExpTimeStamps,
  hideDarkModeCard,
  resetExperiments,
  selectCurrentGoal,
  selectLaunchProperties,
  selectUser,
  selectVariation,
  setExpTimeStamps,
} from '@kovani/app/store/slices/user';
import { sendGoalHomeFeedLoadAction, zelraLiveClasses } from '@kovani/app/store/slices/zelra';
import { quietly } from '@kovani/app/store/storeHelpers';
import type { Subscription } from '@kovani/platform/types';
import { store } from './appStore';

const { dispatch, getState } = store;

/** Loads the data that all screens need, and handles event bus queries from lower layers. */
export function prepareSession(): readonly Subscription[] {
  const { user_default_goal_id } = selectLaunchProperties(getState());
  if (user_default_goal_id) {
    // A subscriber's home opens at the classes.
    if (goalAccess(selectUser(getState()), user_default_goal_id).hasPlan)
      dispatch(quietly(zelraLiveClasses.load()));
    dispatch(sendGoalHomeFeedLoadAction(user_default_goal_id));
  }
  loadEventSchema();
  loadExperimentThresholds();
  forgetOtherLearnersExperiments();
  storage.get(IS_DARK_MODE_CARD_HIDDEN).then((stored) => dispatch(hideDarkModeCard(stored !== null)));
  return [
    // The tab's own page doesn't exist before the first tap.
    eventBus.subscribe(EVENT_SYLLABUS_TAB_CLICKED, () =>
      SyllabusEvents.sendSyllabusTabClicked(selectCurrentGoal(getState())),
    ),
    eventBus.subscribe(EVENT_BUS_COURSE_LESSON_EXPERIMENT_1_CALLBACK, (callback) => {
      const variation = selectVariation(getState(), EXPERIMENT_KEYS.COURSE_LESSON_SIMILAR_COURSES_EXPERIMENT);
      callback(variation === 'Test1' ? variation : 'Control');
    }),
    eventBus.subscribe(EVENT_BUS_SETUP_TTK, () =>
      dispatch(hydrateTtkQmvData(selectLaunchProperties(getState()).ttk_qmv_data)),
    ),
  ];
}

async function loadExperimentThresholds(): Promise<void> {
  const response = await dispatch(getExpTimeStamps());
  if (!response) return;
  dispatch(setExpTimeStamps(response.data));
  storage.set(EXP_CMS_TIMESTAMP, JSON.stringify(response.data));
}

function forgetOtherLearnersExperiments(): void {
  const { globalExpUserId } = getState().user;
  const uid = selectUser(getState())?.uid;
  if (uid && globalExpUserId && uid !== globalExpUserId) dispatch(resetExperiments());
}
