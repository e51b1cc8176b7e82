/*
 * Runs the library's screens in a test app with a sample store, service and host, and checks what
 * the learner sees, which requests go out and what the store holds. Each test opens its own app,
 * goes to a route and acts through the helpers, which look only at the screen in front. Faults are
 * added just before the action they should hit; those with `times: 1` strike once, so the next try
 * gets through.
 */
import { back } from '@kovani/app/router/actions';
import { EVENT_BUS_OFFLINE_ONLINE_SWITCH, eventBus } from '@kovani/app/services/eventBus';
import { forgetDownload, selectDownloaded } from '@kovani/app/store/slices/downloads';
import { continueWatching, library, selectDownloads } from '@kovani/app/store/slices/profile';
import { enrollForQuiz } from '@kovani/app/store/slices/quiz';
import { addToSavedList, ENTITY_TYPE_QUESTION } from '@kovani/app/store/slices/save';
import { DOWNLOAD_STATES } from '@kovani/app/theme/tokens/codes';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { plainText } from '@kovani/app/utils/plainText';
import { downloadHelper, sendHostEvent } from '@kovani/platform/host';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { fixtures } from '@kovani/sample/service/fixtures';
import { tap, tapText } from '@kovani/sample/tap';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { createTestStore } from '@kovani/sample/testStore';
import { act, cleanup, fireEvent, screen, waitFor, within } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { libraryRoutes } from './routes';

/**
 * A test that must prepare the store first, such as with a guest or a saved question, passes its
 * own. The List route gets an empty page.
 */
const openLibrary = (app = createTestStore()) => openTestApp({ ...libraryRoutes, List: emptyPage }, app);

/** Finds the card with this title on the screen in front, for queries within it. */
function card(title: string) {
  // Covered screens stay in the document under `display: none`, so one title can be found several
  // times. The first match without a hidden ancestor is taken.
  const inFront = screen.getAllByText(title).find((found) => !found.closest('[style*="display: none"]'));
  const found = inFront?.closest<HTMLElement>('[role="link"]');
  if (!found) throw new Error(`${title} stands on no card`);
  return within(found);
}
/**
 * `card` throws while the title is missing, hidden or on no card, and waitFor tries again until it
 * doesn't.
 */
const see = (title: string) => waitFor(() => void card(title));
const saveButton = (title: string) => card(title).getByLabelText('Save');
const isSaved = (title: string) => saveButton(title).getAttribute('aria-selected') === 'true';
const save = (title: string) => fireEvent.click(saveButton(title));
/**
 * Waits for the card first, because the menu button is looked up at once and would throw on a list
 * that is still loading.
 */
async function choose(title: string, choice: string) {
  await see(title);
  fireEvent.click(card(title).getByLabelText('More options'));
  await tapText(choice);
}

it('lists each saved or downloaded item once', async () => {
  const { open, service } = await openLibrary();
  await open('Content', { type: 'Courses' });
  // Saved long ago and downloaded today, so the server returns it on a later page.
  expect(await screen.findAllByText('Current Electricity for Your Exam')).toHaveLength(1);

  // This course is also downloaded, so it stays in the list after it is no longer saved, and only
  // its button changes.
  await see('Introduction to Biodiversity');
  save('Introduction to Biodiversity');
  await waitFor(() => expect(isSaved('Introduction to Biodiversity')).toBe(false));

  // The first removal fails on the server, and the course has to be shown as saved again.
  service.faults.add({ path: 'bookmark', response: 500, times: 1 });
  save('Introduction to Periodic Table');
  await waitFor(() => expect(service.requests.at(-1)?.status).toBe(500));
  expect(isSaved('Introduction to Periodic Table')).toBe(true);

  // The fault is used up, so this removal succeeds. Without a download to keep it, the course
  // leaves the list.
  save('Introduction to Periodic Table');
  await waitFor(() => expect(screen.queryByText('Introduction to Periodic Table')).toBeNull());
});

it('requests the saved courses once, while the host is still looking for the downloads', async () => {
  const { open, service } = await openLibrary();
  // The host never reports its downloads here, so the saved courses must appear without waiting
  // for them.
  vi.spyOn(downloadHelper, 'getDownloadCourses').mockImplementation(() => undefined);
  await open('Content', { type: 'Courses' });
  await see('Introduction to Periodic Table');
  // Lets pending dynamic imports finish before counting, so that a late second request would be
  // caught.
  await act(() => vi.dynamicImportSettled());
  expect(service.requests.filter(({ url }) => url.includes('target_type='))).toHaveLength(1);
});

it('keeps an item whose removal is undone before the server has responded', async () => {
  const { open, service } = await openLibrary();
  await open('Content', { type: 'Courses' });
  const title = 'Introduction to Periodic Table';
  await see(title);
  // Counts only the POST requests that already have a status, which are those the server has
  // answered.
  const answered = () => service.requests.filter(({ method, status }) => method === 'POST' && status);
  // The delay keeps the first response out until after the second tap, which is the overlap under
  // test.
  service.faults.add({ path: 'bookmark', delay: 20 });
  save(title);
  expect(isSaved(title)).toBe(false);
  save(title);
  expect(isSaved(title)).toBe(true);
  // Once both responses are in, neither may overturn the learner's last choice.
  await waitFor(() => expect(answered()).toHaveLength(2));
  expect(isSaved(title)).toBe(true);

  // An odd number of taps ends in the opposite state: saved, removed, saved, removed. Each tap
  // sends its own request, which makes 2 + 3 = 5 answers in total.
  for (let tap = 0; tap < 3; tap++) save(title);
  await waitFor(() => expect(screen.queryByText(title)).toBeNull());
  expect(answered()).toHaveLength(5);
});

it('shows what was saved on another page, and asks again only after a save that succeeded', async () => {
  const { open, store, service } = await openLibrary();
  const title = 'Introduction to Alcohols and Ethers';
  const requests = () => service.requests.filter(({ url }) => url.includes('target_type=4')).length;
  await open('Content', { type: 'Courses' });
  await see('Introduction to Biodiversity');
  const before = requests();
  // The failing save comes first and is undone, so the same title can be saved again in the second
  // round. Only that second save may cause one more request for the list.
  for (const status of [500, 200]) {
    if (status !== 200) service.faults.add({ path: 'bookmark', response: status, times: 1 });
    await open('Activity');
    await tapText('Completed Courses');
    await see(title);
    save(title);
    await waitFor(() => expect(service.requests.at(-1)?.status).toBe(status));
    // Goes back to the course list, where a new request would start. The async `act` lets it begin
    // before the count.
    await act(async () => void store.dispatch(back()));
    expect(requests()).toBe(status === 200 ? before + 1 : before);
  }
  await see(title);
});

it('removes a deleted download from the library unless it is saved', async () => {
  const { open } = await openLibrary();
  await open('Content', { type: 'Courses' });
  // The course is both saved and downloaded. It must lose both marks before it may leave the list.
  await see('Introduction to Biodiversity');
  save('Introduction to Biodiversity');
  await waitFor(() => expect(isSaved('Introduction to Biodiversity')).toBe(false));
  await choose('Introduction to Biodiversity', 'Delete Download');
  expect(screen.queryByText('Introduction to Biodiversity')).toBeNull();

  // This one is still saved, so deleting its download leaves the card in place, without the
  // download count and without the menu entry for deleting.
  await choose('Solved Examples: Reproduction in Flowering Plants', 'Delete Download');
  const left = card('Solved Examples: Reproduction in Flowering Plants');
  expect(left.queryByText('3 Downloaded')).toBeNull();
  fireEvent.click(left.getByLabelText('More options'));
  expect(screen.queryByText('Delete Download')).toBeNull();
});

it('shows downloads offline, and deletes one', async () => {
  const { open, service } = await openLibrary();
  // The fault names no path, so it isn't tied to one kind of request. The list has to come from
  // what the host has on the phone.
  service.faults.add({ response: 'lost' });
  await open('Content', { type: 'Downloads', showOnlyDownloads: true });
  await see('Introduction to Reflection');
  expect(card('Introduction to Reflection').getByText('3 Downloaded')).toBeTruthy();
  await choose('Current Electricity for Your Exam', 'Delete Download');
  expect(screen.queryByText('Current Electricity for Your Exam')).toBeNull();
  expect(await screen.findByText('Biomolecules Made Easy')).toBeTruthy();
});

it('shows what was saved of a plan by kind, and removes a test and a question', async () => {
  const { open, service, store } = await openLibrary();
  const goBack = () => act(() => void store.dispatch(back()));
  // Takes the text of the row around each title and strips everything but digits, so a row reading
  // "Tests" and "3" gives "3".
  const numbers = () =>
    ['Sessions', 'Tests', 'Questions'].map((title) =>
      screen.getByText(title).parentElement?.textContent.replace(/\D/g, ''),
    );
  await open('MyLibrarySpotifyVariation');
  await tapText('Sessions, tests and questions');
  await screen.findByText('Questions');
  expect(numbers()).toEqual(['3', '3', '2']);

  await tapText('Tests');
  expect(await screen.findAllByText(/^Test •/)).toHaveLength(3);
  // The first removal is refused and must leave 3 tests, and the second succeeds and leaves 2.
  service.faults.add({ path: 'remove_from_saved', response: 400, times: 1 });
  for (const left of [3, 2]) {
    fireEvent.click(screen.getAllByLabelText('Save').at(-1) as Element);
    // Waits for the refusal in the first round, because 3 tests are on screen before the answer
    // too and the check would prove nothing. In the second round it passes at once.
    await waitFor(() => expect(service.requests.some(({ status }) => status === 400)).toBe(true));
    await waitFor(() => expect(screen.getAllByText(/^Test •/)).toHaveLength(left));
  }
  goBack();

  await tapText('Questions');
  // Each question shows "Solution" once, so these matches count the questions.
  await waitFor(() => expect(screen.getAllByText('Solution')).toHaveLength(2));
  fireEvent.click(screen.getAllByLabelText('More options').at(-1) as Element);
  await tapText('Remove from saved');
  await waitFor(() => expect(screen.getAllByText('Solution')).toHaveLength(1));
  goBack();
  // The sessions weren't touched, and one test and one question are gone, so the counts fall from
  // 3, 3, 2 to 3, 2, 1.
  await waitFor(() => expect(numbers()).toEqual(['3', '2', '1']));
});

it('lists only downloaded items under "Downloads"', async () => {
  const { open } = await openLibrary();
  await open('MyLibrarySpotifyVariation');
  await tapText('Downloads');
  await see('Introduction to Reflection');
  // This course is saved but not downloaded, which is why it must be missing here.
  expect(screen.queryByText('Introduction to Periodic Table')).toBeNull();
});

it('shows the download of a subscription class, and plays it from the phone', async () => {
  const { open, store } = await openLibrary();
  const { uid, name } = fixtures.watchedClass;
  // Starts the download on the sample host, and the test then watches it run.
  downloadHelper.downloadZelraSubscriptionLesson?.(uid, {}, {}, () => {});
  await open('ZelraDownloads', { type: 'Downloads', showOnlyDownloads: true, showZelraOnlyDownloads: true });
  await see(fixtures.runningCourse.name);
  // While the download is under way, a plan's course has no menu entries, so there is no menu
  // button. The button appears once there is something to offer, and the longer timeout leaves the
  // download time to finish.
  expect(screen.queryByLabelText('Save')).toBeNull();
  expect(screen.queryByLabelText('More options')).toBeNull();
  await screen.findByLabelText('More options', undefined, { timeout: 5000 });

  await open('Content', { type: 'Lessons', showOnlyDownloads: true });
  await screen.findAllByRole('link');
  // Drops every download but the last from the store. The class downloaded above has to be that
  // last one, or its name isn't found below.
  const others = selectDownloads(store.getState(), 5)?.slice(0, -1) ?? [];
  act(() => {
    for (const other of others) store.dispatch(forgetDownload(other.uid ?? ''));
  });
  fireEvent.click(await screen.findByText(name));
  // Takes the latest call of this name, since hostCalls may hold earlier ones. The lesson must be
  // handed to the host with its uid.
  const opened = hostCalls.findLast((call) => call.name === 'Activity.openZelraLesson');
  expect(opened?.args[0]).toMatchObject({ properties: { uid } });
});

it('adds a course to a list, and creates a new list for it', async () => {
  const { open, service } = await openLibrary();
  const holds = (list: string) =>
    screen.getByRole('checkbox', { name: list }).getAttribute('aria-checked') === 'true';
  await open('Content', { type: 'Courses' });
  await choose('Introduction to Biodiversity', 'Add to list');

  // The box is ticked before the server answers and must be cleared again when the request fails.
  service.faults.add({ path: 'add_course', response: 500, times: 1 });
  await tapText('For the train');
  expect(holds('For the train')).toBe(true);
  await waitFor(() => expect(holds('For the train')).toBe(false));
  // The next tap adds the course for real, and the one after it takes the course out again.
  await tapText('For the train');
  await screen.findByText('Course added to list successfully');
  await tapText('For the train');
  await screen.findByText('Course removed from list successfully');

  // Creating the list succeeds but adding the course fails; a retry must not create it again.
  const field = screen.getByPlaceholderText('Create new list');
  fireEvent.change(field, { target: { value: 'Tomorrow' } });
  // The fault matches only the path for adding a course, so the list itself is still created.
  service.faults.add({ path: 'add_course', response: 500, times: 1 });
  fireEvent.click(screen.getByLabelText('Create list'));
  const made = await screen.findByRole('checkbox', { name: 'Tomorrow' });
  expect(holds('Tomorrow')).toBe(false);
  // The field is emptied although the course wasn't added. Ticking the new list's box then repeats
  // only the step that failed.
  await waitFor(() => expect(screen.queryByDisplayValue('Tomorrow')).toBeNull());
  fireEvent.click(made);
  await screen.findByText('Course added to list successfully');
});

it('applies each host event once for all stacked screens', async () => {
  const { open, store } = await openLibrary();
  // Two library screens now lie on top of each other and share their lists. If each of them
  // handled an event, it would count twice.
  await open('MyLibrarySpotifyVariation');
  await open('ContinueWatching');
  const title = 'Introduction to Reflection';
  await see(title);
  const { results } = continueWatching.select(store.getState());
  const course = results.find(({ name }) => name === title);
  const downloaded = () => selectDownloaded(store.getState(), course)?.lessonsDownloaded;
  // The earlier state is remembered, so the check below holds whether or not the course starts out
  // saved.
  const { uid = '', isSaved: wasSaved } = course ?? {};
  expect(downloaded()).toBe(3);
  act(() =>
    sendHostEvent('onLessonDownloadStateChange', {
      courseUid: uid,
      lessonUid: 'L1',
      previousDownloadState: DOWNLOAD_STATES.DOWNLOADING,
      currentDownloadState: DOWNLOAD_STATES.DOWNLOADED,
    }),
  );
  // One event takes the count from 3 to 4. Handled twice, it would give 5.
  expect(downloaded()).toBe(4);

  // A save event toggles the mark, so handling it twice would bring back the old state and fail
  // the check.
  act(() => sendHostEvent('onCourseSave', { courseSavedUID: uid }));
  expect(isSaved(title)).toBe(!wasSaved);
});

it('shows the watched lessons by day, and undoes a save that fails', async () => {
  const { open, service } = await openLibrary();
  await open('Activity');
  await screen.findByText('Current Electricity: Lesson 1');
  // Lessons of one day share a heading, so today's date may appear only once however many were
  // watched.
  const today = DateTimeUtils.formatDate(new Date());
  expect(screen.getAllByText(today)).toHaveLength(1);
  expect((await screen.findAllByLabelText('Downloaded')).length).toBeGreaterThan(0);

  const wasSaved = isSaved('Current Electricity: Lesson 1');
  service.faults.add({ path: 'bookmark', response: 500, times: 1 });
  save('Current Electricity: Lesson 1');
  // Checked without waiting, because the mark has to flip before the server answers. The failed
  // response then flips it back.
  expect(isSaved('Current Electricity: Lesson 1')).toBe(!wasSaved);
  await waitFor(() => expect(isSaved('Current Electricity: Lesson 1')).toBe(wasSaved));

  await tapText('Completed Courses');
  expect((await screen.findAllByRole('link')).length).toBeGreaterThan(3);
});

it('shows the library to learners, downloads when offline, and a sign-up prompt to guests', async () => {
  const { open, service } = await openLibrary();
  // Only the first request fails, so "Try Again" loads the list.
  service.faults.add({ path: 'continue_watching', response: 404, times: 1 });
  await open('MyLibrarySpotifyVariation');
  fireEvent.click(await screen.findByText('Try Again'));
  await see('Introduction to Reflection');
  expect(screen.getByText('My Lists')).toBeTruthy();

  // The event carries `true` for offline, and the screen switches to the downloads without being
  // opened again.
  act(() => eventBus.publish(EVENT_BUS_OFFLINE_ONLINE_SWITCH, true));
  await see('Biomolecules Made Easy');
  fireEvent.click(screen.getByLabelText('Shown: Courses'));
  fireEvent.click(await screen.findByRole('radio', { name: 'Lessons' }));
  await screen.findAllByText(/: Lesson 1$/);
  // Removes the learner's app from the document, so the guest's queries can't match what it left
  // behind.
  cleanup();

  const guest = await openLibrary(createTestStore({ learner: 'guest' }));
  await guest.open('MyLibrarySpotifyVariation');
  await screen.findByText('Sign up or Login to save and download');
});

it('updates the covered continue-watching list after a save and a deleted download', async () => {
  const { open, store } = await openLibrary();
  const title = 'Introduction to Reflection';
  await open('MyLibrarySpotifyVariation');
  await see(title);
  const wasSaved = isSaved(title);
  // This screen covers the continue-watching list, which shares the course. The save and the
  // deletion happen here and must reach the list underneath.
  await open('Content', { type: 'Downloads', showOnlyDownloads: true });
  await see(title);
  save(title);
  await choose(title, 'Delete Download');
  // Back on the first list, the course is still there, since it was watched, but with the flipped
  // save mark and no download count.
  act(() => void store.dispatch(back()));
  await see(title);
  expect(isSaved(title)).toBe(!wasSaved);
  expect(card(title).queryByText(/Downloaded/)).toBeNull();
});

it('shows all downloads again after closing a screen with only subscription downloads', async () => {
  const { open, store } = await openLibrary();
  await open('Content', { type: 'Downloads', showOnlyDownloads: true });
  await see('Introduction to Reflection');
  await open('ZelraDownloads', { type: 'Downloads', showOnlyDownloads: true, showZelraOnlyDownloads: true });
  // The narrower screen hides the ordinary downloads. Closing it has to bring them back on the
  // screen below, which was not opened anew.
  await waitFor(() => expect(screen.queryByText('Introduction to Reflection')).toBeNull());
  act(() => void store.dispatch(back()));
  await see('Introduction to Reflection');
});

it('keeps the download marks when another screen reloads the saved courses', async () => {
  const { open, store } = await openLibrary();
  await open('Content', { type: 'Courses' });
  await see('Introduction to Biodiversity');
  // Reloads the list straight through the store, as another screen would. The server's rows must
  // not wipe out the counts that came from the phone.
  await act(async () => void (await store.dispatch(library.refresh(4))));
  // getByText throws if nothing matches, so this line is itself the check.
  card('Introduction to Biodiversity').getByText('3 Downloaded');
});

it('says in the list why it failed to load', async () => {
  const { open, service, store } = await openLibrary();
  service.faults.add({ response: 400, message: 'Your library is being moved' });
  await open('Content', { type: 'Courses' });
  await screen.findByText('Your library is being moved');
  // The message belongs to the list alone, so the store's general error must stay empty.
  expect(store.getState().error.api_error).toBeNull();
});

it('offers a retry for a page whose response has no rows', async () => {
  const { open, service } = await openLibrary();
  // The fault has no `times`, so repeated requests don't cover it up, and the screen has to offer
  // the retry.
  service.faults.add({ path: 'continue_watching', response: 'half' });
  await open('MyLibrarySpotifyVariation');
  await screen.findByText('Try Again');
});

it('shows a saved question in the language that the learner chooses', async () => {
  const app = createTestStore();
  const { dispatch } = app.store;
  const session = (await dispatch(enrollForQuiz({ quizId: fixtures.tests.short, language: 1 })))?.data;
  // Needs a question with text under key 2 besides the first language, because the menu offers a
  // change of language only when there is more than one.
  const question = session?.questions.find(({ content }) => content[2]);
  // Saved through the same store that the app is then opened with, before any screen exists.
  await dispatch(addToSavedList({ object_uid: question?.uid ?? '', entity_type: ENTITY_TYPE_QUESTION }));
  const { open } = await openLibrary(app);
  await open('SavedItems', { entityType: ENTITY_TYPE_QUESTION, goalId: fixtures.goal.uid });
  // The one that was saved last comes first.
  tap((await screen.findAllByLabelText('More options'))[0]);
  await tapText('Change language');
  await tapText('हिन्दी');
  // The page shows the text without markup, so the expected content is reduced to plain text
  // first. Polling allows for the redraw after the choice.
  await expect.poll(() => document.body.textContent).toContain(plainText(question?.content[2] ?? ''));
});
