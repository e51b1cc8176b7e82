/*
 * Renders the actions sheet with a fake host whose downloader answers at once with whatever the
 * test supplies. The tests check which actions the sheet offers for an answer, what it hands to
 * its owner's callbacks, and when it must not ask the downloader at all. The helper open does the
 * setup and returns the downloader's mock; props given to it override the defaults.
 */
import { DOWNLOAD_STATES } from '@kovani/app/theme/tokens/codes';
import { type DownloadHelperModule, installHost } from '@kovani/platform/host';
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import type { ComponentProps } from 'react';
import { expect, it, vi } from 'vitest';
import { LessonActionsSheet } from './LessonActionsSheet';

const slides_pdf = { no_annotation: 'plain.pdf', with_annotation: 'annotated.pdf' };
const properties = { uid: 'CLASS', name: 'Friction', slides_pdf };
const lesson = { type: 'post', rank: 4, properties };

type Downloader = NonNullable<DownloadHelperModule['getDownloadOptionsForVideo']>;

/**
 * The answer's type is taken from the callback of the real downloader's signature, so a change to
 * the host's interface shows up here as a type error.
 */
function open(
  answer: Parameters<Parameters<Downloader>[1]>[0],
  props: Partial<ComponentProps<typeof LessonActionsSheet>> = {},
) {
  const getDownloadOptions = vi.fn<Downloader>((_uid, give) => give(answer));
  // The host must be installed before the render, because the sheet looks up its formats on mount.
  // The 10 given here is the version that the server check below expects to receive.
  installHost({
    Activity: { getZrnCanvasVersion: (give) => give(10) },
    DownloadHelper: { getDownloadOptionsForVideo: getDownloadOptions },
  });
  render(<LessonActionsSheet showModal lesson={lesson} toggleActionMenuModal={() => {}} {...props} />);
  return getDownloadOptions;
}

it("offers the downloader's video formats and both versions of the slides", async () => {
  const owner = { handleDownloadLesson: vi.fn(), handleDownloadPDF: vi.fn() };
  const formats = [
    { file: 'high.mp4', resolution: '720P', size: '104857600' },
    { file: 'low.mp4', resolution: 'low', size: '-1' },
  ];
  open({ options: formats, metaData: { id: 1 } }, owner);
  fireEvent.click(await screen.findByText('720p'));
  // Only one note is expected from two formats, because the second has the size -1.
  expect(screen.getAllByText(/MB$/).map(({ textContent }) => textContent)).toEqual(['120 MB']);
  // The downloader gives the size as a string; the owner gets it as a number.
  const chosen = { file: 'high.mp4', resolution: '720P', size: 104_857_600 };
  expect(owner.handleDownloadLesson).toHaveBeenCalledExactlyOnceWith(lesson, chosen, { id: 1 });

  const files = screen.getAllByText(/annotations$/);
  expect(files.map(({ textContent }) => textContent)).toEqual(['Without annotations', 'With annotations']);
  // For a class that isn't prerecorded, each slides file has its own chip, and a tap passes on
  // that file with the lesson's name.
  fireEvent.click(screen.getByText('Without annotations'));
  const file = { url: 'plain.pdf', type: 'Without annotations', lesson_title: 'Friction' };
  expect(owner.handleDownloadPDF).toHaveBeenCalledExactlyOnceWith(lesson, file);
});

it('offers a default format if the downloader returns none, and no download if it fails', async () => {
  open({ options: [] });
  expect(await screen.findByText('Standard quality')).toBeTruthy();
  // Removes the first sheet, whose "Download lesson" would otherwise still be found by the queries
  // below.
  cleanup();
  open({ error: 'No such class' });
  // Waits for the lookup to end; before that, the missing download row would prove nothing.
  await expect.poll(() => screen.queryByLabelText('Loading')).toBeNull();
  expect(screen.queryByText('Download lesson')).toBeNull();
  expect(screen.getByText('Download PDF')).toBeTruthy();
});

it.each([
  [true, 'App update required to download lessons'],
  [false, 'Standard quality'],
])('asks the server whether the app can play the download; it is too old: %s', async (isOld, text) => {
  const fetchIsClassVersionSupported = vi.fn(async () => ({ data: { update_available: isOld } }));
  // An empty answer still leads to the default format, so the server's reply alone decides between
  // the format and the notice.
  open({}, { fetchIsClassVersionSupported });
  expect(await screen.findByText(text)).toBeTruthy();
  expect(fetchIsClassVersionSupported).toHaveBeenCalledExactlyOnceWith('CLASS', 10);
});

it('deletes a downloaded lesson', () => {
  const removeFromDownloads = vi.fn();
  const getDownloadOptions = open(
    {},
    { lesson: { ...lesson, download_state: DOWNLOAD_STATES.DOWNLOADED }, removeFromDownloads },
  );
  fireEvent.click(screen.getByText('Remove from downloads'));
  expect(removeFromDownloads).toHaveBeenCalledExactlyOnceWith('CLASS');
  // A downloaded lesson needs no formats, so the lookup is skipped.
  expect(getDownloadOptions).not.toHaveBeenCalled();
});

it('opens the only slides file of a prerecorded class', () => {
  const handleDownloadPDF = vi.fn();
  // With class_type 2 the class counts as prerecorded. It has just the plain slides, so the sheet
  // has to fall back from the annotated file to this one.
  const recorded = { ...properties, class_type: 2, slides_pdf: { no_annotation: 'plain.pdf' } };
  const getDownloadOptions = open({}, { lesson: { ...lesson, properties: recorded }, handleDownloadPDF });
  fireEvent.click(screen.getByText('Download PDF'));
  expect(handleDownloadPDF.mock.calls[0]?.[1]).toMatchObject({ url: 'plain.pdf' });
  expect(getDownloadOptions).not.toHaveBeenCalled();
});
