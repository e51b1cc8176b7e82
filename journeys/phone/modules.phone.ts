import { expect, it, vi } from 'vitest';
import { simulatePhone } from './simulator/simulatePhone';

type LocalFiles = typeof import('@kovani/platform/files/localFiles');
type Pictures = typeof import('@kovani/platform/media/imagePicker') &
  typeof import('@kovani/platform/media/imageResizer');

it('copies a picked PDF to a unique name, and moves it out of the cache', async () => {
  const { load, documents, phone, finish } = simulatePhone();
  const { pickPdf, keepInDocuments, deleteFile } = load<LocalFiles>('platform/files/localFiles.ts');
  documents.next = { name: '../paper.pdf', content: '%PDF-1.1' };
  const picked = await finish(pickPdf());
  expect(picked).toMatchObject({
    uri: expect.stringMatching(/answers\.pdf$/),
    name: '../paper.pdf',
    size: 8,
  });

  const kept = await finish(keepInDocuments({ uri: picked?.uri ?? '', name: 'kept.pdf' }));
  expect([...phone.files]).toEqual([['/data/files/kept.pdf', '%PDF-1.1']]);
  await finish(deleteFile(kept));
  await finish(deleteFile(kept));
  expect(phone.files.size).toBe(0);
});

it('distinguishes a cancelled picker from a failed one', async () => {
  const { load, documents, pictures, finish } = simulatePhone();
  const { pickPdf } = load<LocalFiles>('platform/files/localFiles.ts');
  const { pickImage } = load<Pictures>('platform/media/imagePicker.ts');
  documents.next = undefined;
  expect(await finish(pickPdf())).toBeUndefined();
  pictures.next = 'cancel';
  expect(await finish(pickImage('gallery'))).toBeUndefined();
  pictures.next = 'fail';
  await expect(finish(pickImage('gallery'))).rejects.toMatchObject({ message: 'No Activity found' });
});

it('says how to allow the camera, and that the storage is full', async () => {
  const { load, documents, pictures, phone, finish } = simulatePhone();
  const { pickPdf } = load<LocalFiles>('platform/files/localFiles.ts');
  const { pickImage } = load<Pictures>('platform/media/imagePicker.ts');
  phone.isStorageFull = true;
  const failure = { message: expect.stringContaining('storage is almost full') };
  await expect(finish(pickImage('camera'))).rejects.toMatchObject(failure);
  await expect(finish(pickImage('gallery'))).rejects.toMatchObject(failure);
  documents.next = { name: 'paper.pdf', content: '%PDF-1.1' };
  await expect(finish(pickPdf())).rejects.toMatchObject(failure);

  phone.refused.add('android.permission.CAMERA');
  pictures.next = 'take';
  expect(await finish(pickImage('camera'))).toBeUndefined();
  expect(phone.dialogs).toMatchObject([{ title: 'Allow the camera', buttons: ['Open settings', 'Not now'] }]);
});

it('takes a photo and shrinks it', async () => {
  const { load, phone, finish } = simulatePhone();
  const { pickImage } = load<Pictures>('platform/media/imagePicker.ts');
  const { resizeToJpeg } = load<Pictures>('platform/media/imageResizer.ts');
  const photo = await finish(pickImage('camera'));
  const small = await finish(resizeToJpeg(photo?.uri ?? '', { maxWidth: 800, maxHeight: 800, quality: 80 }));
  expect(phone.files.get(small.uri.replace('file://', ''))).toBe('small photo 1');
});

it('adds a close button to an alert, and treats the back key as its cancel button', async () => {
  const { load, phone, screen } = simulatePhone();
  const { showAlert } = load<typeof import('@kovani/platform/ui/alert')>('platform/ui/alert.ts');
  showAlert('Saved');
  expect(phone.dialogs).toMatchObject([{ title: 'Saved', buttons: ['OK'] }]);

  const onPress = vi.fn();
  showAlert('Delete?', '', [{ text: 'Keep', style: 'cancel', onPress }, { text: 'Delete' }]);
  expect(phone.dialogs[1]).toMatchObject({ buttons: ['Delete', 'Keep'], isCancelable: true });
  phone.dialogs[1]?.goBack();
  await screen.wait(100);
  expect(onPress).toHaveBeenCalled();
});

it('shows an alert again whose button was tapped before anybody could read it', async () => {
  const { load, phone, screen } = simulatePhone();
  const { showAlert } = load<typeof import('@kovani/platform/ui/alert')>('platform/ui/alert.ts');
  const onPress = vi.fn();
  showAlert('Delete?', '', [{ text: 'Delete', onPress }]);
  phone.dialogs[0]?.press('Delete');
  await screen.wait(500);
  expect([phone.dialogs.length, onPress.mock.calls.length]).toEqual([2, 0]);
  phone.dialogs[1]?.press('Delete');
  await screen.wait(100);
  expect(onPress).toHaveBeenCalledOnce();
});

it("puts the link into a shared message, since Android's sheet ignores URLs", async () => {
  const { load, reactNative, finish } = simulatePhone();
  const { ShareHelper } = load<typeof import('@kovani/platform/device/share')>('platform/device/share.ts');
  const share = vi.spyOn(reactNative.ShareModule, 'share');
  expect(await finish(ShareHelper.open({ message: 'Look', url: 'https://a.b/c' }))).toBe(true);
  expect(share).toHaveBeenLastCalledWith(
    expect.objectContaining({ message: 'Look https://a.b/c' }),
    undefined,
  );

  share.mockRejectedValueOnce(new Error('No activity'));
  expect(await finish(ShareHelper.open({ message: 'Look' }))).toBe(false);
});

it('has the same sizes if it starts in landscape', () => {
  const { load } = simulatePhone({ isLandscape: true });
  const { THEME_CONSTANTS } = load<typeof import('@kovani/app/theme/tokens')>('src/theme/tokens.ts');
  expect(THEME_CONSTANTS).toMatchObject({ SCREEN_WIDTH: 360, FEED_ITEM_WIDTH: 328, H2_SIZE: 16 });
});

it("sets and clears the web views' cookies", async () => {
  const { load, cookies, finish } = simulatePhone();
  const { webViewCookies } = load<typeof import('@kovani/platform/network/cookies')>(
    'platform/network/cookies.ts',
  );
  await finish(webViewCookies.set('https://a.b', 'name=value'));
  expect(cookies).toEqual([['https://a.b', 'name=value']]);
  await finish(webViewCookies.clear());
  expect(cookies).toEqual([]);
});

it('uploads a file, and reports the progress', async () => {
  const put = vi.fn(
    async (request: Request) =>
      new Response(`${request.method} ${await request.text()}`, { headers: { ETag: '"1"' } }),
  );
  const { load, phone, finish } = simulatePhone({ service: { handle: put, openSocket: () => undefined } });
  const { putFile } = load<typeof import('@kovani/platform/network/putFile')>('platform/network/putFile.ts');
  phone.writeFile('/photo', 'twelve bytes');
  const onProgress = vi.fn();
  const file = { uri: '/photo', type: 'image/jpeg', name: 'photo.jpg' };
  const result = await finish(putFile('https://a.b/c', file, {}, { onProgress }));
  expect(result).toMatchObject({ status: 200, text: 'PUT twelve bytes' });
  expect(onProgress).toHaveBeenCalledWith(100);
  expect(put.mock.lastCall?.[0].headers.get('Content-Type')).toBe('image/jpeg');

  phone.writeFile('/photo', '');
  await expect(finish(putFile('https://a.b/c', file, {}))).rejects.toMatchObject({
    message: 'The file is empty',
  });
  expect(put).toHaveBeenCalledOnce();
});
