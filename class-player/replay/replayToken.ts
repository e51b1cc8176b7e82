import { REPLAY_VIDEO_DEFAULT_BUFFER_CONFIG as USUAL } from '@kovani/class-player/constants/videoPresets';
import {
  readFlag,
  readNumber,
  readOptionalText,
  readRecord,
  readTexts,
  type UnknownRecord,
} from '@kovani/platform/read';

/** What the replay token says about the video. */
export function readVideoOptions(token: UnknownRecord) {
  const buffer = readRecord(token.video_buffer_config);
  const read = (name: keyof typeof USUAL) => readNumber(buffer[name], USUAL[name]);
  const maxBufferMs = read('maxBufferMs');
  return {
    shouldUseHls: readFlag(token.zrn_hls_enabled ?? true),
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
  const isPaginatedChatReplayEnabled = token.is_paginated_chat_replay_enabled === 1;
  return {
    isPaginatedChatReplayEnabled,
    socketEnabledForChat: !readFlag(token.is_http_enabled_for_chat) && !isPaginatedChatReplayEnabled,
    isChatEnabled:
      token.is_chat_section_hidden === 0 ||
      readTexts(token.enable_chat_section_for_educator_uids).includes(educatorId),
  };
}
