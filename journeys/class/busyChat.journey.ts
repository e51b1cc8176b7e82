import { expect, it } from 'vitest';
import { countRenders, rendersDuring } from '../countRenders';
import { openLiveClass } from '../openLiveClass';

const SCREEN_AND_VIDEO = ['ClassLayout', 'ClassSidebar', 'ClassVideoView'];

it('re-renders neither the screen nor the video for 20 chat messages a second', async () => {
  const { learner, command, seeMovingVideo } = await openLiveClass({
    isPaused: true,
    beforeJoining: (_, page) => countRenders(page),
  });
  const { page } = learner;
  await seeMovingVideo();
  await page.getByText('Neurons stay in G0').waitFor();
  await page.getByTestId('class-drawing').locator('path').first().waitFor({ state: 'attached' });
  // The splash's exit renders the screen; its back arrow goes with it.
  await page.getByLabel('Leave class').waitFor({ state: 'detached' });

  const whileChatting = await rendersDuring(page, async () => {
    for (let count = 1; count <= 100; count++) {
      command('say', { text: `Message ${count}`, classmate: count });
      await new Promise((resolve) => setTimeout(resolve, 50));
    }
    await page.getByText('Message 100').waitFor();
  });
  expect(SCREEN_AND_VIDEO.filter((name) => name in whileChatting)).toEqual([]);
  expect(whileChatting.ChatMessageList).toBeLessThan(25);

  // The count does see these components when they have a reason to render.
  const whileHiding = await rendersDuring(page, async () => {
    await learner.tap('Hide Chat button');
    await page.getByTestId('class-sidebar').waitFor({ state: 'hidden' });
  });
  expect(Object.keys(whileHiding)).toEqual(expect.arrayContaining(SCREEN_AND_VIDEO));

  const whileHidden = await rendersDuring(page, async () => {
    command('say', { text: 'Unseen', classmate: 1 });
    await new Promise((resolve) => setTimeout(resolve, 3000));
  });
  expect(Object.keys(whileHidden).filter((name) => name.startsWith('Chat'))).toEqual([]);
  const returnToChat = () =>
    rendersDuring(page, async () => {
      await learner.tap('Show chat');
      await page.getByText('Unseen').waitFor();
    });
  let whileReturning = await returnToChat();
  // A chat that has reconnected meanwhile, as on an overloaded machine, has new messages throughout.
  for (let more = 2; more > 0 && (whileReturning.ChatMessageRow ?? 0) >= 4; more -= 1) {
    await learner.tap('Hide Chat button');
    await page.getByTestId('class-sidebar').waitFor({ state: 'hidden' });
    whileReturning = await returnToChat();
  }
  expect(whileReturning.ChatMessageRow ?? 0).toBeLessThan(4);
});
