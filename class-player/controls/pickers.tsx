import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { useClass } from '@kovani/class-player/session/useClass';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { useBackKey } from '@kovani/platform/device/useBackKey';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { useTimeout } from '@kovani/platform/useTimeout';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import {
  onChangeCurrentSpeed,
  qualityLabel,
  selectableQualities,
  selectSpeeds,
  sendMixpanelPlayerControlEvent,
  speedLabel,
} from './playbackOptions';

const LIVE_TITLE = 'The quality adjusts to your connection during a live class';
const LIVE_TITLE_MS = 4000;

interface PickerProps {
  readonly onClose: () => void;
}

export function PlaybackSpeedPicker({ onClose }: PickerProps) {
  const session = useClass();
  const speeds = useClassSelector(selectSpeeds);
  const currentSpeed = useClassSelector(({ screen }) => screen.playbackSpeed);
  const isDoubtMode = useClassSelector(({ classData }) => classData.isDoubtMode === true);
  return (
    <Picker title="PLAYBACK SPEED" isColumn={isDoubtMode} onClose={onClose}>
      {speeds.map((speed) => (
        <VideoOptionChip
          key={speed}
          text={speedLabel(speed)}
          size={isDoubtMode ? 16 : 18}
          selected={speed === currentSpeed}
          onPress={() => {
            onClose();
            sendMixpanelPlayerControlEvent(session, 'PLAYBACK_SPEED_SELECTED', speed);
            onChangeCurrentSpeed(session, speed);
          }}
        />
      ))}
    </Picker>
  );
}

export function VideoQualityPicker(props: PickerProps) {
  const isReplay = useClassSelector(({ classData }) => classData.isReplay);
  return isReplay ? <StreamPicker {...props} /> : <LiveQualityNotice {...props} />;
}

function LiveQualityNotice({ onClose }: PickerProps) {
  useTimeout(onClose, LIVE_TITLE_MS);
  return <Picker title={LIVE_TITLE} isColumn={false} onClose={onClose} />;
}

function StreamPicker({ onClose }: PickerProps) {
  const session = useClass();
  const selected = session.streams.getSelectedStream();
  return (
    <Picker title="VIDEO QUALITY" isColumn={false} onClose={onClose}>
      {selectableQualities(session).map((stream) => (
        <VideoOptionChip
          key={stream.bitRate}
          text={qualityLabel(stream)}
          size={18}
          selected={stream.bitRate === selected?.bitRate}
          onPress={() => {
            onClose();
            sendMixpanelPlayerControlEvent(session, 'VIDEO_QUALITY_CHANGE', stream.quality);
            session.streams.setStream(stream);
          }}
        />
      ))}
    </Picker>
  );
}

interface FrameProps extends PickerProps {
  readonly title: string;
  /** Doubt clips play upright, so their options stack from the bottom up, under the title. */
  readonly isColumn: boolean;
  readonly children?: ReactNode;
}

function Picker({ title, isColumn, onClose, children }: FrameProps) {
  useBackKey(onClose);
  return (
    <View style={[STYLES.picker, isColumn && STYLES.upwards]}>
      <Pressable role="button" aria-label="Close" style={StyleSheet.absoluteFill} onPress={onClose} />
      <View style={[STYLES.chips, isColumn ? STYLES.upwards : STYLES.row]}>{children}</View>
      <View style={STYLES.untouchable}>
        <ThemedText weight="bold" size={14} color="WHITE" style={STYLES.title}>
          {title}
        </ThemedText>
      </View>
    </View>
  );
}

interface ChipProps {
  readonly text: string;
  /** The font size. */
  readonly size: number;
  readonly selected: boolean;
  readonly onPress: () => void;
}

export function VideoOptionChip({ text, size, selected, onPress }: ChipProps) {
  const { WHITE } = usePlayerTheme();
  return (
    <Pressable
      role="button"
      aria-selected={selected}
      hitSlop={8}
      onPress={onPress}
      style={[STYLES.chip, selected && { backgroundColor: WHITE }]}
    >
      <ThemedText weight="bold" size={size} color="WHITE" style={selected && STYLES.selectedText}>
        {text}
      </ThemedText>
    </Pressable>
  );
}

const STYLES = StyleSheet.create({
  picker: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 20 },
  chips: { alignItems: 'center', justifyContent: 'center', gap: 24, pointerEvents: 'box-none' },
  row: { flexDirection: 'row', flexWrap: 'wrap' },
  upwards: { flexDirection: 'column-reverse' },
  untouchable: { pointerEvents: 'none' },
  title: { letterSpacing: 0.6 },
  chip: { paddingVertical: 4, paddingHorizontal: 12, borderRadius: 4 },
  selectedText: { color: '#6f6f6f' },
});
