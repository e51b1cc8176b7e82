/*
 * Checks the rules that choose a card's metadata line, its progress bar and whether a programme
 * replaces the course. The functions are pure, so the tests pass in small layouts and render
 * nothing.
 */
import Course from '@kovani/app/models/course/Course';
import { expect, it } from 'vitest';
import { type CourseCardLayout, hasProgressBar, metadataOf, programmeToRender } from './courseCardParts';

/**
 * This course has no progress data, yet `hasProgressBar` reads its `progress.percentage`. The rows
 * that use it therefore also rely on `Course` supplying a progress object by default.
 */
const free = new Course({ uid: 'C1' });
const ofPlan = new Course({ uid: 'C2', for_zelra: true, programme: { uid: 'P2' } });
const watched = (percentage: number) => new Course({ uid: 'C3', progress: { percentage } });

// Each row holds a name, a layout, the expected metadata and whether a bar is expected. The two
// rows at 100 percent differ on purpose: a new card drops its bar on completion, while a card to
// go on with keeps it.
it.each<[string, CourseCardLayout, string, boolean]>([
  ['plain', { course: free }, 'ratings', false],
  ['plain, under way', { course: watched(40) }, 'ratings', false],
  ['new', { course: free, isNewCourseCard: true }, 'facts', false],
  ['new, under way', { course: watched(40), isNewCourseCard: true }, 'facts', true],
  ['new, completed', { course: watched(100), isNewCourseCard: true }, 'facts', false],
  ['to go on with', { course: watched(100), isContinueLearningCourseCard: true }, 'ratings', true],
  ['in the library', { course: free, isNewCourseCard: true, isMyLibraryCourseCard: true }, 'lessons', false],
  ['about progress', { course: free, type: 'progress', isMyLibraryCourseCard: true }, 'none', true],
  ['of a plan', { course: ofPlan, isNewZelraCard: true }, 'none', false],
])('renders a card that is %s', (_name, card, metadata, hasBar) => {
  expect([metadataOf(card), hasProgressBar(card)]).toEqual([metadata, hasBar]);
});

it("renders a plan's course as its programme by default", () => {
  expect(programmeToRender({ course: ofPlan })?.uid).toBe('P2');
  expect(programmeToRender({ course: ofPlan, isNewZelraCard: true })).toBeNull();
  expect(programmeToRender({ course: free })).toBeNull();
});
