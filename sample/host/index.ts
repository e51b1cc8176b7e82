import { onLeaveApp } from '@kovani/platform/device/backKey';
import { type HostModules, sendHostEvent } from '@kovani/platform/host';
import { installHostSheets } from '@kovani/platform/host/HostSheet';
import { readText } from '@kovani/platform/read';
import { settings } from '@kovani/platform/settings';
import { AppRegistry } from 'react-native';
import { createWorld } from '../service/world';
import type { Learner } from '../service/world/learners';
import { SampleHostSheet } from './HostSheets';
import { type HostCall, hostCalls, install, type Treatment, treat, uninstall } from './hostCalls';
import { type LaunchProperties, launchProperties, learnerOf } from './launchProperties';
import { createModules } from './modules';
import { onLayerLeft, openHouseProperties } from './openHouse';
import { inPhone } from './PhoneFrame';
import { closeLayer, leavePage, openLayer, openPage, resetPhone } from './phoneState';
import '../../assets/fonts/fonts.css';

/** The host app in the hands of whoever has the page: the console, or a journey. */
interface SampleHost {
  /** What the layer asked of the host, oldest first. */
  readonly calls: readonly HostCall[];
  /** Sends a device event. */
  readonly send: typeof sendHostEvent;
  /** Puts a screen of the host over the running layer. */
  openPage(title: string): void;
  /** Closes it; with a result, that goes to the layer where it waits for one. */
  leavePage(...result: unknown[]): void;
  closeLayer(): void;
  /** Starts the layer anew, at the learner's home unless another address or more is given. */
  openLayer(given?: LaunchProperties): void;
  /** How the host takes a method such as "Activity.share" from now on. */
  treat(method: string, treatment: Treatment): void;
}

declare global {
  interface Window {
    sampleHost: SampleHost;
  }
}

let world: ReturnType<typeof createWorld> | undefined;
const modulesOf = new Map<Learner, HostModules>();

/** Puts the phone in the hands of a learner and opens the layer. */
function start(given: LaunchProperties): LaunchProperties {
  world ??= createWorld();
  const learner = learnerOf(given);
  const viewer = { world, state: world.stateOf(learner), addresses: settings };
  const modules = modulesOf.get(learner) ?? createModules(viewer);
  modulesOf.set(learner, modules);
  install(modules);
  installHostSheets(SampleHostSheet);
  const launch = launchProperties(viewer, {
    ...(given.flowtype === 'openhouse' && openHouseProperties(viewer, given)),
    ...given,
  });
  openLayer(launch);
  return launch;
}

/** Leaves the page without a host, and the next one without anything that the learner did. For tests. */
export function resetSampleHost(): void {
  uninstall();
  installHostSheets();
  resetPhone();
  onLeaveApp(() => {});
  modulesOf.clear();
  world = undefined;
}

const names = (list: unknown) => readText(list).split(',').filter(Boolean);

/**
 * Stands in for the host app: answers the layer's calls and gives the properties to start it with. Any of
 * them may be given. `missing` and `silent` name methods that this host lacks or never answers, by commas.
 */
export function startSampleHost({ missing, silent, ...given }: LaunchProperties = {}): LaunchProperties {
  for (const name of names(missing)) treat(name, 'missing');
  for (const name of names(silent)) treat(name, 'silent');
  AppRegistry.setComponentProviderInstrumentationHook(inPhone);
  onLeaveApp(onLayerLeft);
  window.sampleHost = {
    calls: hostCalls,
    send: sendHostEvent,
    openPage: (title) => openPage({ title, details: [] }),
    leavePage,
    closeLayer,
    openLayer(next) {
      start({ ...given, url: undefined, ...next });
    },
    treat,
  };
  return start(given);
}
