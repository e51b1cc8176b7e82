/*
 * Carries out the raise-hand actions and ties the learner's hand to the life of the class session.
 * A button only puts an action in the store; a watcher here picks it up, goes through the checks
 * and sends the event to the hand. If a check opens a sheet, that attempt ends there, and a later
 * action starts again from the first check. Leaving, pausing, the end of the class and a confirmed
 * close are also turned into events, so that the hand gives up its place. Some classes get no
 * controller at all.
 */
import { APP_STATE, DialogTypes } from '@kovani/class-player/constants/codes';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { isLowLatencyClass, isUserBanned } from '@kovani/class-player/session/classKind';
import {
  closeSheet,
  isLearnerBusy,
  onSheetClosed,
  openInteractionSheet,
  openSheet,
} from '@kovani/class-player/session/sheets';
import { getState, saveState } from '@kovani/class-player/storage/persistentState';
import { ASYNC_STORAGE_KEYS, hasItem, setItem } from '@kovani/class-player/storage/playerStorage';
import type { ClassState } from '@kovani/class-player/store/classState';
import type { SheetType } from '@kovani/class-player/store/slices/app';
import {
  type RaiseHandSlice,
  selectLossOnLeaving,
  selectOwnHand,
  selectShouldShowRaiseHand,
  setActiveRaiseHandControllerAction,
  updateRaiseHandSettings,
} from '@kovani/class-player/store/slices/raiseHand';
import { ClassStates } from '@kovani/class-player/store/slices/screen';
import { openAppSettings } from '@kovani/platform/device/appSettings';
import { requestMicPermission } from '@kovani/platform/device/micPermission';
import { readFlag, readNumber, readRecord, readText } from '@kovani/platform/read';
import { getOrCreateHand } from './OwnHand';
import { clearRaiseContext } from './raiseContext';
import { reportRaiseStarted } from './raiseHandAnalytics';
import { RaiseHandSocketHandler } from './raiseHandMessages';
import { invitationText } from './strings';

const RE_RAISE_DELAY = 1000;
const GUIDELINES_DAYS = 7;

/** The sheet to show before the hand can be raised, if any. */
function findObstacle(state: ClassState, hasAcceptedGuidelines: boolean): SheetType | undefined {
  // The order decides which sheet wins: a learner whose hand is up gets the confirmation even if
  // the guidelines are still unread. The guidelines are asked for only in sessions of type
  // LIVE_CLASS.
  const { classData } = state;
  if (selectOwnHand(state)) return 'RAH_CONFIRM';
  if (!classData.userAllowedForRAH) return 'RAH_USER_NOT_ALLOWED';
  return classData.sessionType === 'LIVE_CLASS' && !hasAcceptedGuidelines ? 'RAH_GUIDELINES' : undefined;
}

/** Handles the raise-hand buttons and connects the learner's hand to the class session. */
class RaiseHandController {
  /**
   * Kept beside the stored item, so that the acceptance counts at once and for this session even
   * if storing it fails.
   */
  #hasAcceptedGuidelines = false;

  constructor(private readonly session: ClassSession) {}

  /**
   * Call it once per session. It mostly registers watchers and listeners, so a second call would
   * double their reactions.
   */
  start(): void {
    const { session } = this;
    const { store, scope } = session;
    const hand = getOrCreateHand(session);
    // An earlier try at the class may have left the reason of its last raise.
    clearRaiseContext();
    scope.add(new RaiseHandSocketHandler(session).listen());
    session.onToken(({ is_raise_hand_enabled, rah_cooldown_time }) =>
      store.dispatch(
        updateRaiseHandSettings({
          isRaiseHandEnabled: readFlag(is_raise_hand_enabled),
          rahCooldownTime: readNumber(rah_cooldown_time),
        }),
      ),
    );
    // The watcher also fires when the action goes back to null, which #perform ignores. The
    // promise is deliberately not awaited, as an action can take as long as a permission prompt.
    session.watch(
      ({ raiseHand }) => raiseHand.activeRaiseHandControllerAction,
      (action) => void this.#perform(action),
    );
    this.#followSheets();

    session.onAway((isAway) => hand.setAway(isAway));
    session.onLeave(() => hand.send('leave'));
    // Both events are sent without a look at the phase, since the hand ignores one that doesn't
    // apply.
    const giveUpPlace = () => {
      // The first ends a call or an invitation, the second a waiting hand.
      hand.send('leave');
      hand.send('lower');
    };
    session.onPauseByApp(giveUpPlace);
    this.#announceUnseenInvitation();
    session.when(
      ({ screen }) => screen.classState > ClassStates.LIVE,
      () => {
        // The first ends a call, the second a waiting hand or a ringing invitation.
        hand.send('dropped');
        hand.send('released');
        // Stops the offer of a new raise once the class is past its live state.
        store.dispatch(updateRaiseHandSettings({ isRaiseHandEnabled: false }));
      },
    );
    session.watch(selectLossOnLeaving, () => {
      // The question about leaving ends with the call that it was about.
      if (session.state.screen.dialog === DialogTypes.CLASS_EXIT_DURING_CALL) session.hideDialog();
    });
    // Returning true holds the close back, and false lets it go on. A first close during a call
    // shows the question and waits; once confirmed, it comes through here again, gives up the
    // place and passes. A class paused by the app closes without the question.
    session.interceptClose(({ isConfirmed }) => {
      if (isConfirmed) giveUpPlace();
      if (isConfirmed || !selectLossOnLeaving(session.state) || session.isPausedByApp) return false;
      session.update({ dialog: DialogTypes.CLASS_EXIT_DURING_CALL });
      return true;
    });
  }

  /** The app can show it over the page that covers the class. */
  #announceUnseenInvitation(): void {
    const { session } = this;
    // The watched value is a boolean, so the app hears about changes only: the text when an
    // invitation becomes unseen, and undefined when it is gone or the learner is back.
    session.watch(
      ({ raiseHand, screen }) =>
        raiseHand.isRaiseHandEducatorInviteActive && screen.appState === APP_STATE.INACTIVE,
      (isUnseen) =>
        session.props.onUnseenInvitation?.(isUnseen ? invitationText(session.props.lessonData) : undefined),
    );
  }

  #followSheets(): void {
    const { session } = this;
    const { store, scope } = session;
    // Tells a sheet's main button from every other way of closing it. The second callback may be
    // left out if the other ways need no reaction.
    const onClosed = (type: SheetType, onPrimary: () => void, otherwise?: () => void) =>
      scope.add(onSheetClosed(store, type, (how) => (how === 'PRIMARY' ? onPrimary() : otherwise?.())));
    const nothing = () => {};
    onClosed('RAH_GUIDELINES', () => {
      this.#hasAcceptedGuidelines = true;
      // Only the presence of this item is ever asked for here, so its value is null. A failed
      // write is ignored because the field above still holds for this session.
      setItem(ASYNC_STORAGE_KEYS.RH_GUIDELINES, null, GUIDELINES_DAYS).catch(nothing);
    });
    onClosed('RAH_MICROPHONE_DENIED', openAppSettings);
    onClosed('RAH_USER_NOT_ALLOWED', () => {
      // Without a link in the token's message, the main button just closes the sheet.
      const navUrl = readText(readRecord(session.token?.rah_message).cta);
      if (navUrl) session.close({ skipFeedback: true, navUrl, onClosed: session.props.onCtaPress });
    });
    session.when(
      ({ classData }) => classData.isExclusiveLearner === true,
      () => this.#showExclusiveSheet(),
    );
    scope.add(
      onSheetClosed(store, 'EXCLUSIVE_LEARNER', (how) => {
        // Another sheet took its place.
        if (how === 'DISMISS') this.#showExclusiveSheet();
      }),
    );
    // Turning down a new raise drops the reason and doubt that were saved for it. While a re-raise
    // is under way they stay, because #raise is about to read them.
    onClosed('RAH_CONFIRM', nothing, () => {
      if (session.state.raiseHand.activeRaiseHandControllerAction !== 'RE_RAISE') clearRaiseContext();
    });
    onClosed('RAH_REASON', nothing, () => saveState('IS_RAH_AWARENESS_FLOW', false));
    // These sheets lead to a raise, so they close as soon as raising is no longer offered.
    session.watch(selectShouldShowRaiseHand, (isOffered) => {
      if (isOffered) return;
      for (const type of ['RAH_AWARENESS', 'RAH_REASON', 'RAH_CONFIRM'] as const)
        store.dispatch(closeSheet(type));
    });
  }

  /** Waits its turn. */
  #showExclusiveSheet(): void {
    // This also runs when the sheet has lost its place, so it waits again until the splash screen
    // is gone and the learner isn't busy with something else.
    this.session.when(
      (state) => state.classData.hasSplashScreenExited && !isLearnerBusy(state),
      () => this.session.store.dispatch(openSheet('EXCLUSIVE_LEARNER')),
    );
  }

  /** The action stays in the store until it is done, so a second press starts nothing. */
  async #perform(action: RaiseHandSlice['activeRaiseHandControllerAction']): Promise<void> {
    if (!action) return;
    const { store, scope, state } = this.session;
    // RAISE_HAND skips this and goes straight to #raise, LOWER_HAND does only this, and RE_RAISE
    // does both. The lower clears the own hand from the store; if it were still there, #raise
    // would open the confirmation sheet again.
    if (action !== 'RAISE_HAND') getOrCreateHand(this.session).send('lower');
    // The state was read before the lower, so this tells whether a hand was up at the press. If
    // none was, there is nothing to wait for.
    if (action === 'RE_RAISE' && state.raiseHand.isHandRaised) {
      await new Promise<void>((resolve) => scope.after(RE_RAISE_DELAY, resolve));
    }
    // The confirmation closes before the raise, which may open a sheet of its own. Closing it as
    // PRIMARY keeps the saved reason and doubt.
    if (action === 'RE_RAISE') store.dispatch(closeSheet('RAH_CONFIRM', 'PRIMARY'));
    if (action !== 'LOWER_HAND') await this.#raise();
    if (!scope.isDisposed) store.dispatch(setActiveRaiseHandControllerAction(null));
  }

  /**
   * Runs the checks in order and stops at the first one that fails, with a sheet to explain it.
   * The hand gets its event only after the last check.
   */
  async #raise(): Promise<void> {
    const { store, scope, state } = this.session;
    if (isUserBanned(state)) return store.dispatch(openInteractionSheet());
    const obstacle = findObstacle(
      state,
      this.#hasAcceptedGuidelines || hasItem(ASYNC_STORAGE_KEYS.RH_GUIDELINES),
    );
    if (obstacle) return store.dispatch(openSheet(obstacle));

    const { isRAHContextEnabled, rahReasonList } = state.raiseHand;
    const isAboutDoubt = Boolean(getState('RAH_CONTEXT_ID'));
    // Without a reason to pick, the sheet would be a dead end.
    const canAsk = isRAHContextEnabled && rahReasonList?.some((reason) => reason.isSelectable);
    // A doubt counts as the reason, so it needs no picking. With reasons enabled, one selectable,
    // no doubt and none saved, the sheet opens and the attempt ends; once a reason is saved, the
    // next attempt gets past this point.
    const needsReason = canAsk && !isAboutDoubt && !getState('RAH_REASON');
    if (needsReason || isAboutDoubt) reportRaiseStarted(state);
    if (needsReason) return store.dispatch(openSheet('RAH_REASON'));

    // The prompt can stay open for long. Afterwards the session may be over or raising may be
    // switched off, so both are checked again, the latter on the current state and not on the one
    // read at the top.
    const isGranted = await requestMicPermission();
    if (scope.isDisposed) return;
    if (!isGranted) {
      // This attempt is over, so its reason and doubt must not carry over to a later raise.
      clearRaiseContext();
      store.dispatch(openSheet('RAH_MICROPHONE_DENIED'));
    } else if (selectShouldShowRaiseHand(this.session.state)) {
      getOrCreateHand(this.session).send('raise');
    }
  }
}

/** A low-latency class is a one-way stream, so it has no calls. */
export function startRaiseHand(session: ClassSession): void {
  // Replays and live mentoring are left out too. Without a controller nobody acts on a stored
  // raise-hand action.
  const { replay, isLiveMentoring } = session.props;
  if (!replay && !isLiveMentoring && !isLowLatencyClass(session.state))
    new RaiseHandController(session).start();
}
