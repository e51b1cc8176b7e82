import { CHAT_OFF, GUIDELINES } from '@kovani/class-player/chat/chatIllustrations';
import { box, circle, type Drawing } from '@kovani/class-player/kit/Illustration';
import type { SheetType } from '@kovani/class-player/store/slices/app';

export interface SheetContent {
  readonly title: string;
  readonly description: string;
  /** The confirmation of a second raised hand has its own buttons. */
  readonly buttonText?: string;
  readonly list?: readonly string[];
  readonly picture?: Drawing;
  readonly isClosable?: boolean;
  readonly isOffer?: boolean;
  /** The sheet's name in analytics; sheets without one aren't reported. */
  readonly bannerTitle?: string;
  readonly testIds?: { readonly title?: string; readonly description?: string; readonly button?: string };
}

const DISC = circle(36, 24, 19);

const SUBSCRIBE: SheetContent = {
  title: 'Available to subscribers',
  description: 'Subscribe to chat, ask doubts and talk to your educator in class.',
  buttonText: 'Get subscription',
  picture: [{ d: 'M18 38 14 12l13 10 9-15 9 15 13-10-4 26zM20 43h32', stroke: 'ORANGE' }],
  isClosable: true,
  isOffer: true,
  bannerTitle: 'Available to subscribers',
};

const SHEETS = {
  CHAT_GUIDELINES: {
    title: 'Chat guidelines',
    description: 'Help everyone stay focused.',
    list: ['Be kind and respectful', 'Keep to the topic', 'No ads or personal details'],
    buttonText: 'I agree',
    picture: GUIDELINES,
    bannerTitle: 'Chat guidelines',
    testIds: {
      title: 'chat_guidelines_title',
      description: 'chat_guidelines_description',
      button: 'chat_guidelines_button',
    },
  },
  DOUBTS_GUIDELINES: {
    title: 'Before you ask',
    description: 'Good doubts get answered first.',
    list: ['Ask about this class', 'Upvote, don’t repeat', 'Keep it short and polite'],
    buttonText: 'I agree',
    picture: GUIDELINES,
    bannerTitle: 'Doubts guidelines',
  },
  RAH_GUIDELINES: {
    title: 'Before you speak',
    description: 'The whole class will hear you.',
    list: ['Find a quiet place', 'Have your question ready', 'Be respectful'],
    buttonText: 'I agree',
    picture: GUIDELINES,
    bannerTitle: 'Raise hand guidelines',
  },
  RH_COOLDOWN: {
    title: 'Let others have a turn',
    description: 'You can raise your hand again when the timer runs out.',
    buttonText: 'Got it',
    picture: [{ d: `${DISC}M36 13v11l8 5`, stroke: 'ORANGE' }],
  },
  RH_MISSED_INVITE: {
    title: 'You missed your turn',
    description: 'The educator invited you to speak, but the invitation ran out.',
    buttonText: 'Got it',
    picture: [{ d: `${DISC}M27 19l9 11 10-12M27 27v-8h8`, stroke: 'RED' }],
  },
  BANNED: {
    title: 'You can’t take part',
    description: 'Your messages went against the guidelines, so chat and doubts are closed to you.',
    buttonText: 'Got it',
    picture: CHAT_OFF,
    bannerTitle: 'Banned',
    testIds: { button: 'banned_button' },
  },
  VERIFY_MOBILE: {
    title: 'Verify your number',
    description: 'Verify your mobile number to chat with the class.',
    buttonText: 'Verify number',
    picture: [
      { d: `${box(24, 3, 24, 42, 4)}M33 39h6`, stroke: 'BLUE' },
      { d: 'M30 21l4 4 8-9', stroke: 'GREEN' },
    ],
    isClosable: true,
    bannerTitle: 'Verify mobile',
  },
  VERIFY_EMAIL: {
    title: 'Verify your email',
    description: 'Verify your email address to chat with the class.',
    buttonText: 'Verify email',
    picture: [{ d: `${box(13, 8, 46, 32, 4)}M15 11l21 16 21-16`, stroke: 'BLUE' }],
    isClosable: true,
    bannerTitle: 'Verify email',
  },
  AVAILABLE_TO_SUBSCRIBERS: SUBSCRIBE,
  RAH_USER_NOT_ALLOWED: SUBSCRIBE,
  RAH_CONFIRM: {
    title: 'Your hand is already up',
    description: 'Raising it again takes you to the end of the queue.',
    isClosable: true,
  },
  RAH_MICROPHONE_DENIED: {
    title: 'Allow the microphone',
    description: 'To speak in class, allow microphone access in your phone’s settings.',
    buttonText: 'Open settings',
    picture: [{ d: `${box(18, 6, 36, 36, 8)}M36 15v11M36 33v.1`, stroke: 'RED' }],
    isClosable: true,
  },
  TA_AWARENESS: {
    title: 'Your assistant is here',
    description: 'Ask the teaching assistant at your centre. They pass your doubts on to the educator.',
    buttonText: 'Got it',
    picture: [{ d: `${circle(36, 15, 9)}M18 44a18 15 0 0 1 36 0`, stroke: 'BLUE' }],
  },
} satisfies Partial<Record<SheetType, SheetContent>>;

export type SidebarBottomSheetTypes = keyof typeof SHEETS;

export const SIDEBAR_SHEETS: Readonly<Record<SidebarBottomSheetTypes, SheetContent>> = SHEETS;

export const isSidebarSheet = (type: SheetType | null): type is SidebarBottomSheetTypes =>
  type !== null && type in SHEETS;
