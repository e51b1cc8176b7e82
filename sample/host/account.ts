/*
 * Offers the phone's login choices, checks an email address, and decides which screen a URL leads
 * to. accountPages routes a URL by its form and passes what it doesn't recognise to pageMethods. A
 * login choice hands its uid to window.sampleHost, while the email check changes the viewer's
 * state and then leaves its own page.
 */
import type { ActivityModule } from '@kovani/platform/host';
import { fixtures } from '../service/fixtures';
import type { Viewer } from '../service/records/viewer';
import { HOST_PATHS } from '../service/world/hostPaths';
import { pageMethods } from './pages';
import { leavePage, openPage } from './phoneState';
import { postToService, sendProfile } from './serviceRequests';
import { openTestSeries } from './testPages';

const { learners, inviteCode } = fixtures;

const ACCOUNTS = [
  {
    title: `Sign up as ${learners.new.name}`,
    note: `New here; her invite code is ${inviteCode}`,
    uid: learners.new.uid,
  },
  { title: `Log in as ${learners.subscribed.name}`, note: 'Has a plan', uid: learners.subscribed.uid },
  { title: `Log in as ${learners.expired.name}`, note: 'The plan has ended', uid: learners.expired.uid },
];

export function openLogin(): void {
  openPage({
    title: 'Log in or sign up',
    details: [],
    choices: ACCOUNTS.map(({ uid, ...texts }) => ({
      ...texts,
      onPress: () => window.sampleHost.signIn(uid),
    })),
  });
}

function openEmailCheck(viewer: Viewer): void {
  const { state } = viewer;
  const email = `${state.learner.username}@mail.example`;
  async function verify() {
    // When the post fails, the page stays open and the learner is unchanged. The state has to be
    // replaced before sendProfile runs, which gets the address only through the viewer.
    if (!(await postToService(viewer, HOST_PATHS.email, { email }))) return;
    state.learner = { ...state.learner, email };
    await sendProfile(viewer);
    leavePage();
  }
  openPage({
    title: 'Your email address',
    details: [email],
    choices: [{ title: 'Verify', onPress: verify }],
  });
}

/** Stands in for the host's login, email and test series screens. Other URLs open a page that only shows the URL. */
export function accountPages(viewer: Viewer) {
  return {
    gotoScreen(url) {
      // The uid has to end the URL: /course/test-series/ab12 gives ab12, but with a query after it
      // nothing matches.
      const series = /\/course\/test-series\/(\w+)$/.exec(url)?.[1];
      if (/\/login(\?|$)/.test(url)) openLogin();
      else if (url === 'verify/email') openEmailCheck(viewer);
      else if (series) openTestSeries(series);
      else pageMethods.gotoScreen(url);
    },
  } satisfies ActivityModule;
}
