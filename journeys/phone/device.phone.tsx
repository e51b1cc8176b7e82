/*
 * Runs the platform's file, camera, PDF and sheet code under Jest, with native modules replaced by
 * small fakes. The fakes answer as the real modules would on success, and a test queues other
 * answers for cancelling or failing. The checks are on what the app's own code makes of these
 * answers.
 */
import { expect, it, jest } from '@jest/globals';
import { CalculatorPage } from '@kovani/app/screens/TestAttempt/tools/CalculatorPage';
import { deleteFile, keepInDocuments, pickPdf } from '@kovani/platform/files/localFiles';
import { PdfView } from '@kovani/platform/files/PdfView';
import { HostSheet } from '@kovani/platform/host/HostSheet';
import { pickImage } from '@kovani/platform/media/imagePicker';
import { resizeToJpeg } from '@kovani/platform/media/imageResizer';
import { pick } from '@react-native-documents/picker';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import blobUtil from 'react-native-blob-util';
import { launchCamera } from 'react-native-image-picker';

// Jest moves these mocks above the imports, so the modules under test already load the fakes. A
// factory therefore can't use the imported names.
jest.mock('@react-native-documents/picker', () => ({
  pick: jest.fn(async () => [{ uri: 'content://1', name: '../paper.pdf', type: null, size: 9 }]),
  // Echoes the file name that pickPdf asked for, in a folder with an encoded space, to show that
  // the path gets decoded before the file is moved.
  keepLocalCopy: async ({ files }: { files: { fileName: string }[] }) =>
    files.map(({ fileName }) => ({ status: 'success', localUri: `file:///my%20cache/${fileName}` })),
  types: { pdf: 'application/pdf' },
  isErrorWithCode: (error: object) => 'code' in error,
  errorCodes: { OPERATION_CANCELED: 'OPERATION_CANCELED' },
}));
jest.mock('react-native-blob-util', () => ({
  __esModule: true,
  default: {
    fs: {
      dirs: { DocumentDir: '/documents' },
      mv: jest.fn(),
      // Deleting always fails here, so the test can show that deleteFile resolves all the same.
      unlink: () => Promise.reject(new Error('Gone')),
    },
  },
}));
jest.mock('react-native-image-picker', () => ({ launchCamera: jest.fn() }));
jest.mock('@bam.tech/react-native-image-resizer', () => ({
  __esModule: true,
  default: { createResizedImage: async (uri: string) => ({ uri: `${uri}.small`, name: 'small.jpg' }) },
}));

it('copies a picked PDF to a unique name, and moves it out of the cache', async () => {
  const picked = await pickPdf();
  // The picked name, '../paper.pdf', is kept as a label only. The copy has a name of its own, so
  // the '../' never becomes part of a path.
  expect(picked).toEqual({ uri: 'file:///my%20cache/answers.pdf', name: '../paper.pdf', size: 9 });

  const kept = await keepInDocuments({ uri: picked?.uri ?? '', name: 'kept.pdf' });
  expect(blobUtil.fs.mv).toHaveBeenCalledWith('/my cache/answers.pdf', '/documents/kept.pdf');
  await expect(deleteFile(kept)).resolves.toBeUndefined();
});

it('distinguishes a cancelled picker from a failed one', async () => {
  // The queued answers are used up in order, one for each call: first the cancelling, then the
  // failure.
  jest
    .mocked(pick)
    .mockRejectedValueOnce({ code: 'OPERATION_CANCELED' })
    .mockRejectedValueOnce({ code: 'IO' });
  await expect(pickPdf()).resolves.toBeUndefined();
  await expect(pickPdf()).rejects.toEqual({ code: 'IO' });

  // The camera resolves in both cases and tells of a failure in its result, so pickImage has to
  // turn an errorCode into an error itself.
  jest
    .mocked(launchCamera)
    .mockResolvedValueOnce({ didCancel: true })
    .mockResolvedValueOnce({ errorCode: 'permission' });
  await expect(pickImage('camera')).resolves.toBeUndefined();
  await expect(pickImage('camera')).rejects.toThrow('permission');
});

it('takes a photo and shrinks it', async () => {
  jest.mocked(launchCamera).mockResolvedValueOnce({ assets: [{ uri: 'file:///photo' }] });
  const photo = await pickImage('camera');
  const small = await resizeToJpeg(photo?.uri ?? '', { maxWidth: 800, maxHeight: 800, quality: 80 });
  expect(small.uri).toBe('file:///photo.small');
});

it('shows a PDF only from a server whose certificate is trusted', async () => {
  const onLoad = jest.fn();
  render(<PdfView url="https://a.b/c.pdf" onLoad={onLoad} onError={() => {}} />);
  // Lets pending promises and the updates that they cause finish, so that the PDF view is there to
  // be found.
  await act(async () => {});
  const pdf = screen.UNSAFE_getByType('Pdf' as never);
  expect(pdf.props.trustAllCerts).toBe(false);
  fireEvent(pdf, 'loadComplete');
  expect(onLoad).toHaveBeenCalled();
});

it('treats a sheet that the host lacks as closed', () => {
  const onChange = jest.fn();
  render(<HostSheet name="QuestionsListBSManager" properties={{}} onChange={onChange} />);
  expect(onChange.mock.calls).toEqual([[{ action: 'CLOSE_BOTTOMSHEET' }]]);
});

it('offers to load the calculator again after its page failed', () => {
  render(<CalculatorPage url="https://a.b/calculator" />);
  // Fails the page by hand. The web view found after the retry has to have the same address.
  fireEvent(screen.UNSAFE_getByType('WebView' as never), 'error');
  fireEvent.press(screen.getByText('Try Again'));
  expect(screen.UNSAFE_getByType('WebView' as never).props.source.uri).toBe('https://a.b/calculator');
});
