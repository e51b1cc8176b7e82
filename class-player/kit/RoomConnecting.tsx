import { useClassSelector } from '@kovani/class-player/store/hooks';
import { EmptyStateView } from './EmptyStateView';
import { PlayerLoader } from './PlayerLoader';

/** A sidebar tab's placeholder until the chat room's content arrives, or for good if the class has no room. */
export function RoomConnecting() {
  const hasRoom = useClassSelector(({ screen }) => screen.isChatEnabled);
  return hasRoom ? (
    <EmptyStateView icon={<PlayerLoader size={24} />} title="Connecting to the class…" />
  ) : (
    <EmptyStateView
      title="This class has no chat"
      description="Without it, there are no doubts or raised hands either."
    />
  );
}
