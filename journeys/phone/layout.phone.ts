/*
 * Checks behaviour that depends on how screens are laid out and kept: notes that outlast a class
 * screen, a scroll that can be repeated after a drag, and a card that has to stay usable behind
 * the keyboard. The tests use the full app on the simulated phone.
 */
import { expect, it } from 'vitest';
import { fixtures } from '../../sample/service/fixtures';
import { openPhone } from './openPhone';

it('shows a note as soon as it is saved, and when the class is opened again', async () => {
  const { screen, openLink } = openPhone({ url: '/credits' });
  const link = `/class/${fixtures.watchedClass.uid}?liveClassMetaData={}`;
  await screen.see('Available Credits');
  openLink(link);
  await screen.tap('Start taking notes');
  await screen.tap('Add a note');
  await screen.type('Note', 'Ribosomes make proteins');
  await screen.tap('SAVE');
  await screen.see('Ribosomes make proteins');

  // Back on the credits screen, the class is opened anew, so the note can't come from the old
  // screen.
  await screen.goBack();
  await screen.see('Available Credits');
  openLink(link);
  await screen.tap('Notes Tab Button');
  await screen.see('Ribosomes make proteins');
});

it('jumps to the present week again after a drag has ended the jump', async () => {
  const { screen, tree } = openPhone({ url: `/course/${fixtures.runningCourse.uid}` });
  // Scrolling shows only as commands sent to the native view, so these are counted.
  const countJumps = () => tree.commands.filter(([, command]) => command === 'scrollTo').length;
  await screen.tap(/^Week \d+$/);
  tree.fire(await screen.seeView('RCTScrollView'), 'topScrollBeginDrag');
  await screen.wait(1000);
  // Counted after the pause, so that late commands of the first jump don't pass for the second.
  const count = countJumps();
  await screen.tap(/^Week \d+$/);
  expect(countJumps()).toBeGreaterThan(count);
});

it('unlocks a live quiz with an invite code while the keyboard pushes its card out of sight', async () => {
  const { screen } = openPhone({
    uid: fixtures.learners.new.uid,
    url: `/goal/medical/${fixtures.goal.uid}/tests`,
  });
  await screen.scrollTo('Join quiz');
  await screen.tap('Join quiz');
  await screen.tap('English');
  await screen.see('Enter an invite code');
  await screen.openKeyboard();
  await screen.type('Invite code', fixtures.inviteCode);
  await screen.tap('Unlock');
  await screen.see('Unlocked');
});
