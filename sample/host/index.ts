import { onLeaveApp } from '@kovani/platform/device/backKey';
import { type HostModules, sendHostEvent } from '@kovani/platform/host';
import { installHostSheets } from '@kovani/platform/host/HostSheet';
import { readText } from '@kovani/platform/read';
import { settings } from '@kovani/platform/settings';
import { AppRegistry } from 'react-native';
import type { Viewer } from '../service/records/viewer';
import { type Account, createWorld } from '../service/world';
import type { Learner } from '../service/world/learners';
import { SampleHostSheet } from './HostSheets';
import { type HostCall, hostCalls, install, type MethodState, setHostMethod, uninstall } from './hostCalls';
import { type LaunchProperties, launchProperties, learnerOf } from './launchProperties';
import { createModules } from './modules';
import { onLayerLeft, openHouseProperties } from './openHouse';
import { withPhoneFrame } from './PhoneFrame';
import { holdReports, reportPurchase } from './payment';
import { closeLayer, leavePage, openLayer, openPage, resetPhone } from './phoneState';
import { setStorageFull } from './phoneStorage';
import '../../assets/fonts/fonts.css';

/** Controls the sample host from the browser console or a journey. */
interface SampleHost {
  /** The app's calls to the host, oldest first. */
  readonly calls: readonly HostCall[];
  /** Sends a device event. */
  readonly send: typeof sendHostEvent;
  /** Shows one of the host's screens over the running app. */
  openPage(title: string): void;
  /** Closes that screen, and passes on the result if the app is waiting for one. */
  leavePage(...result: unknown[]): void;
  closeLayer(): void;
  /** Restarts the app, on the learner's home unless other launch properties are given. */
  openLayer(given?: LaunchProperties): void;
  /** Signs a learner in while the app runs, as the host's login screen does. */
  signIn(uid: string): void;
  /** From now on, the host lacks a method such as "Activity.share", never responds to it, or works as usual. */
  setHostMethod(method: string, state: MethodState): void;
  readonly setStorageFull: typeof setStorageFull;
  readonly holdReports: typeof holdReports;
  readonly reportPurchase: typeof reportPurchase;
}

declare global {
  interface Window {
    sampleHost: SampleHost;
  }
}

let world: ReturnType<typeof createWorld> | undefined;
const modulesOf = new Map<Learner, HostModules>();

/** Installs the host's modules for this learner. */
function installHostFor(learner: Learner): Viewer {
  world ??= createWorld();
  const viewer = { world, state: world.stateOf(learner), urls: settings };
  const modules = modulesOf.get(learner) ?? createModules(viewer);
  modulesOf.set(learner, modules);
  install(modules);
  return viewer;
}

/** Signs the learner in on the phone and opens the app. */
function start(given: LaunchProperties): LaunchProperties {
  const viewer = installHostFor(learnerOf(given));
  installHostSheets(SampleHostSheet);
  const launch = launchProperties(viewer, {
    ...(given.flowtype === 'openhouse' && openHouseProperties(viewer, given)),
    ...given,
  });
  openLayer(launch);
  return launch;
}

/** Remembers what learners bought and changed before this page was loaded. */
export function restoreAccounts(accounts: readonly Account[]): void {
  world ??= createWorld();
  for (const account of accounts) {
    Object.assign(world.stateOf(learnerOf({ uid: account.learner.uid })), account);
  }
}

/** Removes the host and everything the learner did. For tests. */
export function resetSampleHost(): void {
  uninstall();
  installHostSheets();
  resetPhone();
  setStorageFull(false);
  holdReports(false);
  onLeaveApp(() => {});
  modulesOf.clear();
  world = undefined;
}

const names = (list: unknown) => readText(list).split(',').filter(Boolean);

/**
 * Installs the sample host and returns the app's launch properties; any of them can be overridden. `missing`
 * and `silent` are comma-separated names of methods that this host lacks or never responds to.
 */
export function startSampleHost({ missing, silent, ...given }: LaunchProperties = {}): LaunchProperties {
  for (const name of names(missing)) setHostMethod(name, 'missing');
  for (const name of names(silent)) setHostMethod(name, 'silent');
  AppRegistry.setComponentProviderInstrumentationHook(withPhoneFrame);
  onLeaveApp(onLayerLeft);
  let account: LaunchProperties = {};
  window.sampleHost = {
    calls: hostCalls,
    send: sendHostEvent,
    openPage: (title) => openPage({ title, details: [] }),
    leavePage,
    closeLayer,
    openLayer(next) {
      start({ ...given, ...account, url: undefined, ...next });
    },
    signIn(uid) {
      account = { guest: false, uid };
      const { user_me, followed_objective } = launchProperties(installHostFor(learnerOf(account)), {});
      sendHostEvent('onPrivateUserUpdated', { user_me: readText(user_me) });
      sendHostEvent('onFollowedGoalsFetch', { followed_objective: readText(followed_objective) });
      sendHostEvent('onLoginOrSignUp', {});
      leavePage();
    },
    setHostMethod,
    setStorageFull,
    holdReports,
    reportPurchase,
  };
  return start(given);
}
