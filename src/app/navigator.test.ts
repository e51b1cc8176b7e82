import { pendingHeaders } from '@kovani/app/screen-frame/headers/pendingHeaders';
import { expect, it } from 'vitest';
import { AppNavigator } from './navigator';

it('has no built route whose header is still in pendingHeaders.tsx', () => {
  expect(Object.keys(pendingHeaders).filter((name) => name in AppNavigator.routes)).toEqual([]);
});
