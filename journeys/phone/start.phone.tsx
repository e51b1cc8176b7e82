import { expect, it, jest } from '@jest/globals';
import { render, screen } from '@testing-library/react-native';
import { AppRegistry } from 'react-native';

/** Starts the layer as the host app does: by the name of its registered root component. */
function start(launch: object) {
  const register = jest.spyOn(AppRegistry, 'registerComponent');
  require('../../index');
  const [name, getRoot] = register.mock.lastCall ?? [];
  if (name !== 'KovaniNativeAndroid' || !getRoot) throw new Error(`Registered was ${name}`);
  const Root = getRoot();
  return render(<Root {...launch} />);
}

it('starts on the phone', () => {
  start({ flowtype: 'openhouse' });
  expect(screen.getByRole('header')).toBeOnTheScreen();
});
