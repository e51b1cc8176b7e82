/*
 * Reads two groups of settings, one for the video and one for the chat, out of an untyped replay
 * token. Each reader passes the token and itself to checkFields before it reads, and the two share
 * no state.
 */
import { REPLAY_VIDEO_DEFAULT_BUFFER_CONFIG as USUAL } from '@kovani/class-player/constants/videoPresets';
import {
  readFlag,
  readNumber,
  readOptionalText,
  readRecord,
  readTexts,
  type UnknownRecord,
} from '@kovani/platform/read';
import { checkFields, optional } from '@kovani/platform/requiredFields';

/** What the replay token says about the video. */
export function readVideoOptions(token: UnknownRecord) {
  checkFields('replay token, video', token, readVideoOptions);
  const buffer = readRecord(optional(token).video_buffer_config);
  // Each number has its own fallback, so a token may override one buffer length and leave the rest
  // usual.
  const read = (name: keyof typeof USUAL) => readNumber(buffer[name], USUAL[name]);
  // Read first because it caps the minimum: a minimum of 50000 with a maximum of 30000 gives 30000
  // for both.
  const maxBufferMs = read('maxBufferMs');
  return {
    shouldUseHls: readFlag(optional(token).zrn_hls_enabled ?? true),
    videoQuality: readOptionalText(token.resolution_type),
    bufferConfig: {
      // The phone's player refuses a minimum above the maximum.
      minBufferMs: Math.min(read('minBufferMs'), maxBufferMs),
      maxBufferMs,
      bufferForPlaybackMs: read('bufferForPlaybackMs'),
      bufferForPlaybackAfterRebufferMs: read('bufferForPlaybackAfterRebufferMs'),
    },
  };
}

export function readChatSettings(token: UnknownRecord, educatorId = '') {
  checkFields('replay token, chat', token, readChatSettings);
  // Only the number 1 turns this on, and it then keeps socketEnabledForChat false.
  const isPaginatedChatReplayEnabled = optional(token).is_paginated_chat_replay_enabled === 1;
  return {
    isPaginatedChatReplayEnabled,
    socketEnabledForChat:
      !readFlag(optional(token).is_http_enabled_for_chat) && !isPaginatedChatReplayEnabled,
    isChatEnabled:
      token.is_chat_section_hidden === 0 ||
      readTexts(token.enable_chat_section_for_educator_uids).includes(educatorId),
  };
}
