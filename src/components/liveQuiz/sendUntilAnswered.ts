/**
 * A stuck request can take longer than a section lasts. So it is sent again beside the earlier ones, ever less often, until
 * `isOver`. Resolves with the first response, or with undefined once all have failed.
 */
export const sendUntilAnswered = <Response>(
  send: () => Promise<Response | undefined>,
  isOver: () => boolean,
  /** Milliseconds without a response after which the first request counts as stuck. */
  patience = 3000,
): Promise<Response | undefined> =>
  new Promise((resolve) => {
    let underWay = 0;
    let timer: ReturnType<typeof setTimeout>;
    async function sendAndWait(wait: number) {
      timer = setTimeout(() => {
        if (!isOver()) sendAndWait(2 * wait);
      }, wait);
      underWay += 1;
      const response = await send();
      underWay -= 1;
      if (response === undefined && underWay > 0) return;
      clearTimeout(timer);
      resolve(response);
    }
    sendAndWait(patience);
  });
