import { type Phone, pathOf } from './Phone';

type Done = (result: object) => void;

/** What happens on the page of the camera or the gallery. */
export interface Pictures {
  /** "lose": the learner takes a photo, but Android has ended the app behind the camera. */
  next: 'take' | 'cancel' | 'fail' | 'lose';
}

const CAMERA = 'android.permission.CAMERA';

/** Below react-native-image-picker, whose errors are results, too. */
export function createImagePicker(phone: Phone, pictures: Pictures) {
  let count = 0;
  const createFile = () =>
    phone.writeFile(`/data/cache/rn_image_picker_lib_temp_${crypto.randomUUID()}.jpg`, '');

  /** Failures are only logged. */
  function fill(uri: string): void {
    count += 1;
    if (!phone.isStorageFull) phone.writeFile(pathOf(uri), `photo ${count}`);
  }

  function describe(uri: string) {
    const fileSize = phone.files.get(pathOf(uri))?.length ?? 0;
    const [width, height] = fileSize > 0 ? [3000, 4000] : [-1, -1];
    const fileName = uri.split('/').at(-1);
    return { assets: [{ uri, fileName, fileSize, type: 'image/jpeg', originalPath: null, width, height }] };
  }

  return {
    launchImageLibrary(_options: object, done: Done) {
      if (pictures.next === 'cancel') return done({ didCancel: true });
      if (pictures.next === 'fail') return done({ errorCode: 'others', errorMessage: 'No Activity found' });
      const uri = createFile();
      fill(uri);
      done(describe(uri));
    },
    launchCamera(_options: object, done: Done) {
      // Android opens no camera for an app that declares the permission and lacks it.
      if (phone.refused.has(CAMERA)) {
        return done({
          errorCode: 'others',
          errorMessage:
            'This library does not require Manifest.permission.CAMERA, if you add this permission in manifest then you have to obtain the same.',
        });
      }
      const uri = createFile();
      if (pictures.next === 'fail') return done({ errorCode: 'others', errorMessage: 'No Activity found' });
      if (pictures.next === 'cancel') {
        phone.files.delete(pathOf(uri));
        return done({ didCancel: true });
      }
      fill(uri);
      if (pictures.next === 'take') done(describe(uri));
    },
  };
}
