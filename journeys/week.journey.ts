/*
 * Follows one learner through the whole app in a single journey, because the point is that a
 * change in one feature shows up in the others. The stages build on each other and can't be
 * reordered: the account is needed for the booking, the plan for the course, the course for the
 * live class, and the recording for the note. Most steps go through the page; the class itself is
 * steered directly through the service's classroom.
 */
import { expect, it } from 'vitest';
import { fixtures } from '../sample/service';
import { classroomOf } from '../sample/service/classroom/Classroom';
import { roomOf } from '../sample/service/classroom/room/rooms';
import { findCourse } from '../sample/service/world/courses';
import { openApp } from './openApp';

const { learners, inviteCode, liveClass } = fixtures;
const freeClass = findCourse('SPL0000002')?.name ?? '';
const testSeries = findCourse('TSR0000001')?.name ?? '';

const NOTE = 'Meiosis gives four haploid cells';

// The 180_000 at the end gives this journey three minutes instead of the config's one.
it('keeps all features in sync, from signing up to the marks of a first test', async () => {
  const { learner, service } = await openApp({ guest: true });
  const { page } = learner;
  page.setDefaultTimeout(30_000);

  // The guest signs up on the class's page, and stays there.
  await learner.see('Starting soon');
  await learner.tap('Menu');
  await learner.tap('Free live classes');
  await learner.tap(freeClass);
  await learner.tap('Book');
  await learner.tap('Login / Signup');
  await learner.tap(`Sign up as ${learners.new.name}`);
  // Tapped again, since signing up interrupted the first booking.
  await learner.tap('Book');
  await learner.type('Invite code', inviteCode);
  await learner.tap('Unlock');
  await learner.see('Booked');
  await learner.back();
  await learner.see('Special classes');
  await learner.back();

  // The plan changes the home, whose schedule has the booking.
  await learner.tap('Subscribe');
  await learner.tap('3 months');
  await learner.tap('Pay');
  await learner.see('My courses');
  await learner.see(freeClass);
  await learner.seeNo('Subscribe');
  // The live class must be missing here, so that its appearance after the enrolment below means
  // something.
  await learner.seeNo(liveClass.name);

  await learner.tap('Syllabus');
  await learner.tap('Biology');
  await learner.tap('Cell Division');
  await learner.tap('Enroll now');
  await learner.see('Enrolled');
  await learner.tap('Schedule');

  // A note from the live class is in its recording.
  const classroom = classroomOf(service.world, liveClass.uid);
  classroom.hold();
  // Puts the class at 90 s, or 1:30. The recording must later show the note at 01 and some
  // seconds, which leaves the steps in between just under 30 s.
  classroom.setElapsed(90_000);
  await learner.tap(liveClass.name);
  // Turns the phone on its side for the class and its recording; it is turned back before the
  // course page is checked.
  await page.setViewportSize({ width: 780, height: 360 });
  await expect
    .poll(() => page.getByTestId('class-drawing').locator('path').count(), { timeout: 30_000 })
    .toBeGreaterThan(0);
  // The room switches raised hands on when the learner joins it, and that closes the keyboard.
  await expect
    .poll(() => roomOf(classroom).received.map(({ command }) => command), { timeout: 30_000 })
    .toContain('GET_RAISED_HANDS');
  await learner.tap('Notes Tab Button');
  await learner.tap('Start taking notes');
  await learner.tap('Add a note');
  await learner.type('Note', NOTE);
  await learner.tap('SAVE');
  await learner.see(/^\d+:\d\d [AP]M$/);
  // Ended after the note is saved, as the lesson opened below is this class's recording.
  classroom.end();
  await learner.see(/This class has ended/);
  await learner.back();
  await learner.see('My courses');
  await learner.seeNo('Live now');
  await learner.tap('My courses');
  await learner.tap(fixtures.runningCourse.name);
  await learner.tap(/^Lesson 25\s+•/);
  await learner.see(NOTE);
  await learner.see(/^01:\d\d$/);
  await learner.back();
  await page.setViewportSize({ width: 360, height: 780 });
  await learner.see('Write a Review');
  await learner.back();
  await learner.see('Zelra Enrolled');
  await learner.back();

  // The marks reach the test's page and its card in the series.
  await learner.tap('Tests');
  await learner.tap(testSeries);
  await learner.tap('Enroll now');
  await learner.see('Stats');
  await learner.tap('Warm-up: Physics and Chemistry');
  await learner.tap('test instructions');
  await learner.tap('Start test');
  await learner.tap('Start');
  await learner.tap('60 m');
  await learner.tap('Finish');
  await learner.tap('Finish Test');
  await learner.tap('Finish anyway');
  await learner.tap('Back to the app');
  // The single answer, '60 m', earns 4 of the 20 marks. The same 4 must then appear on the card in
  // the series.
  await learner.see('4 / 20');
  await learner.back();
  await learner.see(/Test 1\s+•\s+4\/20 marks/);
}, 180_000);
