/*
 * Opens the media routes in a test app and checks how the back key and the video URL test behave.
 * Escape stands for the back key, and a mocked root handler shows whether a key press got past the
 * open screen.
 */
import { setRootBackHandler } from '@kovani/platform/device/backKey';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { fireEvent, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { mediaRoutes } from './routes';

it('closes a picture once with the back key', async () => {
  const { open, openRoutes } = await openTestApp(mediaRoutes);
  const leave = vi.fn(() => true);
  setRootBackHandler(leave);
  await open('ExpandedImageView', { imageUrl: 'https://pictures.org/1.png', enablePinchToZoom: 'true' });
  await screen.findByRole('button', { name: 'Close' });
  fireEvent.keyDown(window, { key: 'Escape' });
  // The first press closes the picture and stops there; the second finds no picture and reaches
  // the root handler.
  expect([openRoutes(), leave.mock.calls.length]).toEqual([['Main'], 0]);
  fireEvent.keyDown(window, { key: 'Escape' });
  expect(leave).toHaveBeenCalledOnce();
});

it('ignores the back key while another screen covers the picture', async () => {
  const { open, openRoutes } = await openTestApp({ ...mediaRoutes, Search: emptyPage });
  const goBack = vi.fn(() => true);
  setRootBackHandler(goBack);
  await open('ExpandedImageView', { imageUrl: 'https://pictures.org/1.png' });
  await screen.findByRole('button', { name: 'Close' });
  await open('Search');
  fireEvent.keyDown(window, { key: 'Escape' });
  // The covered picture is still open but must not take the key, so the root handler gets it.
  expect([openRoutes(), goBack.mock.calls.length]).toEqual([['Main', 'ExpandedImageView', 'Search'], 1]);
});

it.each(['http://videos.org/1', 'javascript:alert(1)//https://', undefined])(
  'doesn’t play a video from an untrusted page: %s',
  async (videoUrl) => {
    const { open, openRoutes } = await openTestApp(mediaRoutes);
    await open('VideoEmbed', { videoUrl });
    await screen.findByText('This video could not be opened.');
    expect([openRoutes(), screen.queryByTitle('Video')]).toEqual([['Main'], null]);
  },
);
