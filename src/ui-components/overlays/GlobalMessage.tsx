import { clearError, type ErrorState, setNotice } from '@kovani/app/store/slices/error';
import { readText } from '@kovani/platform/read';
import { useTimeout } from '@kovani/platform/useTimeout';
import { useContext, useId, useLayoutEffect, useState, useSyncExternalStore } from 'react';
import type { ViewStyle } from 'react-native';
import { ReactReduxContext, useDispatch, useSelector } from 'react-redux';
import { THEME_CONSTANTS as T } from '../primitives/KvPrimitives';
import { Snackbar } from './Snackbar';

/** Milliseconds in which a `FailureView` can take the message over before it shows. */
const TAKEOVER_TIME = 300;
const MIN_TIME = 3000;
/** A server can give a long reason. */
const TIME_PER_CHARACTER = 60;

/** The places for the message: the app's own and, in windows above it, those of open sheets. */
let places: readonly string[] = [];
const listeners = new Set<() => void>();

function setPlaces(next: readonly string[]) {
  places = next;
  for (const listener of listeners) listener();
}

function subscribe(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

function useIsInFront(): boolean {
  const id = useId();
  useLayoutEffect(() => {
    setPlaces([...places, id]);
    return () => setPlaces(places.filter((place) => place !== id));
  }, [id]);
  return useSyncExternalStore(subscribe, () => places.at(-1) === id);
}

interface Root {
  readonly error?: ErrorState;
}

interface PlaceProps {
  /** A running test has its clock above its header. */
  readonly isBelowClock?: boolean;
}

interface TimedMessageProps {
  readonly place: ViewStyle;
  readonly message: string;
  readonly type: 'success' | 'error';
}

function TimedMessage({ message, type, place }: TimedMessageProps) {
  const dispatch = useDispatch();
  const [isDue, setDue] = useState(false);
  useTimeout(() => setDue(true), TAKEOVER_TIME);
  if (!isDue) return null;
  const close = () => dispatch(clearError());
  return <Snackbar position="top" style={place} message={message} type={type} onClose={close} />;
}

function Message({ isBelowClock }: PlaceProps) {
  const dispatch = useDispatch();
  const isInFront = useIsInFront();
  const place = isBelowClock ? BELOW_CLOCK : BELOW_HEADER;
  const shown = useSelector(({ error }: Root) => error?.api_error);
  const notice = useSelector(({ error }: Root) => error?.notice);
  const message = readText(shown?.message);
  // Runs behind a sheet, too, so that a message gets no new time when the sheet opens or closes.
  const time = TAKEOVER_TIME + Math.max(MIN_TIME, TIME_PER_CHARACTER * message.length);
  useTimeout(() => dispatch(clearError()), message ? time : undefined, message);
  if (!isInFront) return null;
  if (!message) {
    if (!notice) return null;
    const { label, action } = notice.button;
    return (
      <Snackbar
        position="top"
        style={place}
        message={notice.message}
        button={{ label, onPress: () => dispatch(action) }}
        onClose={() => dispatch(setNotice())}
      />
    );
  }
  // Several requests can fail for one reason; a message with other words is a new one.
  const type = shown?.type ?? 'error';
  return <TimedMessage key={message} message={message} type={type} place={place} />;
}

/** The app-wide message that any request can raise. A sheet has its own, as it would dim or cover the app's. */
export const GlobalMessage = (place: PlaceProps) => useContext(ReactReduxContext) && <Message {...place} />;

/** Most pages have their way back at the top, also those that draw it themselves. */
const BELOW_HEADER = { top: T.SPACING_XXLARGE } as const;
const BELOW_CLOCK = { top: T.SPACING_LARGE + T.SPACING_XXLARGE } as const;
