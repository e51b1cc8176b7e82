import { ClassScreen, type ScreenProps } from '@kovani/class-player/layout/ClassScreen';
import { mentoringSlots } from '@kovani/class-player/mentoring/mentoringSlots';
import type { CreateSource } from '@kovani/class-player/session/ClassSession';
import { recordAttendance } from './attendance';
import { followClassEnd } from './checkForMissedEnd';
import { LiveSource } from './LiveSource';
import { LowLatencySource } from './LowLatencySource';
import { reportPlayback } from './reportPlayback';

const FEATURES = [recordAttendance, reportPlayback, followClassEnd];

const createLiveSource: CreateSource = (session) => new LiveSource(session);
const createLowLatencySource: CreateSource = (session) => new LowLatencySource(session);

export function LiveClassScreen(props: ScreenProps) {
  const slots = props.isLiveMentoring ? mentoringSlots(props) : undefined;
  return <ClassScreen {...props} slots={slots} createSource={createLiveSource} features={FEATURES} />;
}

export function LlHlsLiveClassScreen(props: ScreenProps) {
  return <ClassScreen {...props} createSource={createLowLatencySource} features={FEATURES} />;
}
