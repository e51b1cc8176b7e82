import { CLICK_EVENT_NAMES } from '@kovani/app/analytics/clickNames';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { educatorProperties, learnerProperties, sourceProperty } from '@kovani/app/analytics/profileEvents';
import { PROFILE_UI_KEYS as UI } from '@kovani/app/analytics/profileUiKeys';
import type { UserProfile } from '@kovani/app/models/UserProfile';
import { activity } from '@kovani/platform/host';
import { isCommunityEnabled } from './isCommunityEnabled';
import type { ProfilePage } from './profilePage';

const PRESS_INTERVAL_MS = 1000;

interface Options {
  readonly page: ProfilePage;
  /** Resolves to whether it succeeded. */
  readonly setFollowing: (username: string, isFollowing: boolean, isEducator: boolean) => Promise<boolean>;
  /** Called after following an educator, if the host has communities. */
  readonly onEducatorFollowed: () => void;
}

/** Follows and unfollows the person whose profile is open, one request at a time. */
export class ProfileFollow {
  readonly #options: Options;
  #pressedAt = 0;
  #isPending = false;

  constructor(options: Options) {
    this.#options = options;
  }

  press(person: UserProfile) {
    if (Date.now() - this.#pressedAt < PRESS_INTERVAL_MS) return;
    this.#pressedAt = Date.now();
    const toggle = () => void this.#toggle(person);
    if (!person.isFollowing || !person.isEducator) return toggle();
    isCommunityEnabled().then((isEnabled) => {
      if (isEnabled && activity.showUnFollowEducatorConfirmation)
        activity.showUnFollowEducatorConfirmation(toggle);
      else toggle();
    });
  }

  async #toggle(person: UserProfile) {
    if (this.#isPending) return;
    this.#isPending = true;
    const { page, setFollowing, onEducatorFollowed } = this.#options;
    const { username, isEducator } = person;
    const isFollowing = !person.isFollowing;
    const interactionType = SCREEN_LOAD_NAMES.FOLLOW_UNFOLLOW_CLICK_RESOLVED;
    interactionTimer.trackActionEvent(CLICK_EVENT_NAMES.ON_FOLLOW__UNFOLLOW_CLICK, {
      screenName: 'Profile',
      interactionType,
      waitingForNetworkResponse: true,
    });
    const source = isFollowing && sourceProperty();
    if (person.kind === 'learner')
      page.report(isFollowing ? UI.LEARNER_FOLLOWED : UI.LEARNER_UNFOLLOWED, {
        ...learnerProperties(person),
        ...source,
      });
    else
      page.report(isFollowing ? UI.EDUCATOR_FOLLOWED : UI.EDUCATOR_UNFOLLOWED, {
        ...educatorProperties(person),
        ...source,
      });

    const startedAt = Date.now();
    const hasChanged = await setFollowing(username, isFollowing, isEducator);
    this.#isPending = false;
    if (!hasChanged) return;
    interactionTimer.trackReactionEvent(interactionType, {
      networkResponseTimer: Date.now() - startedAt,
      meta: { isFollowing },
    });
    if (isFollowing && isEducator && (await isCommunityEnabled())) onEducatorFollowed();
  }
}
