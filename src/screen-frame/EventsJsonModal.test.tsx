import { EVENT_BUS_SHOW_JSON_MODAL, eventBus } from '@kovani/app/services/eventBus';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { EventsJsonModal } from './EventsJsonModal';

it('shows the latest record as a tree until it is closed', async () => {
  render(<EventsJsonModal />);
  const show = (title: string, json: unknown) =>
    act(async () => eventBus.publish(EVENT_BUS_SHOW_JSON_MODAL, { title, json }));
  await show('LESSON', null);
  await show('COURSE', { author: { name: 'Asha' } });
  expect(screen.queryByText('LESSON')).toBeNull();
  expect(screen.queryByText('"Asha"')).toBeNull();
  fireEvent.click(screen.getByRole('button', { name: /author/ }));
  expect(screen.getByText('"Asha"')).toBeTruthy();
  fireEvent.keyDown(screen.getByText('COURSE'), { key: 'Escape' });
  expect(screen.queryByText('COURSE')).toBeNull();
});
