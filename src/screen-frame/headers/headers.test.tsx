import { OverflowMenu } from '@kovani/app/ui-components/controls/OverflowMenu';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { HomeHeaderBar } from './HomeHeaderBar';

it('reports the selected menu item, and nothing on dismissal', async () => {
  const onPress = vi.fn();
  render(<OverflowMenu labels={['Follow', 'Report User']} onPress={onPress} />);
  const findEntry = () => {
    fireEvent.click(screen.getByRole('button', { name: 'More options' }));
    return screen.findByRole('menuitem', { name: 'Report User' });
  };
  fireEvent.keyDown(await findEntry(), { key: 'Escape' });
  expect(onPress).not.toHaveBeenCalled();
  fireEvent.click(await findEntry());
  expect(onPress.mock.calls).toEqual([[{ index: 1, name: 'Report User' }]]);
});

it('opens the learner’s profile from the home header, except offline', async () => {
  const { open, openRoutes } = await openTestApp({
    Schedule: {
      ...emptyPage,
      navigationOptions: ({ navigation }) => ({
        header: <HomeHeaderBar showAvatar navigation={navigation} screenRoute="Schedule" />,
      }),
    },
    Profile: emptyPage,
  });
  await open('Schedule');
  const connection = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  fireEvent.click(screen.getByRole('button', { name: 'Your profile' }));
  await screen.findByText('No Internet Connection!');
  expect(openRoutes()).toEqual(['Main', 'Schedule']);
  connection.mockRestore();
  fireEvent.click(screen.getByRole('button', { name: 'Your profile' }));
  await expect.poll(openRoutes).toEqual(['Main', 'Schedule', 'Profile']);
});
