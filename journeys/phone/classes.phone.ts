/*
 * Plays whole class journeys on a simulated phone: live classes, a recording, a download, a
 * mentoring session and an open house. A test acts as the learner through the screen, and as the
 * educator or a classmate through commands to the sample service behind the same phone. What the
 * screen can't show, such as open connections, microphones and the audio route, is read from the
 * fake native libraries. Most steps depend on the ones before them, since consent, focus and the
 * state of the class carry over.
 */
import type { UnknownRecord } from '@kovani/platform/read';
import { expect, it } from 'vitest';
import { runClassCommand } from '../../sample/service/classroom/commands';
import { classmateSender } from '../../sample/service/classroom/room/senders';
import { fixtures } from '../../sample/service/fixtures';
import { openPhone } from './openPhone';

/** Waits until a video has played for a while. */
async function seeVideo({ screen, phone }: ReturnType<typeof openPhone>) {
  // The phone can have several players at once, as sounds use them too, so the furthest position
  // counts.
  const position = () => Math.max(...[...phone.players.values()].map((player) => player.position()));
  const start = await screen.until(position, 'a video');
  // Progress counts from where the first wait found the video: from 40, the position has to pass
  // 42. A video that opens part-way in but stands still would not pass.
  await screen.until(() => position() > start + 2, 'its progress');
}

/**
 * With an earlier phone, the class opens on what that phone left behind, as after a restart of the
 * app.
 */
function openClass(uid: string, earlier?: ReturnType<typeof openPhone>) {
  const app = openPhone({ url: `/class/${uid}?liveClassMetaData={}` }, earlier);
  const { screen, libraries, service } = app;
  return {
    ...app,
    command(name: string, details: UnknownRecord = {}) {
      // The command's own name and class come after the details, so details can't replace them.
      const { status, text } = runClassCommand(service.world, { ...details, command: name, class: uid });
      // The text is compared with itself on purpose: only the status can fail the check, but the
      // failure then prints the service's answer, too.
      expect([status, text]).toEqual([200, text]);
    },
    /** Waits until the educator's stream is on the screen. */
    seePicture: () =>
      screen.until(
        () =>
          screen
            .views('RTCVideoView')
            .some(({ props }) => libraries.WebRTCModule.hasPicture(String(props.streamURL))),
        'the picture',
      ),
  };
}

it('joins a live class with picture, chat and poll, recovers the connection, and leaves nothing behind', async () => {
  const { screen, command, seePicture, libraries, phone } = openClass(fixtures.liveClass.uid);
  await seePicture();
  // The sidebar may open with what the educator has presented.
  await screen.tap('Chat Tab Button');
  await screen.tap('Type a message');
  await screen.tap('I agree');
  // The first tap led to the guidelines instead of the keyboard, so the field needs a second tap
  // after the consent.
  await screen.tap('Type a message');
  await screen.type('Type a message', 'Hello from Patna');
  await screen.tap('Send');
  await screen.see(/Hello from Patna/);
  command('openPoll');
  await screen.tap('C');
  await screen.see('Nicely done!');

  phone.setOnline(false);
  await screen.see('No internet connection');
  phone.setOnline(true);
  // The notice has to go first. Then the picture is awaited again, because a phone that is merely
  // online may not have its stream back.
  await screen.seeNo('No internet connection');
  await seePicture();
  await screen.goBack();
  // Leaving the screen has to close the peer connections, too. They are counted in the fake
  // library, as a leak would not be visible.
  await screen.until(() => libraries.WebRTCModule.openConnections() === 0, 'the end of the connection');
});

it('leads a screen reader to a poll unless the learner types, to what covers a class, and back', async () => {
  const { screen, command, seePicture, phone } = openClass(fixtures.liveClass.uid);
  phone.setScreenReader(true);
  await seePicture();
  // The lesson would present a handout in between.
  command('hold');
  await screen.press('Chat Tab Button');
  command('openPoll');
  await screen.hear('Poll: A, B, C or D, 30 seconds');
  await screen.press('C');
  await screen.see('Nicely done!');
  command('closePoll');
  await screen.see(/^Poll closed/);
  // The poll took the focus from the chat tab, which was pressed last before it, so the focus
  // returns there when the poll closes.
  await screen.hear('Chat Tab Button');

  command('say', { text: 'Is this in NCERT?', classmate: 30 });
  const message = /: Is this in NCERT\?, /;
  // Opens the actions for this message. Going back has to return the focus to the message itself,
  // which is also where the next poll takes it from.
  await screen.press(message);
  await screen.hear(/^Report /);
  await screen.goBack();
  await screen.hear(message);
  command('openPoll');
  await screen.hear('Poll: A, B, C or D, 30 seconds');
  // What had the focus is gone by the time that the poll closes.
  command('block', { uid: classmateSender(30).uid });
  // Blocking the classmate has removed the message that had the focus before the poll. With
  // nothing to return to, the focus falls back to the chat tab.
  command('closePoll');
  await screen.hear('Chat Tab Button');
  await screen.press('Video Settings Button');
  await screen.hear('Class settings');
  await screen.press('Close settings');
  await screen.hear('Video Settings Button');

  await screen.press('Type a message');
  await screen.hear(/^Chat guidelines/);
  await screen.press('I agree');
  await screen.press('Type a message');
  await screen.type('Type a message', 'Hello');
  command('openPoll');
  const poll = /^Poll: A, B, C or D/;
  await screen.see(poll);
  // The poll is on the screen, but must not take the focus from a learner who is typing. The pause
  // gives a wrong move time to happen, and the rejected wait then proves that there was none.
  await screen.wait(1000);
  await expect(screen.hear(poll)).rejects.toThrow();
  await screen.press('Send');
  // Sending ends the typing, so the poll that was held back gets the focus now.
  await screen.hear(poll);
});

it('leads a screen reader through asking a doubt, and says that the class has it', async () => {
  const { screen, command, seePicture, phone } = openClass(fixtures.liveClass.uid);
  phone.setScreenReader(true);
  await seePicture();
  command('hold');
  await screen.press('Doubts Tab Button');
  await screen.press('Got it');
  await screen.press('Ask a doubt');
  await screen.hear(/^Before you ask/);
  await screen.press('I agree');
  await screen.hear('Type your doubt here');
  await screen.press('Add an image');
  await screen.see('Take a photo');
  // The choices are on the screen, yet the focus is still expected on the button that opened them.
  // After the photo it moves on to the button that removes the image.
  await screen.hear('Add an image');
  await screen.press('Take a photo');
  await screen.see('Image added');
  await screen.hear('Remove image');
  await screen.press('Send doubt');
  await screen.see('Doubt sent');
  await screen.hear('Type your doubt here');
});

it('attaches the photo to a doubt that was taken while Android ended the app', async () => {
  const first = openClass(fixtures.liveClass.uid);
  await first.seePicture();
  await first.screen.tap('Doubts Tab Button');
  await first.screen.tap('Got it');
  await first.screen.tap('Ask a doubt');
  await first.screen.tap('I agree');
  await first.screen.tap('Add an image');
  // Makes the next photo get lost to this run of the app, so that only a second start can pick it
  // up.
  first.pictures.next = 'lose';
  await first.screen.tap('Take a photo');

  // Passing the first phone is what connects the two runs. A fresh phone would know nothing of the
  // photo.
  const { screen, phone } = openClass(fixtures.liveClass.uid, first);
  await screen.tap('Doubts Tab Button');
  await screen.see('Remove image');
  // Exactly one file may be left, the shrunken one. A full-size original or a second copy would
  // fail here.
  expect([...phone.files.values()]).toEqual(['small photo 1']);
});

it('speaks in a class after raising a hand, and hears it again after the call', async () => {
  const { screen, command, seePicture, libraries, phone } = openClass(fixtures.liveClass.uid);
  await seePicture();
  await screen.tap('Raise a Hand Tab Button');
  await screen.tap(/^raise hand$/i);
  await screen.tap('I agree');
  // The first tap asked for consent, so the hand is raised only by this one. The pattern spans the
  // whole label, or it would match the tab button as well.
  await screen.tap(/^raise hand$/i);
  await screen.tap('I have a question');
  await screen.see('Lower hand');
  command('approveHand');
  await screen.tap('Accept');
  await screen.see('You are speaking');
  expect(libraries.WebRTCModule.openMicrophones()).toBe(1);
  expect(libraries.InCallManager.isActive()).toBe(true);

  await screen.tap('End call');
  await screen.see('You ended the call');
  await seePicture();
  // The picture is back before this check, so the class goes on while the microphone and the
  // call's audio route have been given up.
  expect(libraries.WebRTCModule.openMicrophones()).toBe(0);
  expect(libraries.InCallManager.isActive()).toBe(false);
  // The hang-up sound has a player of its own, which has to go away once it has ended.
  await screen.until(() => phone.players.size === 0, 'the end of the hang-up sound');
  expect(phone.isScreenKeptOn).toBe(true);
});

it('joins a mentoring session with the microphone', async () => {
  const { screen, libraries } = openPhone({
    url: '/live-mentoring?lm_event_data={}&session={"uid":"MENTOR1"}',
  });
  await screen.see('Mute');
  // The button can show before the microphone is open, so the count is awaited instead of read at
  // once.
  await screen.until(() => libraries.WebRTCModule.openMicrophones() === 1, 'the microphone');
});

it('plays a low-latency class and answers its poll', async () => {
  const app = openClass(fixtures.liveSpecialClass.uid);
  const { screen, command } = app;
  await seeVideo(app);
  command('openPoll');
  await screen.tap('C');
  await screen.see('Nicely done!');
});

it('plays a recording with its chat', async () => {
  const app = openClass(fixtures.watchedClass.uid);
  const { screen } = app;
  await seeVideo(app);
  await screen.tap('Chat Tab Button');
  await screen.see(/Audio and video are clear/);
});

it('plays a downloaded class without a network', async () => {
  const app = openPhone({ downloaded: true });
  const { screen, phone } = app;
  await screen.tap('Watch history');
  await screen.see('Watch History');
  // The network goes before the class is opened, so the video has to come from the download.
  phone.setOnline(false);
  await screen.tap('Cell Division - Part 8');
  await seeVideo(app);
});

it('speaks in an open house, and returns the audio route afterwards', async () => {
  const { screen, libraries, phone } = openPhone({ flowtype: 'openhouse' });
  await screen.tap('RAISE HAND');
  await screen.tap('I agree');
  await screen.tap('Accept and speak');
  await screen.tap('Got it');
  await screen.tap('MIC OFF');
  expect(libraries.WebRTCModule.openMicrophones()).toBe(1);
  expect(libraries.InCallManager.isActive()).toBe(true);
  expect(phone.isScreenKeptOn).toBe(false);
  await screen.tap('LEAVE ROOM');
  await screen.tap('Leave');
  // Leaving takes a moment, so the closed connections are awaited before the audio route is
  // checked.
  await screen.until(() => libraries.WebRTCModule.openConnections() === 0);
  expect(libraries.InCallManager.isActive()).toBe(false);
});
