import { expect, it, vi } from 'vitest';
import { VideoStreamManager } from './VideoStreamManager';
import { getDefaultVideoMode } from './videoModes';

const meta = {
  supported_formats: [
    { resolution: '480p', file: 'a.mp4' },
    { resolution: '480p', file: 'b.mp4' },
    { resolution: '240p', file: 'c.mp4' },
    { file: 'nameless.mp4' },
  ],
  hls_supported_formats: [{ resolution: '720p', cloud_path: '720/index.m3u8' }],
};

it.each<[string, (manager: VideoStreamManager) => void, string, string]>([
  ['nothing yet', () => {}, '', ''],
  [
    'the usual qualities',
    (manager) => manager.setForUseDefaults(),
    'Auto 0, 480p 960000, 360p 720000, 240p 480000, 144p 280000',
    'Auto',
  ],
  [
    'the MP4 files of a recording',
    (manager) => {
      manager.parseVideoQualities({ supported_formats: meta.supported_formats }, 'all.m3u8');
      manager.setMp4VideoStreams();
    },
    '480p 0, 240p 1, Auto 2',
    '240p',
  ],
  [
    'the HLS formats of a recording',
    (manager) => {
      manager.parseVideoQualities(meta, 'all.m3u8');
      manager.setStreamsFromHls(1);
    },
    '720p 0, Auto 1',
    'Auto',
  ],
  [
    'a low-latency class',
    (manager) => {
      manager.generateLLhlsVideoStream([720, 360]);
      manager.setLlhlsVideoStreams();
    },
    'Auto 0, 720p 1, 360p 2',
    'Auto',
  ],
])('offers %s', (_, prepare, offered, selected) => {
  const manager = new VideoStreamManager();
  prepare(manager);
  const streams = manager
    .getAvailableStreams()
    .map(({ displayName, bitRate }) => `${displayName} ${bitRate}`);
  expect(streams.join(', ')).toBe(offered);
  expect(manager.getSelectedStream()?.displayName ?? '').toBe(selected);
  expect(manager.shouldShowVideoQualitySelector).toBe(selected !== '');
});

it('switches once, to a stream that it offers', () => {
  const manager = new VideoStreamManager();
  manager.switchStream = vi.fn();
  manager.setForUseDefaults();
  manager.setStream({ bitRate: 480_000, quality: '', displayName: '' });
  manager.setStream({ bitRate: 1, quality: '', displayName: '' });
  expect(manager.switchStream).toHaveBeenCalledExactlyOnceWith(manager.getSelectedStream());
  expect(manager.getSelectedStream()?.quality).toBe('240p');
});

it.each([
  [undefined, false, true, 'RECTANGLE'],
  [{ class_type: 2 }, true, false, 'FULL_SCREEN'],
  [{ use_chroma: true }, false, true, 'FULL_SCREEN'],
  [{ use_chroma: true }, true, false, 'CIRCLE'],
  [{ use_chroma: true, use_circle_mode: true }, false, false, 'CHROMA'],
  [{ use_circle_mode: true, use_canvas_with_chroma: true }, false, false, 'CIRCLE'],
  [{ use_canvas_with_chroma: true }, false, false, 'FULL_SCREEN'],
  [{}, false, false, 'RECTANGLE'],
])('shows the educator of a class with %j, round %s, whole screen %s, as %s', (file, round, whole, mode) => {
  expect(getDefaultVideoMode(file, round, whole)).toBe(mode);
});
