/*
 * Draws the bar that holds the learner's raise-hand controls. One selector turns the store's state
 * into a kind, and the footer mounts the component listed for that kind, or draws nothing if there
 * is none. The call controls send events straight to the hand, while raising and lowering go
 * through a button that stores an action. Afterwards the store's changes select the next kind, for
 * example from the button to the call controls and then to the ended banner.
 */
import { HangUpIcon, MicrophoneIcon, MutedMicrophoneIcon } from '@kovani/class-player/kit/callIcons';
import { useNow } from '@kovani/class-player/kit/hooks/useNow';
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { PlayerLoader } from '@kovani/class-player/kit/PlayerLoader';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { isUserBanned } from '@kovani/class-player/session/classKind';
import { openInteractionSheet, openSheet } from '@kovani/class-player/session/sheets';
import { useClass } from '@kovani/class-player/session/useClass';
import type { ClassState } from '@kovani/class-player/store/classState';
import { useClassDispatch, useClassSelector } from '@kovani/class-player/store/hooks';
import {
  selectIsOwnCallActive,
  selectOwnHand,
  selectShouldShowRaiseHand,
} from '@kovani/class-player/store/slices/raiseHand';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { SERVER_CLOCK } from '@kovani/platform/network/serverTime';
import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { TapGuard } from '@kovani/platform/ui/TapGuard';
import { StyleSheet, View } from 'react-native';
import { isRaiseHandTabVisible } from './isRaiseHandTabVisible';
import { getOrCreateHand } from './OwnHand';
import { RaiseHandButton } from './RaiseHandButton';
import { TEST_IDS, RAISE_HAND_STRINGS as TEXTS } from './strings';

/** A call keeps its controls even if raise hand is switched off meanwhile. */
function pickFooter(state: ClassState): keyof typeof FOOTERS | undefined {
  // The order sets the priority. The own call comes first, so even a banned learner keeps the
  // means to mute and hang up. The ended banner comes before the check on the offer, so it still
  // shows when raising has just been switched off.
  const { raiseHand } = state;
  if (selectIsOwnCallActive(state)) return isRaiseHandTabVisible(state) ? 'call' : undefined;
  if (raiseHand.callTransitionState) return 'ended';
  if (!selectShouldShowRaiseHand(state) || raiseHand.isRaiseHandEducatorInviteActive) return undefined;
  if (isUserBanned(state)) return 'banned';
  // A running cooldown doesn't hide the button while the hand is up, or the learner couldn't lower
  // it.
  return raiseHand.RHCooldownExpiryTime !== null && !raiseHand.isHandRaised ? 'cooldown' : 'button';
}

export function RaiseHandFooter() {
  const { BG_MAIN, BORDER } = usePlayerTheme();
  const kind = useClassSelector(pickFooter);
  // Needed only for the guard's key. Raising the hand keeps the kind at button, but the key goes
  // from "button false" to "button true", which remounts the guard.
  const isHandRaised = useClassSelector((state) => state.raiseHand.isHandRaised);
  if (!kind) return null;
  const Content = FOOTERS[kind];
  return (
    <View style={[STYLES.footer, { backgroundColor: BG_MAIN, borderColor: BORDER }]}>
      <Content />
      {/* A double tap would lower the hand again, or end the call. */}
      <TapGuard key={`${kind} ${isHandRaised}`} />
    </View>
  );
}

function ButtonBox() {
  const isHandRaised = useClassSelector((state) => state.raiseHand.isHandRaised);
  // This asks the hand itself and not the saved context, so the note appears only once the store
  // has a hand with a doubt.
  const isAboutDoubt = useClassSelector((state) => Boolean(selectOwnHand(state)?.contextId));
  return (
    <>
      {isAboutDoubt && (
        <ThemedText size={10} color="TEXT_TERTIARY" centered>
          {TEXTS.RAISE_HAND_WITH_DOUBT_TEXT}
        </ThemedText>
      )}
      <RaiseHandButton isHandRaised={isHandRaised} />
    </>
  );
}

/** The media connection notices late that it is dead; the phone knows at once if it has none. */
const isUnheard = ({ screen }: ClassState) => !screen.hasInternet || screen.connectionState === 'CONNECTING';

/**
 * The first match wins: connecting hides a lost connection, and a lost connection hides the mute.
 * A muted learner without internet therefore reads the unheard text, not the muted one.
 */
function pickCallStatus(state: ClassState): string {
  const call = selectOwnHand(state)?.state;
  if (call === 'ACCEPTED_CALL') return TEXTS.CALL_CONTROLS_CONNECTING;
  if (isUnheard(state)) return TEXTS.CALL_CONTROLS_UNHEARD;
  return call === 'MUTED' ? TEXTS.CALL_CONTROLS_MUTED : TEXTS.CALL_CONTROLS_SPEAKING;
}

/** The microphone and the end of the learner's own call. */
export function RaiseHandCallControls() {
  const { BG_LIGHT, RED, WHITE, TEXT_PRIMARY } = usePlayerTheme();
  // The hand object doesn't cause a redraw when it changes, so it is used for sending only, and
  // what is shown comes from the store.
  const hand = getOrCreateHand(useClass());
  const state = useClassSelector((root) => selectOwnHand(root)?.state);
  const isMuted = state === 'MUTED';
  // The microphone can't be switched until the call is connected, but the end button stays usable
  // so that the learner can back out.
  const isConnecting = state === 'ACCEPTED_CALL';
  const Icon = isMuted ? MutedMicrophoneIcon : MicrophoneIcon;
  const status = useClassSelector(pickCallStatus);
  return (
    <View style={STYLES.row}>
      <Pressable
        role="button"
        aria-label={isMuted ? 'Unmute' : 'Mute'}
        disabled={isConnecting}
        hitSlop={8}
        style={[STYLES.square, { backgroundColor: BG_LIGHT }]}
        onPress={() => hand.send(isMuted ? 'unmute' : 'mute')}
      >
        {isConnecting ? <PlayerLoader size={16} /> : <Icon size={18} color={isMuted ? RED : TEXT_PRIMARY} />}
      </Pressable>
      <LiveRegion style={STYLES.grow}>
        <ThemedText weight="semibold" centered>
          {status}
        </ThemedText>
      </LiveRegion>
      <Pressable
        role="button"
        aria-label="End call"
        hitSlop={8}
        style={[STYLES.square, { backgroundColor: RED }]}
        onPress={() => hand.send('hangUp')}
      >
        <HangUpIcon size={18} color={WHITE} />
      </Pressable>
    </View>
  );
}

function EndedBanner() {
  // The store says EDUCATOR_ENDED both for a call and for a request that the educator ended, so
  // only the phase tells them apart. Reading it here works because the hand sets its phase before
  // it dispatches the banner.
  const { phase } = getOrCreateHand(useClass());
  const byLearner = useClassSelector((state) => state.raiseHand.callTransitionState === 'LEARNER_ENDED');
  const byEducator =
    phase === 'requestEnded' ? TEXTS.EDUCATOR_ENDED_REQUEST : TEXTS.CALL_CONTROLS_EDUCATOR_ENDED;
  return (
    <LiveRegion>
      <ThemedText weight="semibold" color="TEXT_SECONDARY" centered>
        {byLearner ? TEXTS.CALL_CONTROLS_LEARNER_ENDED : byEducator}
      </ThemedText>
    </LiveRegion>
  );
}

function RaiseHandChatDisabledBanner() {
  const { TEXT_SECONDARY } = usePlayerTheme();
  const dispatch = useClassDispatch();
  return (
    <Pressable role="button" hitSlop={8} style={STYLES.row} onPress={() => dispatch(openInteractionSheet())}>
      <ThemedText weight="semibold">{TEXTS.BANNED_TITLE}</ThemedText>
      <KvIcon name="info" size={16} color={TEXT_SECONDARY} />
    </Pressable>
  );
}

/**
 * Expects whole seconds, not negative: 59 gives "(59 sec)", 60 gives "(1 min 0 sec)" and 125 gives
 * "(2 min 5 sec)". There is no unit above minutes, so an hour reads as 60 min.
 */
function formatWait(seconds: number): string {
  return seconds < 60 ? `(${seconds} sec)` : `(${Math.floor(seconds / 60)} min ${seconds % 60} sec)`;
}

function ButtonWithCountdown() {
  const { BG_LIGHT } = usePlayerTheme();
  const { store } = useClass();
  // The expiry is compared with the server's clock, so a wrong clock on the phone doesn't distort
  // the wait. Both are in milliseconds: an expiry 60,500 ahead of now gives 60 seconds. The result
  // is held at 0, because this component stays up until the store sets the expiry to null, even if
  // that moment has passed.
  const expiry = useClassSelector((state) => state.raiseHand.RHCooldownExpiryTime ?? 0);
  const now = useNow(SERVER_CLOCK);
  return (
    <Pressable
      role="button"
      testID={TEST_IDS.RAH_COOLDOWN_BTN}
      style={[STYLES.countdown, { backgroundColor: BG_LIGHT }]}
      onPress={() => store.dispatch(openSheet('RH_COOLDOWN'))}
    >
      <ThemedText weight="bold" color="TEXT_SECONDARY" centered allowFontScaling={false}>
        {`${TEXTS.RAISE_HAND_BUTTON_TEXT} ${formatWait(Math.max(0, Math.floor((expiry - now) / 1000)))}`}
      </ThemedText>
    </Pressable>
  );
}

/**
 * The keys are also the return type of pickFooter, so a new kind has to be added here before the
 * selector can return it. The components take no props and read what they need themselves.
 */
const FOOTERS = {
  call: RaiseHandCallControls,
  ended: EndedBanner,
  banned: RaiseHandChatDisabledBanner,
  cooldown: ButtonWithCountdown,
  button: ButtonBox,
};

const STYLES = StyleSheet.create({
  footer: { minHeight: 48, justifyContent: 'center', gap: 4, padding: 8, borderTopWidth: 1 },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8 },
  grow: { flex: 1 },
  square: { width: 32, height: 32, borderRadius: 6, alignItems: 'center', justifyContent: 'center' },
  countdown: { height: 48, borderRadius: 8, justifyContent: 'center' },
});
