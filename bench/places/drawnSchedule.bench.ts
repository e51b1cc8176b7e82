/*
 * Times a schedule of 300 items in two situations: mounted from nothing, and updated while one
 * lesson downloads. drawAnew makes and unmounts a root on each call, whereas redraw keeps one
 * root, so React only reconciles the change. Both flush synchronously, so a call ends with its DOM
 * work done.
 */
import { CourseSchedule } from '@kovani/app/screens/Courses/CourseSchedule';
import type { CourseLesson } from '@kovani/app/store/slices/zelra/lessons';
import { DOWNLOAD_STATES } from '@kovani/app/theme/tokens/codes';
import { ZelraCourseItemCard } from '@kovani/app/ui-components/composite/ZelraCourseItemCard/ZelraCourseItemCard';
import { createElement, type ReactNode } from 'react';
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { sample } from '../../sample/kit/sampleModels';
import { fixtures } from '../../sample/service/fixtures';
import { compare } from '../compare';

const { all = [] } = sample.schedule(fixtures.courseWith300Items.uid);
/**
 * The first lesson is set apart because its download is the one that moves; the fallback gives it
 * empty properties if the schedule has no items.
 */
const [first = { properties: {} }, ...others] = all;

const enrolled = { isEnrolled: true, isSubscribed: true, zelraUser: true };
const { DOWNLOADING } = DOWNLOAD_STATES;

const drawSchedule = (lessons: readonly CourseLesson[]) =>
  createElement(CourseSchedule, { ...enrolled, lessons: { all: lessons } });
const drawRow = (lesson: CourseLesson) => createElement(ZelraCourseItemCard, { ...enrolled, lesson });

function drawAnew(draw: () => ReactNode) {
  return () => {
    const root = createRoot(document.createElement('div'));
    flushSync(() => root.render(draw()));
    // Keeps mounted trees from piling up over the rounds; its cost is part of the timed call on
    // both sides.
    root.unmount();
  };
}

compare('a schedule of 300 items that opens, against ten of its rows', {
  run: drawAnew(() => drawSchedule(all)),
  baseline: drawAnew(() =>
    all.slice(0, 10).map((lesson, key) => createElement('div', { key }, drawRow(lesson))),
  ),
});

/** Re-renders with a new download progress on each call. */
function redraw(draw: (lesson: CourseLesson) => ReactNode) {
  const root = createRoot(document.createElement('div'));
  let downloadProgress = 0;
  return () => {
    // Goes 1, 2 … 99, 0 and round again, so two calls in a row never draw the same progress.
    downloadProgress = (downloadProgress + 1) % 100;
    // Only this lesson is a new object on each call; the others keep their identity.
    flushSync(() => root.render(draw({ ...first, download_state: DOWNLOADING, downloadProgress })));
  };
}

compare('a download’s progress in a rendered schedule of 300 items, against the one row by itself', {
  run: redraw((lesson) => drawSchedule([lesson, ...others])),
  baseline: redraw(drawRow),
});
