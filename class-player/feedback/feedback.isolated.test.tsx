/*
 * Drives the issue report, the feedback after a session and the feedback after a class in a
 * rendered sample class. The sample service records the requests, so a test checks what was posted
 * by reading that record, and it makes chosen requests fail through faults that are added before
 * the tap that sends them. Picking and processing a picture are the only steps mocked here by
 * module. Each group starts with a helper that renders its screen and returns the service, store
 * or spies that its tests need.
 */
import type { SampleService } from '@kovani/sample/service';
import { tap, tapButton, tapText } from '@kovani/sample/tap';
import { renderInClass, startSampleClass } from '@kovani/sample/testClass';
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import type { ComponentProps } from 'react';
import { describe, expect, it, vi } from 'vitest';
import { processLocalImage } from '../requests/doubtImageUpload';
import { openSheet } from '../session/sheets';
import { getState } from '../storage/persistentState';
import { useClassSelector } from '../store/hooks';
import { ClassFeedback } from './ClassFeedback';
import { ClassFeedbackSheet } from './ClassFeedbackSheet';
import { LiveMentoringFeedback } from './LiveMentoringFeedback';
import { IssueReportContainer } from './report/IssueReportContainer';

// Vitest hoists this call above the imports, so the form gets the mock too. `processLocalImage`
// returns undefined until a test gives it a promise, so do that before attaching a picture.
vi.mock('../requests/doubtImageUpload', () => ({
  pickImageFromGallery: async () => 'data:,picked',
  processLocalImage: vi.fn(),
}));

/**
 * The bodies keep the order of the requests and include refused attempts. The match is on the end
 * of the URL, so 'issues/' leaves out a URL that ends in 'ticket/'.
 */
const sent = ({ requests }: SampleService, ending: string) =>
  requests.filter(({ url, method }) => method === 'POST' && url.endsWith(ending)).map(({ body }) => body);

/**
 * Replaces the whole text at once instead of appending, and throws unless exactly one text box is
 * shown.
 */
const type = (value: string) => fireEvent.change(screen.getByRole('textbox'), { target: { value } });

/** While a form is sending, it ignores taps, also for a moment after it has shown the outcome. */
async function tapAgain(name: string) {
  // A missing attribute counts as enabled, and a missing button makes the query throw, so the wait
  // goes on.
  await waitFor(() =>
    expect(screen.getByRole('button', { name }).getAttribute('aria-disabled')).not.toBe('true'),
  );
  await tapButton(name);
}

describe('the issue report', () => {
  // The container renders nothing until the sheet is opened through the store. The replay class is
  // what makes the expected type 'ReplayClass'.
  async function openReport() {
    const shown = await renderInClass(<IssueReportContainer />, { props: { replay: true } });
    act(() => shown.store.dispatch(openSheet('REPORT')));
    return shown;
  }

  it('keeps the draft until the server accepts it, and creates one ticket', async () => {
    const { service, store } = await openReport();
    // Two spaces trim to an empty text, so this tap shows the error.
    type('  ');
    await tapButton('Send');
    screen.getByText('Please describe the issue');

    type('No sound');
    // Opens after the report.
    act(() => store.dispatch(openSheet('HANDOUT')));
    service.faults.add({ path: 'issues/', times: 2, response: 500 });
    await tapButton('Send');
    await screen.findByText(/could not be sent/);
    await tapAgain('Send');
    await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
    // The record also holds the refused attempt, so only the last body is compared.
    expect(sent(service, 'issues/').at(-1)).toEqual({
      text: 'No sound',
      image_url: '',
      issue_type: 'ReplayClass',
    });
    // Counting only status 200 ignores a ticket request that failed, after which a retry may open
    // the ticket.
    expect(
      service.requests.filter(({ url, status }) => url.endsWith('ticket/') && status === 200),
    ).toHaveLength(1);
    expect(getState('REPORT_MODAL_OPEN')).toBeUndefined();
  });

  it('keeps a reopened form open when the response to the closed one arrives', async () => {
    const { service, store } = await openReport();
    type('No sound');
    // The fake clock still advances with real time, so the polling queries work while the ten
    // seconds can be skipped.
    vi.useFakeTimers({ shouldAdvanceTime: true });
    service.faults.add({ path: 'issues/', delay: 10_000 });
    await tapButton('Send');
    await tapButton('Close report');
    act(() => store.dispatch(openSheet('REPORT')));
    type('No slides');
    // The closed form gets its response now. It still shows its message, but its `close` has
    // already run once and does nothing more.
    await act(() => vi.advanceTimersByTimeAsync(10_000));
    await screen.findByText(/Thanks for reporting/);
    screen.getByDisplayValue('No slides');
  });

  it.each([
    { isRemoved: false, image_url: 'http://127.0.0.1/a.jpg' },
    { isRemoved: true, image_url: '' },
  ])('waits for the upload and sends %j', async ({ isRemoved, image_url }) => {
    // The promise executor runs at once and replaces `finish`, so the upload hangs until the test
    // calls it.
    let finish = () => {};
    vi.mocked(processLocalImage).mockReturnValue(
      new Promise((resolve) => {
        finish = () => resolve({ imageUrl: 'http://127.0.0.1/a.jpg', localImageUrl: '' });
      }),
    );
    const { service } = await openReport();
    type('Blurred slide');
    await tapText('Attach an Image');
    await screen.findByText('Uploading...');
    // This tap comes during the upload and must send nothing: the final check allows exactly one
    // body.
    await tapButton('Send');
    // Removing the picture makes the form ignore the upload that finishes afterwards, hence the
    // empty `image_url`.
    if (isRemoved) await tapButton('Remove image');
    await act(async () => finish());
    await tapButton('Send');
    await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
    expect(sent(service, 'issues/')).toMatchObject([{ image_url }]);
  });
});

describe('the feedback after a session', () => {
  // The given props come last and so override the default negative feedback as well as the spies.
  async function openFeedback(
    props: Partial<ComponentProps<typeof LiveMentoringFeedback>>,
    service = startSampleClass(),
  ) {
    const on = { sendFeedbackEvent: vi.fn(), closeApp: vi.fn(), setShowFeedbackScreen: vi.fn() };
    await renderInClass(
      <LiveMentoringFeedback objectUid="ONE" feedbackType="NEGATIVE" {...on} {...props} />,
      { service },
    );
    return { ...on, service };
  }

  it('requires a reason for a disliked solution, and says thanks only once it is sent', async () => {
    const { service, sendFeedbackEvent, closeApp } = await openFeedback({ isDoubtBrowse: true });
    await screen.findByText('Steps were skipped');
    // No reason is chosen yet, so this tap must not post. The three bodies expected below belong
    // to the three later taps.
    await tapButton('Submit');
    await tapText('Steps were skipped');
    await tapText('The answer is wrong');
    type(' Step 3 ');
    // The first two attempts fail in different ways, one by status and one by content, and the
    // third gets through.
    service.faults.add({ path: '/answer/', times: 1, response: 500 });
    service.faults.add({ path: '/answer/', times: 1, response: 'html' });
    await tapButton('Submit');
    await screen.findByText(/could not be sent/);
    await tapAgain('Submit');
    await screen.findByText(/could not be sent/);
    await tapAgain('Submit');
    await tapButton('Done');
    const body = {
      choice_id: 510,
      object_id: 'ONE',
      others: 'Step 3',
      options: [
        { id: 5100, value: 0 },
        { id: 5101, value: 0 },
      ],
    };
    expect(sent(service, '/answer/')).toEqual([body, body, body]);
    // The event is sent once despite three attempts, with the text trimmed and the reasons in
    // another order than they were tapped.
    expect(sendFeedbackEvent).toHaveBeenCalledExactlyOnceWith(
      'Disliked',
      'The answer is wrong,Steps were skipped',
      'Step 3',
    );
    expect(closeApp).toHaveBeenCalledWith(true);
  });

  it('reloads a form that failed to load', async () => {
    // The fault must be in place before the form is rendered, so this test makes the service
    // itself.
    const service = startSampleClass();
    service.faults.add({ path: 'feedback/mentoring', times: 3, response: 'lost' });
    const { sendFeedbackEvent } = await openFeedback({ feedbackType: 'POSITIVE' }, service);
    await tapButton('Submit');
    await screen.findByText('Thank you!');
    expect(sendFeedbackEvent).toHaveBeenCalledWith('Liked', 'NA', '');
  });
});

describe('the feedback after a class', () => {
  // Ends the class only after `requests` form requests have been answered, so that the load has
  // succeeded or failed for good by then.
  async function leaveClass(service: SampleService, requests: number) {
    const on = { goBack: vi.fn(), goToSubscriptionScreen: vi.fn() };
    function Sheet() {
      const show = useClassSelector(({ screen }) => screen.isRecordedVideoEnded);
      return (
        <ClassFeedbackSheet
          {...on}
          show={show}
          classId="ONE"
          isReplay
          isSuccessfulWatch
          hasClassEnded
          isSpecial
          isZelraUser={false}
          learnerNotesCount={0}
        />
      );
    }
    const { session, unmount } = await renderInClass(<Sheet />, { service });
    // A request without a status is still under way and doesn't count.
    const answered = () =>
      service.requests.filter(({ url, status }) => status && url.includes('feedback/class'));
    await waitFor(() => expect(answered()).toHaveLength(requests));
    // A timer turn lets the pending promise callbacks store the result before the video ends.
    await act(() => new Promise((resolve) => setTimeout(resolve)));
    act(() => session.update({ isRecordedVideoEnded: true }));
    return { ...on, unmount };
  }

  it('sends only the last choice, and doesn’t show the form again', async () => {
    const service = startSampleClass();
    service.faults.add({ path: 'feedback/class', times: 2, response: 500 });
    const first = await leaveClass(service, 3);
    tap(screen.getByTestId('feedback_dislike_btn'));
    await tapText('The pace was too fast');
    type('Slower, please');
    // Switching to the other choice must drop the reason and text entered before: the body has
    // only option 1001 and empty `others`.
    tap(screen.getByTestId('feedback_like_btn'));
    await tapButton('Submit');
    await tapText('Good examples');
    await tapButton('Submit');
    await waitFor(() => expect(first.goToSubscriptionScreen).toHaveBeenCalledOnce());
    expect(sent(service, '/answer/')).toEqual([
      { choice_id: 100, object_id: 'ONE', others: '', options: [{ id: 1001, value: 0 }] },
    ]);
    first.unmount();

    // The service is reused, so its record still holds the first visit and the expected total
    // rises from 3 to 4. Going back without a tap shows that no form appeared.
    expect((await leaveClass(service, 4)).goBack).toHaveBeenCalledOnce();
  });

  it('covers the class, which neither plays nor loads meanwhile', async () => {
    const { session, source } = await renderInClass(<ClassFeedback />);
    // Forces the getter, so closing the session leads to the feedback without playing a class
    // first.
    vi.spyOn(session, 'isFeedbackDue', 'get').mockReturnValue(true);
    act(() => session.close());
    expect(source.setAway).toHaveBeenLastCalledWith(true);
  });

  it('closes the class at once if the form failed to load', async () => {
    const service = startSampleClass();
    service.faults.add({ path: 'feedback/class', response: 500 });
    expect((await leaveClass(service, 3)).goBack).toHaveBeenCalledOnce();
  });
});
