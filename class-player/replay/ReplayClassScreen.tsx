import type { LayoutSlots } from '@kovani/class-player/layout/ClassLayout';
import { ClassScreen, type ScreenProps } from '@kovani/class-player/layout/ClassScreen';
import type { CreateSource } from '@kovani/class-player/session/ClassSession';
import { askForDoubtFeedback, reportDoubtQuestionViews } from './doubtFeedback';
import { RecordedSource } from './RecordedSource';
import { ReplayLoader } from './ReplayLoader';
import { ArchivedClassNotice } from './views/ArchivedClassNotice';
import { ReplayCovers } from './views/ReplayCovers';

const createSource: CreateSource = (session) =>
  new RecordedSource(session, (source) => new ReplayLoader(session, source));

const SLOTS: LayoutSlots = { covers: <ReplayCovers />, top: <ArchivedClassNotice /> };
const FEATURES = [askForDoubtFeedback, reportDoubtQuestionViews];

export function ReplayClassScreen(props: ScreenProps) {
  return <ClassScreen {...props} createSource={createSource} slots={SLOTS} features={FEATURES} />;
}
