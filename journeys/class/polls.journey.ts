/*
 * Answers polls in live classes and replays. In a live class the journey opens and closes the poll
 * by command, so each stage waits for it. In a replay the poll belongs to a moment of the video,
 * so the journey seeks to just before POLL.at and lets playback reach it, and seeking back must
 * undo it.
 */
import { expect, it } from 'vitest';
import { POLL } from '../../sample/service/classroom/lesson/outline';
import { openLiveClass } from '../openLiveClass';
import { openReplay } from '../openReplay';

it('answers a live poll, and shows its shares, summary and leaderboard', async () => {
  const { learner, command } = await openLiveClass({ isPaused: true });
  const { page } = learner;
  await learner.see('Type a message');

  // The poll opens while the learner is disconnected.
  command('cut');
  command('openPoll');
  // Moves the class on by two seconds after the cut. The poll must then appear although it opened
  // in between.
  command('advance', { seconds: 2 });
  await page.getByTestId('poll_choice_btn_C').click();
  await learner.see('Nicely done!');
  await expect.poll(() => page.getByTestId('poll_percentage_label_C').textContent()).toBe('58%');

  command('closePoll');
  await learner.see('Yay! You made it to top 3');
  command('shareLeaderboard');
  // This text differs from the one before by its exclamation mark, which tells the leaderboard
  // from the poll's summary.
  await learner.see('Yay! You made it to top 3!');
  // It goes with the poll, and can be shared again.
  await page.getByTestId('poll').waitFor({ state: 'detached' });
  await page.getByTestId('leaderboard').waitFor({ state: 'detached' });

  // The poll has gone by now, so the leaderboard stands alone and stays until it is closed by
  // command.
  command('shareLeaderboard');
  await learner.see('Leaderboard');
  command('closeLeaderboard');
  await page.getByTestId('leaderboard').waitFor({ state: 'detached' });
});

it('answers a poll in a low-latency class', async () => {
  const { learner, command } = await openLiveClass({ uid: 'CLS0201001', isPaused: true });
  await learner.see('Type a message');
  await learner.page.getByTestId('seek_bar').waitFor();
  command('openPoll');
  await learner.page.getByTestId('poll_choice_btn_C').click();
  await learner.see('Nicely done!');
});

it('lets the learner answer while the video is paused', async () => {
  const { learner, seek, hideControls, seePlaying, tapControl } = await openReplay();
  const { page } = learner;
  await seePlaying();
  // Five seconds before the poll, so that it opens through playback and not through the seek
  // itself.
  await seek(POLL.at - 5);
  await hideControls();
  await page.getByTestId('poll').waitFor({ timeout: 15_000 });
  await tapControl('Pause');
  // The video stands still here, so the answer and its result cannot depend on playback moving on.
  await page.getByTestId('poll_choice_btn_C').click();
  await learner.see('Nicely done!');
});

it('replays the chat and the poll with the video', async () => {
  const { learner, seek, hideControls, seePlaying } = await openReplay();
  const { page } = learner;
  await seePlaying();
  await learner.tap('Chat Tab Button');
  await seek(POLL.at - 5);
  await hideControls();
  await page.getByText('Poll please').waitFor();
  // count() doesn't wait, so it is read only after an earlier message has shown that the chat is
  // filled. This message belongs to a later moment.
  expect(await page.getByText('Got it right').count()).toBe(0);

  await page.getByTestId('poll_choice_btn_B').click({ timeout: 15_000 });
  await learner.see('Uh oh! C is the correct answer');
  // Goes back to before the poll. The poll must close, an early message must be shown, and the one
  // from around the poll must be gone again.
  await seek(60);
  await page.getByTestId('poll').waitFor({ state: 'detached' });
  await page.getByText('Yeast finishes one cycle').waitFor();
  expect(await page.getByText('Poll please').count()).toBe(0);
});
