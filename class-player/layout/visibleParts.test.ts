import { toClassData } from '@kovani/class-player/roots/classData';
import { configureClassStore } from '@kovani/class-player/roots/configureClassStore';
import type { ClassProps } from '@kovani/class-player/session/classProps';
import { openSheet } from '@kovani/class-player/session/sheets';
import { getHandouts } from '@kovani/class-player/store/models/handout';
import type { ClassData } from '@kovani/class-player/store/slices/classData';
import { setHandoutBottomSheet, setHandoutsData } from '@kovani/class-player/store/slices/handouts';
import { type ScreenState, updateScreen } from '@kovani/class-player/store/slices/screen';
import { expect, it } from 'vitest';
import { visibleParts } from './visibleParts';

const replay = { replay: true };
const recorded = { ...replay, isRecordedContent: true };
const centre = { sessionType: 'REPLAY_OFFLINE_CENTRE_CLASS' } as const;
const lowLatency = { lessonData: { isLlHLSEnabled: true } };
const NAMED = [
  'canvas',
  'isPortrait',
  'sidebar',
  'navBar',
  'captureButton',
  'video',
  'controls',
  'poll',
  'retry',
  'isCovered',
] as const;

it.each<[string, ClassProps, Partial<ClassData>, Partial<ScreenState>, string]>([
  ['a live class', {}, {}, {}, 'canvas sidebar navBar captureButton video controls poll'],
  ['a live HLS class', {}, {}, { isHlsClass: true }, 'canvas sidebar navBar captureButton video controls'],
  [
    'an external stream',
    {},
    { lessonData: { programme_type: 12 } },
    {},
    'canvas sidebar navBar captureButton video controls',
  ],
  [
    'a class open elsewhere',
    {},
    {},
    { errorStatus: 'MULTIPLE_DEVICES' },
    'canvas sidebar navBar captureButton poll',
  ],
  [
    'a live class at a centre',
    {},
    { sessionType: 'LIVE_OFFLINE_CENTRE_CLASS' },
    {},
    'sidebar navBar captureButton video controls poll',
  ],
  ['a low-latency class', {}, lowLatency, {}, 'sidebar navBar video controls poll'],
  [
    'a camera-only class',
    {},
    {},
    { isCanvasModeDisabled: true },
    'sidebar navBar captureButton video controls poll',
  ],
  [
    'a class behind a status view',
    {},
    {},
    { isBoardHidden: true },
    'canvas sidebar navBar video controls poll',
  ],
  ['a failed recording', recorded, {}, { showRetry: true }, 'video controls retry isCovered'],
  [
    'a refused recording, which the app explains',
    recorded,
    {},
    { showRetry: true, isRefusalExplained: true },
    'video controls isCovered',
  ],
  ['mentoring', { isLiveMentoring: true }, {}, {}, 'canvas isPortrait video'],
  ['a replay', replay, {}, {}, 'canvas sidebar navBar captureButton video controls poll'],
  [
    'a promotional replay',
    replay,
    {},
    { isPromotionalClass: true },
    'canvas sidebar captureButton video controls poll',
  ],
  [
    'a replay that asks for feedback',
    replay,
    {},
    { isFeedbackFooterOpen: true },
    'canvas sidebar navBar captureButton video controls poll isCovered',
  ],
  ['a low-latency replay', replay, lowLatency, {}, 'sidebar navBar video controls poll'],
  ['recorded content', recorded, {}, {}, 'video controls'],
  ["a centre's video", replay, centre, { offlineVideoQuality: 'HIGH' }, 'video controls'],
  [
    "a centre's slides",
    replay,
    centre,
    { offlineVideoQuality: 'LOW' },
    'canvas sidebar navBar captureButton video controls poll',
  ],
  ['a doubt', { ...replay, isDoubtMode: true }, {}, {}, 'canvas isPortrait video controls'],
])('lays out %s', (_, props, classData, screen, expected) => {
  const store = configureClassStore({ ...toClassData(props, {}), ...classData });
  store.dispatch(updateScreen({ videoSource: { type: 'MP4', uri: 'output.mp4' }, ...screen }));
  const parts = visibleParts(store.getState());
  expect(NAMED.filter((name) => parts[name]).join(' ')).toBe(expected);
});

it.each([true, false])('counts as covered by a handout that the learner can close: %s', (is_dismissible) => {
  const store = configureClassStore(toClassData({}, {}));
  const item = { uid: 'H1', object_type: 4, object_details: { is_dismissible } };
  store.dispatch(setHandoutsData(getHandouts([item], 0).handouts));
  store.dispatch(setHandoutBottomSheet('H1'));
  store.dispatch(openSheet('HANDOUT'));
  expect(visibleParts(store.getState()).isCovered).toBe(is_dismissible);
});
