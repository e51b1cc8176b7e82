import { expect, it, vi } from 'vitest';
import { keepPhotos, storedPhotos } from './keptPhotos';

it('deletes other sessions’ photos after a month without changes', async () => {
  const deleteFile = vi.spyOn(URL, 'revokeObjectURL').mockImplementation(() => {});
  const keepOn = (day: number, sessionUid: string) => {
    vi.setSystemTime(new Date(2026, 0, day));
    return keepPhotos(sessionUid, [`${sessionUid}.jpg`]);
  };
  vi.useFakeTimers({ toFake: ['Date'] });
  await keepOn(1, 'abandoned');
  await keepOn(1, 'resumed');
  await keepOn(10, 'recent');
  await keepOn(33, 'resumed');
  expect(deleteFile.mock.calls).toEqual([['abandoned.jpg']]);
  expect(await Promise.all(['abandoned', 'resumed', 'recent'].map(storedPhotos))).toEqual([
    [],
    ['resumed.jpg'],
    ['recent.jpg'],
  ]);
});
