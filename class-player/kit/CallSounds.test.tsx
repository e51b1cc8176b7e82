/*
 * Feeds `CallSounds` sequences of hand states and checks which sound is heard after each one. The
 * table covers the order of sounds, and the last test covers the time limit on the drop sound and
 * the replacement of default sounds.
 */
import { advanceTime } from '@kovani/sample/testRoom';
import { fireEvent, render } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import type { RaiseHandState } from '../store/models/raiseHand';
import { CallSounds } from './CallSounds';

// The expected string has one word per state, with `-` for silence. In the second row, going from
// MUTED back to IN_CALL stays silent, since the connected sound needs ACCEPTED_CALL just before
// it.
it.each<[string, (RaiseHandState | undefined)[], string]>([
  ['rings until the call is accepted', ['PENDING', 'APPROVED', 'ACCEPTED_CALL'], '- invite -'],
  [
    'tells that the call is connected, once',
    ['ACCEPTED_CALL', 'IN_CALL', 'MUTED', 'IN_CALL'],
    '- picked - -',
  ],
  ['tells that an invitation has ended', ['PENDING', 'APPROVED', undefined], '- invite dropped'],
  ['tells that a call has ended', ['IN_CALL', undefined], '- dropped'],
  ['lowers a waiting hand in silence', ['PENDING', undefined, 'PENDING'], '- - -'],
])('%s', (_, states, expected) => {
  // Mounted with the hand down, so that the first state in the row already counts as a change.
  const { container, rerender } = render(<CallSounds state={undefined} />);
  const heard = states.map((state) => {
    rerender(<CallSounds state={state} />);
    const audio = container.querySelector('audio');
    // The word after `call-` in the audio file's name tells the sounds apart.
    const name = /call-(\w+)/.exec(audio?.src ?? '')?.[1] ?? '-';
    // The end of a sound that repeats is never reported.
    if (audio && !audio.loop) fireEvent.ended(audio);
    return name;
  });
  expect(heard.join(' ')).toBe(expected);
});

// No `ended` event is fired here, so only the timer can remove the audio element.
it('stops a drop sound whose end is never reported, and plays custom sounds', async () => {
  vi.useFakeTimers();
  const sounds = { CALL_DROPPED: 'http://127.0.0.1/bye.mp3' };
  const { container, rerender } = render(<CallSounds state="IN_CALL" sounds={sounds} />);
  rerender(<CallSounds state={undefined} sounds={sounds} />);
  expect(container.querySelector('audio')?.src).toBe(sounds.CALL_DROPPED);
  await advanceTime(2000);
  expect(container.querySelector('audio')).toBeNull();
});
