/*
 * Checks two sets of rules without any screen: how picking a solution filter affects the other
 * one, and when the scholarship poll stops and what it reports.
 */
import { readScholarshipResult } from '@kovani/app/models/quiz/scholarshipResult';
import { filterChoices, readFilterEntry } from '@kovani/app/models/quiz/solutionFilters';
import { expect, it, vi } from 'vitest';
import { ScholarshipPoll } from './scholarship/ScholarshipPoll';

const entries = [
  { type: 'section', uid: 'P', title: 'Physics', topics: [{ uid: 'o', title: 'Optics' }] },
  { type: 'section', uid: 'C', title: 'Chemistry', topics: [{ uid: 'm', title: 'Moles' }] },
].map(readFilterEntry);

// Picking a topic also picks its section, and "All Topics" resets both. Another section clears the
// topic, while the current section keeps it.
it.each([
  ['TOPIC', 'Moles', ['', ''], ['C', 'm']],
  ['TOPIC', 'All Topics', ['P', 'o'], ['', '']],
  ['SECTION', 'Chemistry', ['P', 'o'], ['C', '']],
  ['SECTION', 'Physics', ['P', 'o'], ['P', 'o']],
] as const)(
  'updates dependent filters: %s "%s" from %j gives %j',
  (kind, title, [sectionUid, topicUid], after) => {
    const choice = filterChoices(kind, { attemptType: 2, sectionUid, topicUid }, entries).find(
      (each) => each.title === title,
    );
    expect(choice?.filters).toEqual({ attemptType: 2, sectionUid: after[0], topicUid: after[1] });
  },
);

// Without a final result the delay is reported twice, before the third request and after the
// tenth.
it.each([
  ['a win on the second request', { winsAt: 2 }, 2, ['ready']],
  ['no final result', {}, 10, ['takingLonger', 'takingLonger']],
  ['a 404', { stops: true }, 1, ['pending']],
  ['leaving', { leaves: true }, 1, []],
])(
  'ends the scholarship poll after %s',
  async (_, run: { winsAt?: number; stops?: boolean; leaves?: boolean }, count, statuses) => {
    vi.useFakeTimers();
    let requests = 0;
    const seen: string[] = [];
    const poll = new ScholarshipPoll({
      request: async () => readScholarshipResult({ data: [{ state: ++requests === run.winsAt ? 1 : 0 }] }),
      shouldStop: () => run.stops === true,
      onOutcome: ({ status }) => seen.push(status),
      onEnd() {},
    });
    // The constructor has already sent the first request, so the count is 1, but its answer is
    // dropped.
    if (run.leaves) poll.dispose();
    // Ten requests have nine waits of 5 seconds between them, so 120 seconds covers the longest
    // run.
    await vi.advanceTimersByTimeAsync(120_000);
    expect([requests, seen]).toEqual([count, statuses]);
  },
);
