import { openTestApp } from '@kovani/sample/testApp';
import { screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { mediaRoutes } from './routes';

it.each(['http://videos.org/1', 'javascript:alert(1)//https://', undefined])(
  'doesn’t play a video from an untrusted page: %s',
  async (videoUrl) => {
    const { open, openRoutes } = await openTestApp(mediaRoutes);
    await open('VideoEmbed', { videoUrl });
    await screen.findByText('This video could not be opened.');
    expect([openRoutes(), screen.queryByTitle('Video')]).toEqual([['Main'], null]);
  },
);
