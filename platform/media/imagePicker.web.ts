import type { ImageSource, LocalImage } from './imageTypes';

/** Resolves with undefined if the learner cancels. */
export function pickImage(source: ImageSource): Promise<LocalImage | undefined> {
  const input = Object.assign(document.createElement('input'), {
    type: 'file',
    accept: 'image/*',
    hidden: true,
  });
  if (source === 'camera') input.setAttribute('capture', 'environment');
  document.body.append(input);
  return new Promise((resolve) => {
    const finish = () => {
      const file = input.files?.[0];
      input.remove();
      resolve(file && { uri: URL.createObjectURL(file), name: file.name });
    };
    input.addEventListener('change', finish);
    input.addEventListener('cancel', finish);
    input.click();
  });
}
