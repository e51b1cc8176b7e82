/*
 * Runs `TopTabs` with two pages that log what happens to them. `Page` records its mounting,
 * leaving and focus events in `events`, and `takeEvents` empties that log, so each assertion sees
 * only what the latest step caused. The steps depend on their order, as each starts from the page
 * that the previous one left active.
 */
import type { ScreenProps } from '@kovani/app/navigation/types';
import { setAppRouter } from '@kovani/app/store/slices/nav';
import { navigation } from '@kovani/sample/kit/navigation';
import { fireEvent, render, screen } from '@testing-library/react';
import { useEffect } from 'react';
import { expect, test } from 'vitest';
import { KvText } from '../primitives/KvPrimitives';
import { TopTabs } from './TopTabs';

const events: string[] = [];

function Page({ navigation }: ScreenProps) {
  const { routeName } = navigation.state;
  useEffect(() => {
    events.push(`${routeName} mounts`);
    const listeners = (['focus', 'blur'] as const).map((event) =>
      navigation.addListener(event, () => events.push(`${routeName} ${event}`)),
    );
    // Gives the tab a label other than its route name; the click below finds the tab by this
    // title.
    navigation.setParams({ title: `The ${routeName} page` });
    return () => {
      events.push(`${routeName} leaves`);
      for (const listener of listeners) listener.remove();
    };
  }, [navigation, routeName]);
  return <KvText>{`Content of ${routeName}`}</KvText>;
}

const takeEvents = () => events.splice(0);

test('pages stay mounted, set their tab labels and receive focus events', () => {
  setAppRouter({ kind: 'stack', routes: { Main: {}, List: {} } });
  const pages = ['Live', 'Overall'].map((routeName) => ({
    routeName,
    render: (own: ScreenProps['navigation']) => <Page navigation={own} />,
  }));
  render(<TopTabs navigation={navigation} pages={pages} initialRouteName="Overall" />);
  // Each page is told its focus state once when it subscribes, so `Live` gets a blur although it
  // never had focus.
  expect(takeEvents()).toEqual(['Live mounts', 'Live blur', 'Overall mounts', 'Overall focus']);

  fireEvent.click(screen.getByText('The Live page'));
  expect(takeEvents()).toEqual(['Live focus', 'Overall blur']);
  expect(screen.getByRole('tab', { selected: true }).textContent).toBe('The Live page');
  // `Overall` is no longer the active page, yet its content is still in the document.
  expect(screen.getByText('Content of Overall')).toBeTruthy();

  // `List` is not one of the tabs, so the whole screen loses focus. Only `Live` reports it, since
  // `Overall` was blurred already.
  navigation.navigate('List', { uid: 'L1' });
  expect(takeEvents()).toEqual(['Live blur']);
  navigation.pop(1);
});
