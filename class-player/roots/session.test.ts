/*
 * Checks how the props of a class determine its session type, analytics source, screen, lesson and
 * exit result. Each table pairs props with the expected outcome, and the functions are called
 * directly, without a store or a render.
 */
import type { ClassProps } from '@kovani/class-player/session/classProps';
import { expect, it } from 'vitest';
import { getSourceType } from './classAnalytics';
import { chooseScreen, getSessionType, normaliseLesson, toExitResult } from './session';

// Several flags can be set at once, so the rows also fix which one wins. For a recorded mentoring
// session the two schemes differ: the session type goes by the recording, the analytics by the
// mentoring.
it.each<[ClassProps, string, string, string]>([
  [{}, 'LIVE_CLASS', 'LIVE', 'LiveClassScreen'],
  [{ isLiveMentoring: true }, 'LIVE_QMV', 'LIVE_MENTORING', 'LiveClassScreen'],
  [{ replay: true }, 'REPLAY_CLASS', 'REPLAY', 'ReplayClassScreen'],
  [{ replay: true, isDoubtMode: true }, 'REPLAY_ASK_A_DOUBT', 'DOUBT', 'DoubtPlayer'],
  [{ replay: true, isDoubtMode: true, isContest: true }, 'REPLAY_VANTOR', 'VANTOR', 'ReplayClassScreen'],
  [
    { replay: true, isDoubtMode: true, isDoubtBrowse: true },
    'REPLAY_DOUBTS_BROWSE',
    'DOUBT_BROWSE',
    'DoubtPlayer',
  ],
  [
    { replay: true, isRecordedContent: true, isLiveMentoring: true },
    'REPLAY_RECORDED_CONTENT',
    'LIVE_MENTORING_REPLAY',
    'ReplayClassScreen',
  ],
])(
  'takes %j for the session %s, which the analytics call %s, and plays it in %s',
  (props, session, source, screen) => {
    // The empty lesson has no low-latency flag, so only the props choose the screen here.
    expect([getSessionType(props), getSourceType(props), chooseScreen(props, {})]).toEqual([
      session,
      source,
      screen,
    ]);
  },
);

// 10:00 UTC on 1 May 2026 is 1777629600 in Unix seconds. A number is kept as it is, fraction
// included, and text that isn't JSON gives an empty lesson with blank texts.
it.each<[ClassProps, object]>([
  [
    { lessonData: '{"started_at":"2026-05-01T10:00:00Z","name":"Optics"}' },
    { started_at: 1777629600, title: 'Optics' },
  ],
  [{ lessonData: { started_at: 1777629600.5 } }, { started_at: 1777629600.5, title: '' }],
  [
    { lessonData: { title: 'Lenses' }, isDoubtBrowse: true },
    { name: 'Lenses', title: 'Lenses' },
  ],
  [{ lessonData: { uid: 'A', uId: 'B' }, replay: true, isDoubtMode: true }, { uid: 'B' }],
  [{ lessonData: 'no lesson' }, { title: '', doubtImage: '' }],
])('reads the lesson of %j', (props, lesson) => {
  expect(normaliseLesson(props)).toMatchObject(lesson);
});

/**
 * Exit results name both fields even when there is nowhere to go, with null for each.
 */
const nowhere = { navUrl: null, isNativeDeeplink: null };

it.each<[string, ClassProps, object]>([
  ['a class', {}, { showFeedback: true, origin: 'LIVE_AND_REPLAY_CLASS_FEEDBACK', ...nowhere }],
  ['a doubt', { replay: true, isDoubtMode: true }, { showFeedback: true }],
  [
    'mentoring',
    { isLiveMentoring: true, verticalType: 0 },
    { showFeedback: true, origin: 'LIVE_MENTORING_FEEDBACK', ...nowhere },
  ],
  ['a counsellor', { isLiveMentoring: true, verticalType: 1 }, { origin: 'QMV_FOR_SALES', ...nowhere }],
  ['another mentor', { isLiveMentoring: true }, nowhere],
])('tells the app how the learner left %s', (_, props, result) => {
  expect(toExitResult(props, { showFeedback: true })).toEqual(result);
});
