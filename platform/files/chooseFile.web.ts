/** Opens the browser's file chooser. Resolves with undefined if the learner cancels. */
export function chooseFile(accept: string, capture?: 'environment'): Promise<File | undefined> {
  const input = Object.assign(document.createElement('input'), { type: 'file', accept, hidden: true });
  if (capture) input.setAttribute('capture', capture);
  document.body.append(input);
  return new Promise((resolve) => {
    const finish = () => {
      input.remove();
      resolve(input.files?.[0]);
    };
    input.addEventListener('change', finish);
    input.addEventListener('cancel', finish);
    input.click();
  });
}
