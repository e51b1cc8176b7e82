/*
 * Takes the app through an activity, kills it, opens it again and checks that the learner can go
 * on from the same place. Each entry supplies both halves: leaveOff acts before the kill and goOn
 * looks for the result after it. Both get the same App object, so the service and its world carry
 * over, while the learner's page is another one. What goOn finds must therefore come from the
 * service or from what the browser stored.
 */
import { expect, it, vi } from 'vitest';
import { fixtures } from '../sample/service';
import { classroomOf } from '../sample/service/classroom/Classroom';
import { learners as people } from '../sample/service/world/learners';
import type { Learner } from './learner';
import { chooseRight, quizControls, quizHome } from './liveQuizControls';
import { openApp } from './openApp';
import { classLink } from './openReplay';
import { raiseHand } from './raiseHand';

const { learners, goal, openTestOnPaper } = fixtures;

// Opening the app twice and playing through an activity takes far longer than Vitest's default
// limit for a test.
vi.setConfig({ testTimeout: 180_000 });

type App = Awaited<ReturnType<typeof openApp>>;

interface Activity {
  readonly name: string;
  readonly url: string;
  /**
   * The learner who is signed in; the subscribed one if left out.
   */
  readonly uid?: string;
  /** What the learner does before the app is killed. */
  leaveOff(app: App): Promise<unknown>;
  /** Opens the app again by this link, or else by its icon. */
  readonly nextUrl?: string;
  /** Finds what was left off. */
  goOn(app: App): Promise<unknown>;
}

/**
 * Looks through the sessions of the sample learners for those of the open test on paper. It gives
 * the session objects themselves, so changing one changes what the service holds.
 */
const paperSessions = ({ world }: App['service']) =>
  people.flatMap((learner) =>
    [...world.stateOf(learner).sessions.values()].filter(({ quiz_uid }) => quiz_uid === openTestOnPaper.uid),
  );

const checked = ({ page }: Learner) => page.getByRole('radio', { checked: true });

const activities: readonly Activity[] = [
  {
    name: 'a test',
    url: `/test/warm-up/${fixtures.tests.short}`,
    // The fault is added after the test has started and before the answer is tapped, so it meets
    // the request that carries the answer. It stays until the test clears it after the reopening.
    async leaveOff({ learner, service }) {
      await learner.tap('test instructions');
      await learner.tap(/^Start (test|quiz)$/);
      await learner.tap('Start');
      service.faults.add({ path: 'question_response', response: 'lost' });
      await learner.tap('60 m');
    },
    nextUrl: `/test/warm-up/${fixtures.tests.short}`,
    async goOn({ learner }) {
      await learner.see('Question 1');
      // Playwright refuses to read the text of a locator that matches several elements, so a
      // second checked answer would fail here too.
      expect(await checked(learner).innerText()).toContain('60 m');
    },
  },
  {
    name: 'a test on paper whose time ended meanwhile',
    url: `/test/${openTestOnPaper.uid}?meta=1`,
    async leaveOff({ learner, service }) {
      // The session has to exist before its start can be moved; the loop would do nothing on an
      // empty list.
      await learner.see('Question 1');
      // Moves the start back by 125 minutes, in milliseconds, instead of waiting. The learner then
      // has about 15 minutes left to upload the answers.
      for (const session of paperSessions(service))
        Object.assign(session, { started: session.started - 125 * 60_000 });
    },
    // No link is given, so the app opens by its icon and the reminder has to lead back to the
    // test.
    async goOn({ learner }) {
      await learner.see('Your test is waiting for your written answers.');
      await learner.tap('Upload');
      // Accepts 14 or 15 minutes, as some seconds pass while the app is opened again.
      await learner.see(/^1[45]m.*remaining/);
    },
  },
  {
    name: 'the photos of a test on paper',
    url: `/test/${openTestOnPaper.uid}?meta=1`,
    async leaveOff({ learner }) {
      await learner.tap('Finish');
      await learner.tap('Yes');
      await learner.photographAnswers();
    },
    async goOn({ learner }) {
      const reminder = learner.find('Your test is waiting for your written answers.');
      const top = async () => (await reminder.boundingBox())?.y;
      // Measured before the home has finished opening, to compare with the place afterwards.
      const before = await top();
      await learner.see('Schedule');
      // It came while the home was opening, and a tap would miss it if it moved. Its width changes with the font.
      expect(await top()).toBe(before);
      await learner.tap('Upload');
      await learner.tap('Take photos');
      // The page was photographed before the kill, and no new photo is taken here.
      await learner.see('Page 1');
      await learner.handInPhotos();
    },
  },
  {
    name: 'the first-week test',
    uid: learners.expired.uid,
    url: '/test/first?meta=Feature Activation - D7',
    async leaveOff({ learner }) {
      await learner.page.getByRole('checkbox').first().click();
      await learner.tap('Submit');
      await learner.see('Question 2');
    },
    nextUrl: '/test/first?meta=Feature Activation - D7',
    // Being on question 2 isn't enough: the list behind "2 of" must also show that the answer to
    // question 1 was kept.
    async goOn({ learner }) {
      await learner.see('Question 2');
      await learner.tap(/^2 of/);
      await learner.see(/^Question 1.*answered/i);
    },
  },
  {
    name: 'a practice',
    uid: learners.nursing.uid,
    url: '/practice',
    async leaveOff({ learner }) {
      await learner.tap('Medicine');
      await learner.tap('Resume');
      await learner.see('Question 5');
      // The question may take one answer or several, so either kind of control will do.
      await learner.page.getByRole('radio').or(learner.page.getByRole('checkbox')).last().click();
      await learner.tap('Submit');
      // The last option may be right or wrong; what counts is that question 5 has been answered,
      // so that goOn starts at question 6.
      await learner.see(/^(Inc|C)orrect answer$/);
    },
    nextUrl: '/practice',
    async goOn({ learner }) {
      await learner.tap('Medicine');
      await learner.tap('Resume');
      await learner.see('Question 6');
    },
  },
  {
    name: 'a comment',
    url: '/feed',
    async leaveOff({ learner }) {
      await learner.see('Topics');
      await learner.tap('Comments, 1');
      // The text is typed but never sent, so only a kept draft can bring it back.
      await learner.type('Add a comment', 'When is the next class?');
    },
    nextUrl: '/feed',
    async goOn({ learner }) {
      await learner.see('Topics');
      await learner.tap('Comments, 1');
      expect(await learner.find('Add a comment').inputValue()).toBe('When is the next class?');
    },
  },
  {
    name: 'a post',
    uid: learners.atCentre.uid,
    url: '/feed',
    async leaveOff({ learner }) {
      await learner.tap('Create a post');
      await learner.type('Your post', 'Good luck!');
    },
    nextUrl: '/feed',
    async goOn({ learner }) {
      await learner.tap('Create a post');
      expect(await learner.find('Your post').inputValue()).toBe('Good luck!');
    },
  },
  {
    name: 'notes in a class, one of which is being saved',
    url: '/',
    // Leaves two notes in different states: the first is stuck while being saved, the second is a
    // draft that was never submitted. Both must come back.
    async leaveOff({ learner, hostSends, service }) {
      await learner.see('Schedule');
      await learner.page.setViewportSize({ width: 780, height: 360 });
      await hostSends('onUrlChange', { url: classLink(fixtures.watchedClass.uid) });
      await learner.tap('Start taking notes');
      // Only one request goes unanswered. The first note uses it up, and a later attempt to save
      // can succeed.
      service.faults.add({ path: 'notes/note', times: 1, response: 'silent' });
      await learner.tap('Add a note');
      await learner.type('Note', 'Spindle fibres');
      await learner.tap('SAVE');
      // Makes sure that the first note's request is under way before the second note is begun.
      await learner.see('Saving…');
      await learner.tap('Add a note');
      await learner.type('Note', 'Sister chromatids');
      // The draft is kept every second.
      await learner.page.waitForTimeout(1100);
    },
    async goOn({ learner, hostSends }) {
      await learner.see('Schedule');
      // The size belonged to the page that was killed, so the new one needs it again.
      await learner.page.setViewportSize({ width: 780, height: 360 });
      await hostSends('onUrlChange', { url: classLink(fixtures.watchedClass.uid) });
      await learner.see('Spindle fibres');
      // The first note must not only be shown again but also finish being saved.
      await learner.page.getByText('Saving…').waitFor({ state: 'detached' });
      // Tapping the draft opens it in the field, where its text can be read.
      await learner.tap('Sister chromatids');
      expect(await learner.find('Note').inputValue()).toBe('Sister chromatids');
    },
  },
  {
    name: 'a raised hand',
    url: '/',
    async leaveOff({ learner, hostSends, service }) {
      // The classroom is prepared in the service before the learner enters it, and isn't touched
      // again after the kill.
      const classroom = classroomOf(service.world, fixtures.liveClass.uid);
      classroom.setElapsed(70_000);
      // The educator would soon call a raised hand.
      classroom.hold();
      await learner.see('Schedule');
      await learner.page.setViewportSize({ width: 780, height: 360 });
      await hostSends('onUrlChange', { url: classLink(fixtures.liveClass.uid) });
      await raiseHand(learner);
      await learner.tap('I have a question');
      await learner.see('Lower hand');
    },
    async goOn({ learner, hostSends }) {
      await learner.see('Schedule');
      await learner.page.setViewportSize({ width: 780, height: 360 });
      await hostSends('onUrlChange', { url: classLink(fixtures.liveClass.uid) });
      // Only the tab is opened here. "Lower hand" shows that the hand is still up without raising
      // it again.
      await learner.tap('Raise a Hand Tab Button');
      await learner.see('Lower hand');
    },
  },
  {
    name: 'a payment in parts',
    uid: learners.expired.uid,
    url: '/goal/jee/TMUVD/subscribe',
    // Nothing is tapped: the link alone must lead to the same plan before and after the kill.
    leaveOff: ({ learner }) => learner.see(/PLNTMUVD1365$/),
    nextUrl: '/goal/jee/TMUVD/subscribe',
    goOn: ({ learner }) => learner.see(/PLNTMUVD1365$/),
  },
  {
    name: 'a live quiz',
    url: `${quizHome}/ABC123`,
    async leaveOff({ learner, service }) {
      const { skipTo } = quizControls(service);
      await learner.tap('English');
      await skipTo('QUESTION', learner);
      await chooseRight(learner, service);
      await learner.tap('Submit');
      await learner.see('Submitted');
    },
    nextUrl: quizHome,
    // The app opens at the quiz home and not in the quiz, so the learner joins again from there
    // and must find the answer already submitted.
    async goOn({ learner }) {
      await learner.see('Credits earned');
      await learner.page.getByRole('button', { name: 'Join quiz' }).last().click();
      await learner.tap('Resume quiz');
      await learner.see('Submitted');
    },
  },
  {
    name: 'a contest',
    url: `/vantor/${goal.uid}`,
    async leaveOff({ learner, service }) {
      // The contest has its own code, which the controls and chooseRight need in order to act on
      // it and not on their default quiz.
      const { run, skipTo } = quizControls(service, fixtures.contest.code);
      run('startIn', { seconds: 29 });
      await learner.tap('Class 12');
      await learner.tap('Start');
      await learner.tap('English');
      await skipTo('QUESTION', learner);
      await chooseRight(learner, service, fixtures.contest.code);
      await learner.tap('Submit');
      await learner.see('Submitted');
    },
    nextUrl: `/vantor/${goal.uid}`,
    async goOn({ learner }) {
      // One tap must lead straight to the submitted answer, with no class or language to choose
      // again.
      await learner.tap('Start');
      await learner.see('Submitted');
    },
  },
];

it.each(activities)('goes on with $name after the app was killed', async (activity) => {
  const { uid = learners.subscribed.uid, url, nextUrl } = activity;
  const app = await openApp({ uid, url });
  await activity.leaveOff(app);
  // The page has a moment to hand its storage to the browser.
  await app.learner.page.waitForTimeout(100);
  await app.killAndOpen(nextUrl);
  // Faults set by leaveOff last through the kill and the reopening. They end here, so that goOn
  // sees the app recover with a service that answers.
  app.service.faults.clear();
  await activity.goOn(app);
});
