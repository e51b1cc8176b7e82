import { render, screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import { FlatList } from 'react-native';
import { expect, it } from 'vitest';
import { KvModal, KvText } from '../primitives/KvPrimitives';
import { Portal, PortalHost } from './Portal';

const dialog = (text: string) => (
  <KvModal>
    <KvText>{text}</KvText>
  </KvModal>
);
const page = (content?: ReactNode) => (
  <PortalHost>
    <FlatList data={[1]} renderItem={() => <>{content}</>} extraData={content} />
  </PortalHost>
);

it("shows, updates and removes a row's dialog, which a list refuses", () => {
  const { rerender } = render(page(<Portal>{dialog('Unenroll?')}</Portal>));
  expect(screen.getByText('Unenroll?')).toBeTruthy();
  rerender(page(<Portal>{dialog('Sure?')}</Portal>));
  expect(screen.getByText('Sure?')).toBeTruthy();
  rerender(page());
  expect(screen.queryByText('Sure?')).toBeNull();
  expect(() => render(page(dialog('Unenroll?')))).toThrow('Portal');
});
