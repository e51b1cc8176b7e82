import type { SessionDescription } from '@kovani/platform/media/webrtcTypes';

const OPUS = /^a=rtpmap:111 opus\/48000\/2\r\n/m;
const NACK = 'a=rtcp-fb:111 nack\r\n';

/** Asks for lost audio packets to be sent again, which WebRTC does for video only by default. */
export const withOpusNack = ({ type, sdp }: SessionDescription): SessionDescription => ({
  type,
  sdp: sdp.includes(NACK) ? sdp : sdp.replace(OPUS, `$&${NACK}`),
});

/** Limits each audio section, in kbit/s. A bandwidth line belongs after the section's connection line. */
export const withAudioBitrate = ({ type, sdp }: SessionDescription, bitrate: number): SessionDescription => ({
  type,
  sdp: sdp.replace(/^m=audio .*\r\n(c=.*\r\n)?/gm, `$&b=AS:${bitrate}\r\n`),
});
