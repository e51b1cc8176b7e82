import { act, render } from '@testing-library/react';
import { createRef } from 'react';
import { expect, it } from 'vitest';
import { type LoadState, ScreenLifecycle } from './ScreenLifecycle';

class Page extends ScreenLifecycle<object, LoadState> {
  readonly received: string[] = [];

  protected override startScreen() {}

  /** Starts a request and returns the function that settles it. */
  begin(method: 'load' | 'refresh') {
    let settle: (outcome?: string | Error) => void;
    const request = new Promise<string | undefined>((resolve, reject) => {
      settle = (outcome) => (outcome instanceof Error ? reject(outcome) : resolve(outcome));
    });
    act(
      () =>
        void this[method](
          () => request,
          (response) => this.received.push(response),
        ),
    );
    return (outcome?: string | Error) => act(async () => settle(outcome));
  }

  override render() {
    return this.status;
  }
}

function open() {
  const ref = createRef<Page>();
  const { container, unmount } = render(<Page ref={ref} />);
  if (!ref.current) throw new Error('The page did not mount');
  return { page: ref.current, status: () => container.textContent, unmount };
}

it.each([undefined, new Error('offline')])('fails on %s, and loads on retry', async (failure) => {
  const { page, status } = open();
  await page.begin('load')(failure);
  expect(status()).toBe('failed');
  const settle = page.begin('load');
  expect(status()).toBe('loading');
  await settle('rows');
  expect([status(), page.received]).toEqual(['loaded', ['rows']]);
});

it('keeps loaded content when a refresh fails', async () => {
  const { page, status } = open();
  await page.begin('refresh')(undefined);
  expect(status()).toBe('failed');
  await page.begin('load')('rows');
  const settle = page.begin('refresh');
  expect(status()).toBe('refreshing');
  await settle(undefined);
  expect(status()).toBe('loaded');
});

it('ignores superseded responses and those that arrive after unmount', async () => {
  const { page, status, unmount } = open();
  const [first, second, third] = [page.begin('load'), page.begin('load'), page.begin('refresh')];
  await first('old');
  expect(status()).toBe('refreshing');
  await third('new');
  await second(undefined);
  expect(status()).toBe('loaded');
  const late = page.begin('load');
  unmount();
  await late('late');
  expect(page.received).toEqual(['new']);
});
