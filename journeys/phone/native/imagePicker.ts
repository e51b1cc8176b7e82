import type { Phone } from './Phone';

type Done = (result: object) => void;

/** What the learner does on the page of the camera or the gallery. */
export interface Pictures {
  next: 'take' | 'cancel' | 'fail';
}

/** Below react-native-image-picker, whose errors are results, too. */
export function createImagePicker(phone: Phone, pictures: Pictures) {
  let count = 0;
  function launch(_options: object, done: Done) {
    if (pictures.next === 'cancel') return done({ didCancel: true });
    if (pictures.next === 'fail') return done({ errorCode: 'others', errorMessage: 'No Activity found' });
    count += 1;
    const fileName = `rn_image_picker_lib_temp_${count}.jpg`;
    const content = `photo ${count}`;
    const uri = phone.writeFile(`/data/cache/${fileName}`, content);
    const file = { uri, fileName, fileSize: content.length, type: 'image/jpeg', originalPath: null };
    done({ assets: [{ ...file, width: 3000, height: 4000 }] });
  }
  return {
    launchImageLibrary: launch,
    launchCamera(options: object, done: Done) {
      // Android opens no camera for an app that declares the permission and lacks it.
      if (!phone.refused.has('android.permission.CAMERA')) return launch(options, done);
      done({
        errorCode: 'others',
        errorMessage:
          'This library does not require Manifest.permission.CAMERA, if you add this permission in manifest then you have to obtain the same.',
      });
    },
  };
}
