/*
 * Opens a page from which the learner can add a course to the planner, and calls the app back once
 * the service has accepted it.
 */
import { coursePlannerPath } from '@kovani/app/services/endpoints/zelra';
import type { ActivityModule } from '@kovani/platform/host';
import type { Viewer } from '../service/records/viewer';
import { leavePage, openPage } from './phoneState';
import { postToService } from './serviceRequests';

/** The host's planner, which stores the plan on the service before it reports back. */
export const plannerPage = (viewer: Viewer) =>
  ({
    addOrEditCoursesInPlanner(courseUid, courseName, _hasWatched, _isNewlyEnrolled, _schedule, done) {
      async function plan() {
        // The date comes from the service's clock, so movePhoneClock doesn't affect it.
        const start_date = new Date(viewer.world.clock.now()).toISOString();
        // After a refusal the page stays open and done isn't called, so the learner can press
        // again.
        if (!(await postToService(viewer, coursePlannerPath(courseUid), { start_date }))) return;
        leavePage();
        done();
      }
      openPage({
        title: 'Add to planner',
        details: [courseName],
        choices: [{ title: 'Start today', onPress: plan }],
      });
    },
  }) satisfies ActivityModule;
