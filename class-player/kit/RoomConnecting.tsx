import { EmptyStateView } from './EmptyStateView';
import { PlayerLoader } from './PlayerLoader';

/** A sidebar tab's placeholder until the chat room's content arrives. */
export function RoomConnecting() {
  return <EmptyStateView icon={<PlayerLoader size={24} />} title="Connecting to the class…" />;
}
