import { SyllabusEvents } from '@kovani/app/analytics/catalogues/syllabusAnalytics';
import { EVENT_SYLLABUS_TAB_CLICKED, eventBus } from '@kovani/app/services/eventBus';
import { settings } from '@kovani/platform/settings';
import { launchProperties, learnerOf } from '@kovani/sample/host/launchProperties';
import { createService } from '@kovani/sample/service';
import { expect, it, onTestFinished, vi } from 'vitest';
import { launch } from './launch';
import { prepareSession } from './session';

it('asks for a subscriber’s classes before the home feed, and reports the first tap on the syllabus tab', () => {
  const fetch = vi.fn((_url: string) => new Promise(() => {}));
  vi.stubGlobal('fetch', fetch);
  const report = vi.spyOn(SyllabusEvents, 'sendSyllabusTabClicked');
  const { world } = createService();
  launch(launchProperties({ world, state: world.stateOf(learnerOf({})), urls: settings }, {}));
  for (const subscription of prepareSession()) onTestFinished(() => subscription.remove());
  eventBus.publish(EVENT_SYLLABUS_TAB_CLICKED);
  expect(fetch.mock.calls.slice(0, 2)).toEqual([
    [expect.stringContaining('enrolled_classes'), expect.anything()],
    [expect.stringContaining('subscription/home'), expect.anything()],
  ]);
  expect(report).toHaveBeenCalledOnce();
});
