import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { createService } from '../sample/service';
import { type Classroom, classroomOf } from '../sample/service/classroom/Classroom';
import { OPEN_HOUSE_HOST, OPEN_HOUSES, recordingOf } from '../sample/service/classroom/open-house/openHouses';
import { openApp } from './openApp';

const patiently = { timeout: 30_000 };

declare global {
  interface Window {
    roomMedia: { readonly peers: RTCPeerConnection[]; readonly microphones: MediaStreamTrack[] };
  }
}

/** Keeps hold of the peer connections and microphones that the page opens from now on. */
function watchMedia() {
  const media: Window['roomMedia'] = { peers: [], microphones: [] };
  window.roomMedia = media;
  window.RTCPeerConnection = class extends RTCPeerConnection {
    constructor(configuration?: RTCConfiguration) {
      super(configuration);
      media.peers.push(this);
    }
  };
  const getUserMedia = navigator.mediaDevices.getUserMedia.bind(navigator.mediaDevices);
  navigator.mediaDevices.getUserMedia = async (constraints) => {
    const stream = await getUserMedia(constraints);
    media.microphones.push(...stream.getTracks());
    return stream;
  };
}

const openMedia = (page: Page) =>
  page.evaluate(() => ({
    peers: window.roomMedia.peers.filter(({ signalingState }) => signalingState !== 'closed').length,
    microphones: window.roomMedia.microphones.filter(({ readyState }) => readyState === 'live').length,
  }));

/** Whether the page decodes any sound within a second and a half; the fake microphone beeps twice a second. */
const receivesAudio = (page: Page) =>
  page.evaluate(async () => {
    async function energy() {
      let total = 0;
      for (const peer of window.roomMedia.peers.filter(({ signalingState }) => signalingState !== 'closed')) {
        for (const report of (await peer.getStats()).values()) {
          if (report.type === 'inbound-rtp') total += report.totalAudioEnergy ?? 0;
        }
      }
      return total;
    }
    const before = await energy();
    await new Promise((resolve) => setTimeout(resolve, 1500));
    return (await energy()) - before > 1e-4;
  });

/** An educator and a learner go through one room, from its start to its feedback. */
export async function goThroughOpenHouse(prepare?: (classroom: Classroom) => Promise<void>) {
  const service = createService();
  const classroom = classroomOf(service.world, OPEN_HOUSES.hosted);
  await prepare?.(classroom);
  async function join(uid?: string) {
    const { learner } = await openApp(
      { flowtype: 'openhouse', room: classroom.uid, ...(uid && { uid }) },
      service,
      watchMedia,
    );
    learner.page.setDefaultTimeout(patiently.timeout);
    return learner;
  }
  const asha = await join();
  await asha.see('Waiting...');
  const educator = await join(OPEN_HOUSE_HOST);
  await asha.see('Educator');

  await educator.see('Unmute to talk');
  await expect.poll(() => receivesAudio(asha.page), patiently).toBe(false);
  await educator.tap('MIC OFF');
  await educator.tap('I agree');
  await expect.poll(() => receivesAudio(asha.page), patiently).toBe(true);
  expect(await openMedia(asha.page)).toEqual({ peers: 1, microphones: 0 });

  await asha.tap('RAISE HAND');
  await asha.tap('I agree');
  await educator.see('Invite Asha Menon');
  await asha.tap('REACT');
  await educator.page.getByTestId('open_house_reaction').waitFor();
  await educator.tap('Invite Asha Menon');
  await asha.tap('Accept and speak');
  // Guests in the audience are called "Learner", too.
  const speaker = educator.page.getByRole('button', { name: /Asha Menon.*Learner/ });
  await speaker.waitFor();
  await asha.see('Unmute to talk');
  await expect.poll(() => receivesAudio(educator.page), patiently).toBe(false);
  await asha.tap('MIC OFF');
  await expect.poll(() => receivesAudio(educator.page), patiently).toBe(true);
  await expect.poll(() => receivesAudio(asha.page), patiently).toBe(true);

  await educator.seeNo('Muted');
  await speaker.click();
  await educator.tap('Mute Asha Menon');
  await asha.see('MIC OFF');
  await expect.poll(() => receivesAudio(educator.page), patiently).toBe(false);
  await speaker.click();
  await educator.tap('Remove from stage');
  await asha.see('RAISE HAND');
  await expect.poll(() => openMedia(asha.page), patiently).toEqual({ peers: 1, microphones: 0 });
  await expect.poll(() => receivesAudio(asha.page), patiently).toBe(true);

  await educator.tap('END ROOM');
  await educator.tap('End room');
  await asha.tap('Loved it');
  await asha.tap('Useful advice');
  await asha.tap('Submit');
  await asha.tap('Done');
  await asha.see('The app is closed.');
  await educator.see('How was the open house?');
  expect(recordingOf(classroom).isSubmitted).toBe(true);
  for (const { page } of [asha, educator])
    expect(await openMedia(page)).toEqual({ peers: 0, microphones: 0 });
  expect(await asha.page.evaluate(() => JSON.stringify(window.sampleHost.calls))).toContain(
    'onOpenHouseStopped',
  );
}
