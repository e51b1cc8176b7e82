/*
 * Builds the round pictures for dialog headers by pairing an icon with a tone.
 */
import { type IconProps, MicrophoneIcon, RaiseHandEnabledIcon } from '@kovani/class-player/kit/callIcons';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import type { ComponentType } from 'react';
import {
  Disc,
  LeaveRoomIcon,
  LeaveStageIcon,
  NoInternetIcon,
  PeopleIcon,
  RulesIcon,
  SpeechIcon,
  StarIcon,
  WarningIcon,
} from '../kit/icons';

/**
 * In each pair the first name is the theme colour of the icon and the second that of the disc
 * behind it.
 */
const TONES = {
  calm: ['BLUE', 'BOOKMARK_FADED'],
  warm: ['ORANGE', 'IMPORTANT_FADED'],
  alarm: ['RED', 'DOUBT_FADED'],
} as const;

/**
 * Runs once per picture while the module loads, so each component keeps its identity between
 * renders. The theme is read inside Drawing because hooks work only during rendering, and so the
 * colours follow the theme.
 */
function drawing(Icon: ComponentType<IconProps>, tone: keyof typeof TONES) {
  const [line, ground] = TONES[tone];
  return function Drawing() {
    const theme = usePlayerTheme();
    return (
      <Disc size={80} color={theme[ground]}>
        <Icon size={40} color={theme[line]} />
      </Disc>
    );
  };
}

export const DRAWINGS = {
  error: drawing(WarningIcon, 'alarm'),
  invitation: drawing(RaiseHandEnabledIcon, 'calm'),
  leaveRoom: drawing(LeaveRoomIcon, 'alarm'),
  leaveStage: drawing(LeaveStageIcon, 'warm'),
  feedback: drawing(SpeechIcon, 'calm'),
  noInternet: drawing(NoInternetIcon, 'warm'),
  microphone: drawing(MicrophoneIcon, 'calm'),
  premium: drawing(StarIcon, 'warm'),
  room: drawing(PeopleIcon, 'calm'),
  guidelines: drawing(RulesIcon, 'calm'),
};
