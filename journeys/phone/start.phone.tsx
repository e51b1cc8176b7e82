import { expect, it, jest } from '@jest/globals';
import { settings } from '@kovani/platform/settings';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { AppRegistry, NativeModules } from 'react-native';
import { launchProperties, learnerOf } from '../../sample/host/launchProperties';
import { createModules } from '../../sample/host/modules';
import { createService } from '../../sample/service';

/** Starts the layer as the host app does: by the name of its registered root component. */
function start() {
  const service = createService();
  globalThis.fetch = (address, options) => service.handle(new Request(address, options));
  const learner = learnerOf({});
  const viewer = { world: service.world, state: service.world.stateOf(learner), addresses: settings };
  Object.assign(NativeModules, createModules(viewer));

  const register = jest.spyOn(AppRegistry, 'registerComponent');
  require('../../index');
  const [name, getRoot] = register.mock.lastCall ?? [];
  if (name !== 'KovaniNativeAndroid' || !getRoot) throw new Error(`Registered was ${name}`);
  const Root = getRoot();
  return render(<Root {...launchProperties(viewer, {})} />);
}

it('reaches the home and opens the drawer on the phone', async () => {
  start();
  fireEvent.press(await screen.findByLabelText('Menu', undefined, { timeout: 10_000 }));
  expect(await screen.findByText('Your goals')).toBeOnTheScreen();
}, 30_000);
