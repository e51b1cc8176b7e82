import { analyticsSender } from '@kovani/app/analytics/analyticsSender';
import { Quiz } from '@kovani/app/models/quiz/Quiz';
import { QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import { back, SET_BUSY } from '@kovani/app/router/actions';
import { awaitAnswers, remindOfAwaitedAnswers } from '@kovani/app/store/awaitedAnswers';
import { clearError } from '@kovani/app/store/slices/error';
import * as paper from '@kovani/app/store/slices/subjectiveTest';
import { setAppCovered } from '@kovani/platform/device/appState.web';
import { installHost } from '@kovani/platform/host';
import { fixtures } from '@kovani/sample/service';
import { learners } from '@kovani/sample/service/world/learners';
import { handInOf } from '@kovani/sample/service/world/paperTests';
import { pressBack, tap, tapButton, tapText } from '@kovani/sample/tap';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { act, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { attemptRefusal, offeredMarks, sectionGroups } from './questionRows';
import { subjectiveTestRoutes } from './routes';
import { pdfProblem, pickedDocuments } from './upload/answerFiles';
import { imagePickerHelper } from './upload/imagePickerHelper';
import { imageUploader } from './upload/imageUploader';
import { keepPhotos, storedPhotos } from './upload/keptPhotos';

const quizId = fixtures.openTestOnPaper.uid;

const question = (uid: string, section?: string, mark = '0') =>
  new QuizQuestion({ uid, section: section && { uid: section, title: section }, user_attempt_list: [mark] });

const limited = new Quiz({ sections: [{ uid: 'A', max_answerable_question: 1 }, { uid: 'B' }] });

it.each([
  [[question('1', 'A'), question('2', 'A', '1')], 'You have already attempted 1 of 1 in this section'],
  [[question('1', 'A', '1'), question('2', 'A', '1')], undefined],
  [[question('1', 'A'), question('2', 'B', '1')], undefined],
  [[question('1', 'B'), question('2', 'B', '1')], undefined],
  [[question('1'), question('2', undefined, '1')], 'You have already attempted 1 of 1 questions'],
  [[question('1', 'A'), question('2', undefined, '1')], 'You have already attempted 1 of 1 in this section'],
] as const)('limits a mark by its section’s rules, case %#', (questions, refusal) => {
  expect(attemptRefusal(sectionGroups(limited, questions), questions[0])).toBe(refusal);
});

it.each([
  [1, 0, '1 MARK'],
  [2.5, 0.5, '2.5 MARKS, -0.5 MARK'],
  [undefined, 1, '-1 MARK'],
])('formats %s marks with a penalty of %s as "%s"', (positive_score, negative_score, text) => {
  expect(offeredMarks(new QuizQuestion({ positive_score, negative_score }))).toBe(text);
});

it.each([
  ['image/png', 10, /not a PDF/],
  ['application/pdf', 0, /empty/],
  ['application/pdf', 2 ** 27, /^$/],
  [undefined, undefined, /^$/],
])('validates a file of type %s and size %s', (type, size, message) => {
  expect(pdfProblem({ type, size }) ?? '').toMatch(message);
});

async function startTest() {
  const app = await openTestApp({
    ...subjectiveTestRoutes,
    Comprehension: emptyPage,
    TestSeriesRedirectionScreen: emptyPage,
  });
  await app.store.dispatch(paper.actionFetchTestDetails(quizId));
  const sessionUid = (await app.store.dispatch(paper.enrollAndPopulateQuestions(quizId, 1)))?.data.uid ?? '';
  const sent = (path: string) => app.service.requests.some(({ url }) => url.includes(path));
  return { ...app, sessionUid, sent };
}

const advanceTime = (minutes: number) => act(() => vi.advanceTimersByTimeAsync(minutes * 60_000));

it('undoes a mark that was not saved, and changes no other question', async () => {
  const { open, service, store } = await startTest();
  await open('SubjectiveTestQuestionScreen', { quizId });
  const questions = () => paper.selectPaperAttempt(store.getState(), quizId)?.questions ?? [];
  const before = questions();
  service.faults.add({ path: 'question_response', response: 500 });
  tap((await screen.findAllByText('Mark as attempted'))[0]);
  expect(screen.getByText('Attempted')).toBeTruthy();
  expect(questions().filter((one) => !before.includes(one))).toHaveLength(1);
  await expect.poll(() => screen.queryByText('Attempted')).toBeNull();
});

type App = Awaited<ReturnType<typeof startTest>>;

function sessionOnServer({ service, sessionUid }: App) {
  const [session] = learners.flatMap(
    (learner) => service.world.stateOf(learner).sessions.get(sessionUid) ?? [],
  );
  if (!session) throw new Error('The service has no such session');
  return session;
}

/** Moves the session's start on the server, and with it both deadlines. */
function shiftSession(app: App, minutes: number) {
  const session = sessionOnServer(app);
  Object.assign(session, { started: session.started + minutes * 60_000 });
}

it('finds out whether a write whose response was lost has happened, and sends nothing twice', async () => {
  const { open, openRoutes, service, store } = await openTestApp(subjectiveTestRoutes);
  await store.dispatch(paper.actionFetchTestDetails(quizId));
  for (const path of ['enroll', 'question_response', 'finish_quiz', 'reject_upload'])
    service.faults.add({ path, response: 'cut', times: 1 });
  const attempt = (await store.dispatch(paper.enrollAndPopulateQuestions(quizId, 1)))?.data;
  await open('SubjectiveTestQuestionScreen', { quizId });
  tap((await screen.findAllByText('Mark as attempted'))[0]);
  await tapText('Finish');
  await tapText('Yes');
  await screen.findByText(/remaining/);
  pressBack();
  await tapText('Yes');
  await expect.poll(openRoutes).toEqual(['Main']);
  expect(service.faults.list()).toEqual([]);
  expect(service.requests.filter(({ method }) => method === 'POST').map(({ status }) => status)).toEqual([
    200, 200, 200, 200,
  ]);
  const questions = (await store.dispatch(paper.getQuestions(quizId, attempt?.uid ?? '')))?.data.questions;
  expect(questions?.[0]?.userAttemptList).toEqual(['1']);
});

it('frees a place in a limited section before it fills it again', async () => {
  const { open, service } = await startTest();
  await open('SubjectiveTestQuestionScreen', { quizId });
  const statuses = () =>
    service.requests.filter(({ url }) => url.includes('question_response')).map(({ status }) => status);
  for (const count of [1, 2]) {
    tap((await screen.findAllByText('Mark as attempted'))[0]);
    await expect.poll(statuses).toHaveLength(count);
  }
  service.faults.add({ path: 'question_response', delay: 300, times: 1 });
  tap(screen.getAllByText('Attempted')[0]);
  tap(screen.getAllByText('Mark as attempted')[1]);
  await expect.poll(statuses).toEqual([200, 200, 200, 200]);
});

it('finishes after a slow mark, not after a lost one, and also while the test’s details fail', async () => {
  const { open, openRoutes, service } = await startTest();
  await open('SubjectiveTestQuestionScreen', { quizId });
  service.faults.add({ path: 'question_response', delay: 300, response: 400, times: 1 });
  service.faults.add({ path: 'question_response', delay: 300 });
  service.faults.add({ path: 'finish_quiz', response: 400, times: 1 });
  service.faults.add({ path: `${quizId}/details`, response: 400 });
  const statuses = () =>
    ['question_response', 'finish_quiz'].map((path) =>
      service.requests.filter(({ url }) => url.includes(path)).map(({ status }) => status),
    );
  const finish = async () => {
    await tapText('Finish');
    await tapText('Yes');
  };
  tap((await screen.findAllByText('Mark as attempted'))[0]);
  await finish();
  await expect.poll(() => screen.queryByText('Attempted')).toBeNull();
  expect(statuses()).toEqual([[400], []]);
  tap(screen.getAllByText('Mark as attempted')[0]);
  await finish();
  await expect.poll(statuses).toEqual([[400, 200], [400]]);
  await finish();
  await expect.poll(openRoutes).toEqual(['Main', 'TestUploadScreen']);
});

it('doesn’t reject answers that have arrived when the learner skips the upload', async () => {
  const app = await startTest();
  const { open, openRoutes, sessionUid, sent, store } = app;
  await store.dispatch(paper.finishQuiz({ quizId, sessionUid }));
  await open('TestUploadScreen', { sessionUid });
  await screen.findByText(/remaining/);
  Object.assign(handInOf(sessionOnServer(app)), { state: 2 });
  // Without knowing what has arrived, nothing is rejected.
  app.service.faults.add({ path: 'details', response: 400, times: 1 });
  pressBack();
  await tapText('Yes');
  await expect.poll(() => store.getState().error.api_error).not.toBeNull();
  pressBack();
  await tapText('Yes');
  await expect.poll(openRoutes).toEqual(['Main']);
  expect(sent('reject_upload')).toBe(false);
});

it('hands the answers in once if the response is lost', async () => {
  const { sessionUid, service, store } = await startTest();
  await store.dispatch(paper.finishQuiz({ quizId, sessionUid }));
  const file = { name: '1.jpg', type: 'image/jpeg', sessionUid };
  const { signed_url = '', public_url = '' } =
    (await store.dispatch(paper.getFileSignedUrl(file)))?.data ?? {};
  const headers = { 'Content-Type': file.type, 'X-Amz-ACL': 'public-read' };
  await service.handle(new Request(signed_url, { method: 'PUT', headers, body: 'a photo' }));
  service.faults.add({ path: 'upload_answers', response: 'cut', times: 1 });
  expect(await store.dispatch(paper.uploadAnswers({ sessionUid, urls: [public_url] }))).toBeDefined();
  expect(service.requests.filter(({ url }) => url.includes('upload_answers'))).toHaveLength(1);
});

it('says that the time is over, and how to begin a new attempt, to a learner who has photos', async () => {
  const app = await startTest();
  await app.store.dispatch(paper.finishQuiz({ quizId, sessionUid: app.sessionUid }));
  await keepPhotos(app.sessionUid, ['file:///1.jpg']);
  shiftSession(app, -30);
  await app.open('TestUploadScreen', { sessionUid: app.sessionUid });
  await screen.findByText(/^The time is over.* skip the upload/);
  await tapText('Skip the upload');
  await screen.findByText('Skip uploading answers?');
});

it('uploads again if the storage doesn’t respond, and shows the success on return from another page', async () => {
  const { open, openRoutes, sessionUid, service, store } = await startTest();
  await store.dispatch(paper.finishQuiz({ quizId, sessionUid }));
  const uploads: EventTarget[] = [];
  const createUpload = () => {
    const upload = Object.assign(new EventTarget(), {
      upload: new EventTarget(),
      status: 200,
      open() {},
      setRequestHeader() {},
      send() {},
      getResponseHeader: () => '"stored"',
      abort: () => void upload.dispatchEvent(new Event('abort')),
    });
    uploads.push(upload);
    // All is sent, but no response comes.
    setTimeout(() =>
      upload.upload.dispatchEvent(Object.assign(new Event('progress'), { loaded: 1, total: 1 })),
    );
    return upload;
  };
  vi.stubGlobal('XMLHttpRequest', new Proxy(Object, { construct: createUpload }));
  vi.stubGlobal('fetch', async () => new Response('%PDF'));
  pickedDocuments.add('blob:a');
  vi.useFakeTimers({ shouldAdvanceTime: true });
  await open('UploadPdfScreen', { sessionUid, fileName: 'a.pdf', fileUri: 'blob:a' });
  await screen.findByText('Uploading 100%');
  await advanceTime(1);
  tap(screen.getByText('Retry Upload PDF'));
  await expect.poll(() => uploads.length).toBe(2);
  expect(service.requests.filter(({ url }) => url.includes('s3_url'))).toHaveLength(2);
  screen.getByText('Uploading...');
  act(() => void uploads[1]?.dispatchEvent(new Event('load')));
  service.faults.add({ path: 'upload_answers', response: 200 });
  await tapText('Submit Uploaded PDF');
  await open('Comprehension');
  await advanceTime(1);
  act(() => void store.dispatch(back()));
  await screen.findByText('Successfully uploaded');
  await advanceTime(0.1);
  await expect.poll(openRoutes).toEqual(['Main']);
});

it('leaves it to the learner to skip the upload, also long after its time is up', async () => {
  const app = await startTest();
  const { open, openRoutes, sessionUid, store } = app;
  await store.dispatch(paper.finishQuiz({ quizId, sessionUid }));
  vi.useFakeTimers({ shouldAdvanceTime: true });
  await open('TestUploadScreen', { sessionUid });
  await screen.findByText(/remaining/);
  const takePhotos = async () => {
    await tapButton('Take photos');
    await screen.findByText('You have no uploaded answers');
  };
  await takePhotos();
  // A link to the page below leaves the photos in front.
  await open('TestUploadScreen', { sessionUid });
  await advanceTime(60);
  pressBack();
  await screen.findByText(/^The time is over/);
  await advanceTime(60);
  expect(app.sent('reject_upload')).toBe(false);
  await takePhotos();
  // Another phone hands them in.
  Object.assign(handInOf(sessionOnServer(app)), { state: 2 });
  pressBack();
  await expect.poll(openRoutes).toEqual(['Main']);
});

it('hands in after a few seconds without knowing whether another phone has', async () => {
  const { open, openRoutes, sent, sessionUid, service, store } = await startTest();
  await store.dispatch(paper.finishQuiz({ quizId, sessionUid }));
  const createUpload = () => {
    const upload = Object.assign(new EventTarget(), {
      upload: new EventTarget(),
      status: 200,
      open() {},
      setRequestHeader() {},
      send: () => void setTimeout(() => upload.dispatchEvent(new Event('load'))),
      getResponseHeader: () => '"stored"',
    });
    return upload;
  };
  vi.stubGlobal('XMLHttpRequest', new Proxy(Object, { construct: createUpload }));
  vi.stubGlobal('fetch', async () => new Response('%PDF'));
  pickedDocuments.add('blob:a');
  vi.useFakeTimers({ shouldAdvanceTime: true });
  await open('UploadPdfScreen', { sessionUid, fileName: 'a.pdf', fileUri: 'blob:a' });
  await screen.findByText('Upload finished');
  service.faults.add({ path: 'details', response: 'silent' });
  service.faults.add({ path: 'upload_answers', response: 200 });
  await tapText('Submit Uploaded PDF');
  expect(sent('upload_answers')).toBe(false);
  await advanceTime(0.1);
  await expect.poll(() => sent('upload_answers')).toBe(true);
  await screen.findByText('Successfully uploaded');
  await advanceTime(0.1);
  await expect.poll(openRoutes).toEqual(['Main']);
});

it('asks before it deletes a photographed page, or hands in pages for the first time', async () => {
  const { open, sessionUid, store } = await startTest();
  const deleteFile = vi.spyOn(URL, 'revokeObjectURL').mockImplementation(() => {});
  const camera = vi.spyOn(imagePickerHelper, 'pickAndCrop');
  await open('UploadImageScreen', { sessionUid });
  for (const [index, uri] of ['blob:1', 'blob:2'].entries()) {
    camera.mockResolvedValue({ uri });
    await tapButton('Take a photo');
    await screen.findByLabelText(`Delete page ${index + 1}`);
  }
  await tapButton('Delete page 1');
  await tapText('Keep');
  expect(deleteFile).not.toHaveBeenCalled();
  await tapButton('Delete page 1');
  await tapText('Delete');
  expect(screen.queryByLabelText('Delete page 2')).toBeNull();
  expect([deleteFile.mock.calls, await storedPhotos(sessionUid)]).toEqual([[['blob:1']], ['blob:2']]);

  await tapText('Submit');
  await screen.findByText('Hand in 1 page?');
  const failure = () => store.getState().error.api_error?.message;
  expect(failure()).toBeUndefined();
  await tapText('Hand in');
  await expect.poll(failure).toBe(paper.UPLOAD_FAILURE);
  store.dispatch(clearError());
  await tapText('Submit');
  await expect.poll(failure).toBe(paper.UPLOAD_FAILURE);
});

it('reports a broken camera, but not a photo that the learner did not crop', async () => {
  const { open, store, sessionUid } = await startTest();
  const camera = vi.spyOn(imageUploader, 'chooseImage').mockResolvedValue({ uri: 'blob:a', name: 'a' });
  const cropImage = vi.fn().mockRejectedValue(new Error('Cancelled'));
  installHost({ ImageUpload: { cropImage } });
  await open('UploadImageScreen', { sessionUid });
  const messages = new Set<unknown>();
  store.subscribe(() => messages.add(store.getState().error.api_error?.message));
  await tapButton('Take a photo');
  await expect.poll(() => cropImage.mock.calls).toEqual([['blob:a']]);
  camera.mockRejectedValue(new Error('No camera'));
  await tapButton('Take a photo');
  await expect.poll(() => [...messages]).toContain('Failed to capture an image');
  expect([...messages]).not.toContain('Failed to crop an image');
});

it('ends a test without a time limit from the server', async () => {
  const { open, service, store, sessionUid } = await startTest();
  const { handle } = service;
  service.handle = async (request) => {
    const questions = await (await handle(request)).json();
    return Response.json({ ...questions, time_remaining: null });
  };
  await store.dispatch(paper.getQuestions(quizId, sessionUid));
  service.handle = handle;
  await open('SubjectiveTestQuestionScreen', { quizId });
  await screen.findByText("Time's Up!", {}, { timeout: 3000 });
});

it('reloads the remaining time when the phone wakes up, also if the network is slow', async () => {
  const app = await startTest();
  await app.open('SubjectiveTestQuestionScreen', { quizId });
  await screen.findByText('Question 1');
  act(() => setAppCovered(true));
  shiftSession(app, -114.5);
  vi.useFakeTimers({ shouldAdvanceTime: true });
  app.service.faults.add({ path: 'get_questions', response: 'lost', times: 1 });
  act(() => setAppCovered(false));
  await advanceTime(0.12);
  await screen.findByText(/^5m/);
});

it('counts the phone’s sleep once, also while offline', async () => {
  // Before the deadline is read: fake timers restart `performance.now()`.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const app = await startTest();
  await app.open('SubjectiveTestQuestionScreen', { quizId });
  await screen.findByText('Question 1');
  const sleep = (minutes: number) => {
    act(() => setAppCovered(true));
    vi.setSystemTime(Date.now() + minutes * 60_000);
    act(() => setAppCovered(false));
  };
  sleep(60);
  await screen.findByText(/^(1h : 0m|59m)/);
  app.service.faults.add({ path: 'get_questions', response: 400 });
  sleep(54.5);
  await screen.findByText(/^5m/);
});

it('counts the phone’s sleep once if the time left comes late and the next request fails', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const { open, service } = await startTest();
  await open('SubjectiveTestQuestionScreen', { quizId });
  await screen.findByText('Question 1');
  const { handle } = service;
  const responses = [false, true];
  service.handle = async (request) => {
    if (request.url.includes('get_questions') && !responses.shift()) throw new TypeError('No connection');
    return handle(request);
  };
  act(() => setAppCovered(true));
  vi.setSystemTime(Date.now() + 55 * 60_000);
  act(() => setAppCovered(false));
  await advanceTime(0.3);
  act(() => setAppCovered(true));
  act(() => setAppCovered(false));
  await advanceTime(0.01);
  await screen.findByText(/^1h : 4m/);
});

it.each([
  ['at once under an ordinary page', false],
  ['on return from a class', true],
])('finishes when the time is up, and asks for the answers %s', async (_, isBusy) => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const app = await startTest();
  const { open, openRoutes, store, sent } = app;
  await open('SubjectiveTestQuestionScreen', { quizId });
  await screen.findByText('Question 1');
  await open('Comprehension');
  const { visit } = store.getState().nav.routes.at(-1) ?? {};
  act(() => void store.dispatch({ type: SET_BUSY, visit, isBusy }));
  act(() => setAppCovered(true));
  shiftSession(app, -119.9);
  act(() => setAppCovered(false));
  app.service.faults.add({ path: 'finish_quiz', response: 400, times: 1 });
  await advanceTime(0.02);
  await advanceTime(0.1);
  await screen.findByText(isBusy ? /^Your test’s time is up/ : "Time's Up!");
  await advanceTime(0.1);
  await expect.poll(() => sent('finish_quiz')).toBe(true);
  if (!isBusy) await screen.findByText(/^Your test couldn’t be finished yet/);
  await advanceTime(0.1);
  if (isBusy) {
    expect(openRoutes().at(-1)).toBe('Comprehension');
    act(() => void store.dispatch(back()));
  }
  await expect.poll(() => openRoutes().at(-1)).toBe('TestUploadScreen');
});

it.each([
  ['awaits the answers', true, () => {}],
  ['has awaited them for an hour too long', true, (app) => shiftSession(app, -60)],
  ['has awaited them for a day', false, () => vi.setSystemTime(Date.now() + 25 * 3_600_000)],
  [
    'can’t be asked about the answers',
    true,
    ({ service }) => service.faults.add({ path: 'details/', response: 500 }),
  ],
  [
    'awaits none, since they were declined',
    false,
    ({ store, sessionUid }) => store.dispatch(paper.skipUpload(sessionUid)),
  ],
] satisfies [string, boolean, (app: Awaited<ReturnType<typeof startTest>>) => unknown][])(
  'when the server %s, reminds of them after a restart: %s',
  async (_, isReminded, happens) => {
    const app = await startTest();
    const { store, sessionUid } = app;
    await store.dispatch(paper.finishQuiz({ quizId, sessionUid }));
    store.dispatch(awaitAnswers(sessionUid, quizId));
    await happens(app);
    await store.dispatch(remindOfAwaitedAnswers());
    const { notice } = store.getState().error;
    expect(notice?.button.action.routeName).toBe(isReminded ? 'TestSeriesRedirectionScreen' : undefined);
  },
);

it('reminds of a test that ends after a restart, and leads to its answers', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const app = await startTest();
  const { open, openRoutes, store } = app;
  await open('SubjectiveTestQuestionScreen', { quizId });
  await screen.findByText('Question 1');
  act(() => void store.dispatch(back()));
  await store.dispatch(remindOfAwaitedAnswers());
  expect(store.getState().error.notice).toBeUndefined();
  await advanceTime(120);
  const notice = await vi.waitUntil(() => store.getState().error.notice);
  act(() => void (notice.button && store.dispatch(notice.button.action)));
  await expect.poll(() => openRoutes().at(-1)).toBe('TestSeriesRedirectionScreen');
});

it('reports an image without a public URL, but not its signature', async () => {
  const sendKv = vi.spyOn(analyticsSender, 'sendKv');
  vi.stubGlobal('fetch', async () =>
    Response.json({ signed_url: 'http://127.0.0.1/a.jpg?Signature=secret' }),
  );
  await expect(imageUploader.uploadImage({ uri: 'blob:a' })).rejects.toThrow('Image url is empty');
  expect(sendKv.mock.calls).toMatchObject([
    [{ name: 'S3 Empty Image Url', signed_url: 'http://127.0.0.1/a.jpg' }],
  ]);
});

it('opens an earlier result from an attempt that is being evaluated', async () => {
  const { open, openRoutes, store, sessionUid: first } = await startTest();
  await store.dispatch(paper.finishQuiz({ quizId, sessionUid: first }));
  await store.dispatch(paper.skipUpload(first));
  const sessionId = (await store.dispatch(paper.enrollAndPopulateQuestions(quizId, 1)))?.data.uid ?? '';
  await store.dispatch(paper.finishQuiz({ quizId, sessionUid: sessionId }));
  await open('SubjectiveResultSelectionScreen', { quizId, sessionId });
  await screen.findByText('Evaluation in progress');
  tap(screen.getByText(/^Attempt 2 •/));
  tap(await screen.findByText('Attempt 1'));
  await screen.findByText('My Score');
  expect(screen.getByText(/^Attempt 1 •/)).toBeTruthy();
  expect(openRoutes()).toEqual(['Main', 'SubjectiveResultScreen']);
});

it('uploads no file that the learner did not pick', async () => {
  const { open, openRoutes, sessionUid, sent } = await startTest();
  await open('UploadPdfScreen', { sessionUid, fileName: 'a.pdf', fileUri: 'file:///data/private.db' });
  await expect.poll(openRoutes).toEqual(['Main']);
  expect(sent('s3_url')).toBe(false);
});

it('says why a report failed, retries it, and shows a declined attempt without marks or rank', async () => {
  const { open, store, service, sessionUid } = await startTest();
  await store.dispatch(paper.finishQuiz({ quizId, sessionUid }));
  await store.dispatch(paper.skipUpload(sessionUid));
  const message = 'Your answers are still being read';
  service.faults.add({ path: 'analytics_report', response: 400, message, times: 1 });
  await open('SubjectiveResultScreen', { quizId });
  await screen.findByText(message);
  await tapButton('Try Again');
  expect(await screen.findAllByText('N/A')).toHaveLength(2);
  for (const text of ['Rank', 'Strengths', 'Your answers']) expect(screen.queryByText(text)).toBeNull();
});

it('saves a question of an evaluated attempt', async () => {
  const { open, store, sessionUid } = await startTest();
  await store.dispatch(paper.finishQuiz({ quizId, sessionUid }));
  await store.dispatch(paper.skipUpload(sessionUid));
  await open('SubjectiveTestSolutionScreen', { sessionId: sessionUid });
  tap((await screen.findAllByText('Save'))[0]);
  await screen.findByText('Saved');
});
