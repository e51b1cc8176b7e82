/*
 * Keeps the texts and pictures of the class statuses apart from the components that show them.
 * STATUS_MESSAGES holds full cards in the shape StatusCard expects, STATUS_TEXTS holds single
 * lines for titles and small notices, and PRE_CLASS holds the words of the wait before the start.
 * Stages of one status, such as CONNECTING, CONNECTING_DELAYED and CONNECTING_SLOW, are separate
 * entries, and the timing between them is not decided here.
 */
import type { Drawing } from '@kovani/class-player/kit/Illustration';
import * as pictures from './statusPictures';

export interface StatusMessage {
  readonly picture: Drawing;
  readonly pictureHeight?: number;
  /**
   * Ends with a space where redText follows, as the two are joined directly. It is also the card's
   * key, so two messages with the same title replace each other without a new fade.
   */
  readonly title: string;
  /** Follows the title, in red. */
  readonly redText?: string;
  readonly secondaryText: string;
  /**
   * A label alone gives no button, since StatusCard also needs a handler for it.
   */
  readonly actionButtonText?: string;
}

const REFRESH = 'Refresh';

/**
 * Shared by the last stage of connecting and of loading slides, so both give the same advice and a
 * change here affects both.
 */
const SLOW = {
  picture: pictures.SlowInternetIcon,
  title: 'Your internet seems slow',
  secondaryText: 'Move to a place with a better signal, then refresh.',
  actionButtonText: REFRESH,
};

/**
 * Satisfies checks each entry against StatusMessage, while as const keeps the exact keys and
 * texts, so a message can be picked by a checked name. The ended and cancelled classes have no
 * button label, as a refresh wouldn't bring them back.
 */
export const STATUS_MESSAGES = {
  CLASS_DISCONNECTED: {
    picture: pictures.ClassDisconnectedIcon,
    pictureHeight: 40,
    title: 'Your educator is ',
    redText: 'disconnected',
    secondaryText: 'Please stay here. The class continues as soon as they are back.',
    actionButtonText: REFRESH,
  },
  MULTIPLE_TABS: {
    picture: pictures.MultipleTabsIcon,
    title: 'This class is open on another device',
    secondaryText: 'Refresh to watch here. The other device then stops.',
    actionButtonText: REFRESH,
  },
  MULTIPLE_DEVICES: {
    picture: pictures.MultipleTabsIcon,
    pictureHeight: 64,
    title: 'You are watching on another device',
    secondaryText: 'A class plays on one device at a time. Refresh to watch here.',
    actionButtonText: REFRESH,
  },
  CLASS_ENDED: {
    picture: pictures.ClassHasEndedIcon,
    title: 'This class has ',
    redText: 'ended',
    secondaryText: 'The recording will be available shortly.',
  },
  CLASS_CANCELLED: {
    picture: pictures.ClassDisconnectedIcon,
    title: 'This class was ',
    redText: 'cancelled',
    secondaryText: 'Look at your schedule for the next class.',
  },
  CONNECTING: {
    picture: pictures.ConnectingToClassIcon,
    title: 'Connecting to class',
    secondaryText: 'This takes only a moment.',
  },
  CONNECTING_DELAYED: {
    picture: pictures.ConnectingToClassIcon,
    title: 'Still connecting',
    secondaryText: 'This is taking longer than usual.',
  },
  CONNECTING_SLOW: SLOW,
  LOADING_SLIDES: {
    picture: pictures.LoadingSlidesIcon,
    title: 'Loading slides',
    secondaryText: 'We are fetching what your educator has written so far.',
  },
  LOADING_SLIDES_DELAYED: {
    picture: pictures.LoadingSlidesIcon,
    title: 'Still loading slides',
    secondaryText: 'This is taking longer than usual.',
  },
  LOADING_SLIDES_SLOW: SLOW,
  NO_INTERNET: {
    picture: pictures.NoInternetIcon,
    title: 'You are offline',
    secondaryText: 'Check your internet connection to continue the class.',
  },
} as const satisfies Readonly<Record<string, StatusMessage>>;

export const STATUS_TEXTS = {
  NO_CLASS: 'Class does not exist.',
  OFFLINE_CHIP: 'No internet connection',
  EDUCATOR_DISCONNECTED: 'Your educator is disconnected',
  RECONNECTING: 'Reconnecting…',
  // Takes whole seconds as they should appear: 5 gives 'Reconnecting in 5s'. It doesn't round or
  // stop at zero, so that is up to the caller.
  reconnectingIn: (seconds: number) => `Reconnecting in ${seconds}s`,
} as const;

/**
 * STARTS_IN and STARTS_ON end without a space, as the time or date is a text of its own.
 * EDUCATOR_LATE.TEXT ends with one because its red part continues the sentence.
 */
export const PRE_CLASS = {
  STARTS_IN: 'class starts in',
  STARTS_ON: 'class starts on',
  EDUCATOR_LATE: { TEXT: 'Your educator is ', RED_TEXT: 'running late' },
  JOINED: { SELF: 'You have joined', OTHERS: 'Other learners are joining' },
} as const;
