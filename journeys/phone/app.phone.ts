import { expect, it, vi } from 'vitest';
import { fixtures } from '../../sample/service/fixtures';
import { learners } from '../../sample/service/world/learners';
import { handInOf } from '../../sample/service/world/paperTests';
import { openPhone } from './openPhone';

const paperTest = `/test/${fixtures.openTestOnPaper.uid}?meta=1`;

it('takes a test and hands it in', async () => {
  const { screen, service, hostPage } = openPhone({ url: `/test/warm-up/${fixtures.tests.short}` });
  await screen.tap('test instructions');
  await screen.tap(/^Start (test|quiz)$/);
  await screen.tap('Start');
  await screen.tap('60 m');
  await screen.tap('Save & Next');
  await screen.see('Question 2');
  await screen.tap('Finish');
  await screen.tap('Finish Test');
  await screen.tap('Finish anyway');
  expect(await screen.until(hostPage, 'the results')).toMatchObject({ title: 'Test result' });
  expect(service.requests.map(({ url, status }) => [url, status])).toContainEqual([
    expect.stringContaining('finish_quiz'),
    200,
  ]);
});

it('hands in a paper test as photos', async () => {
  const { screen, phone, hostModules } = openPhone({ url: paperTest });
  await screen.tap('Finish');
  await screen.tap('Yes');
  await screen.tap('Take photos');
  // The learner doesn't crop the photo, on a phone that has little room left.
  const crop = vi.spyOn(hostModules.ImageUpload, 'cropImage').mockImplementationOnce(async () => {
    phone.isStorageFull = true;
    throw new Error('No image');
  });
  await screen.tap('Take a photo');
  await screen.until(() => crop.mock.calls.length === 1, 'the crop page');
  await screen.wait(500);
  expect(screen.texts().join()).not.toContain('storage');
  phone.isStorageFull = false;
  // This one is cropped, and kept until there is room.
  crop.mockImplementationOnce(async (photo) => {
    phone.isStorageFull = true;
    return photo;
  });
  await screen.tap('Take a photo');
  await screen.see(/storage is almost full/);
  phone.isStorageFull = false;
  await screen.tap('Take a photo');
  await screen.see('Page 1');
  await screen.see('Page 2');
  // Then there is no room for the smaller copies that are usually sent.
  phone.isStorageFull = true;
  await screen.tap('Submit');
  await screen.tap('Hand in');
  await screen.see('Successfully uploaded');
});

it.each(['another phone', 'another phone, unnoticed', 'this phone, without a response'])(
  'keeps the photos if answers have already arrived from %s',
  async (sender) => {
    const { screen, phone, service } = openPhone({ url: paperTest });
    await screen.tap('Finish');
    await screen.tap('Yes');
    await screen.tap('Take photos');
    await screen.tap('Take a photo');
    await screen.see('Page 1');
    const submit = async () => {
      await screen.tap('Submit');
      await screen.tap('Hand in');
    };
    if (sender !== 'this phone, without a response') {
      const sessions = learners.flatMap((learner) => [...service.world.stateOf(learner).sessions.values()]);
      for (const handIn of sessions.map(handInOf)) handIn.state = 2;
      service.faults.add({ path: 'upload_answers', response: 'lost', times: 1 });
      if (sender.endsWith('unnoticed')) service.faults.add({ path: 'details/', response: 400, times: 1 });
      await submit();
    } else {
      service.faults.add({ path: 'upload_answers', response: 'cut', times: 1 });
      service.faults.add({ path: 'details/', response: 400 });
      await submit();
      await screen.see('Something went wrong');
      service.faults.clear();
      await screen.tap('Delete page 1');
      await screen.tap('Delete');
    }
    await screen.until(() => phone.toasts.some((text) => text.includes('have been handed in')), 'the toast');
    expect([...phone.files.values()]).toContainEqual(expect.stringContaining('photo 1'));
  },
);

it('lists the photo that was taken while Android ended the app, and leaves no copies', async () => {
  const first = openPhone({ url: paperTest });
  await first.screen.tap('Finish');
  await first.screen.tap('Yes');
  await first.screen.tap('Take photos');
  await first.screen.tap('Choose from gallery');
  await first.screen.see('Page 1');
  const other = '/data/cache/rn_image_picker_lib_temp_of_a_doubt.jpg';
  first.phone.writeFile(other, 'a doubt');
  first.pictures.next = 'lose';
  await first.screen.tap('Take a photo');

  const { screen, phone } = openPhone({}, first);
  phone.isStorageFull = true;
  await screen.see('Your test is waiting for your written answers.');
  await screen.tap('Upload');
  await screen.tap('Take photos');
  await screen.see(/storage is almost full/);
  phone.isStorageFull = false;
  await screen.tap('Take a photo');
  await screen.see('Page 3');
  expect([...phone.files].filter(([path]) => path.startsWith('/data/files/'))).toEqual([
    [expect.anything(), expect.stringContaining('photo 1')],
    [expect.anything(), expect.stringContaining('photo 2')],
    [expect.anything(), expect.stringContaining('photo 1')],
  ]);
  await screen.tap('Submit');
  await screen.tap('Hand in');
  await screen.see('Successfully uploaded');
  expect([...phone.files].filter(([, content]) => content)).toEqual([[other, 'a doubt']]);
});

it('lists the photo whose page was left before the phone had shrunk it', async () => {
  const { screen, phone } = openPhone({ url: paperTest });
  await screen.tap('Finish');
  await screen.tap('Yes');
  await screen.tap('Take photos');
  await screen.tap('Take a photo');
  await screen.goBack();
  await screen.tap('Take photos');
  await screen.see('Page 1');
  await screen.until(() => phone.files.size === 1, 'a single copy');
});

it('hands in a paper test as a PDF', async () => {
  const { screen, documents } = openPhone({ url: paperTest });
  await screen.tap('Finish');
  await screen.tap('Yes');
  documents.next = { name: 'Answers, part 1 & 2.pdf', content: '%PDF-1.1 answers' };
  await screen.tap('Upload a PDF');
  await screen.see('Upload finished');
  await screen.tap('Submit Uploaded PDF');
  await screen.see('Successfully uploaded');
});

it('publishes a post', async () => {
  const { screen } = openPhone({ url: '/feed', uid: fixtures.learners.atCentre.uid });
  await screen.tap('Create a post');
  await screen.type('Your post', 'Good luck!');
  await screen.tap('Publish');
  await screen.see(/^Story created/);
});

it("takes a plan up to the host's payment page", async () => {
  const { screen, hostPage } = openPhone({ url: `/goal/medical/${fixtures.goal.uid}/subscribe` });
  await screen.tap('Continue with SORVEX');
  await screen.see('Medical Entrance subscription');
  await screen.tap('₹18,742');
  expect(await screen.until(hostPage, 'the payment page')).toMatchObject({ title: 'Payment methods' });
});
