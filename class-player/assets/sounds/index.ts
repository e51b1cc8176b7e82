import callDropped from './call-dropped.mp3';
import callInvite from './call-invite.mp3';
import callPicked from './call-picked.mp3';
import screenshot from './screenshot.mp3';

/** Made by `scripts/media/build.ts`. */
export const SOUNDS = { callInvite, callPicked, callDropped, screenshot } as const;
