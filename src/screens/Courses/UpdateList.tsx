import { ChannelStoryList } from '@kovani/app/components/stories/ChannelStoryList';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { EmptyMessage } from '@kovani/app/ui-components/lists/ListEnds';
import { useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import type { ComponentProps } from 'react';

type ListProps = ComponentProps<typeof ChannelStoryList>;

interface Props extends Omit<ListProps, 'channelUid'> {
  /** Courses and batches that nobody has posted to may have no channel. */
  readonly channelUid: ListProps['channelUid'] | undefined;
}

/** The page with the educators' updates of a course or batch. */
export const UpdateList = ({ channelUid, ...list }: Props) => (
  <ScreenWrapper style={{ backgroundColor: useKvTheme().colors.bg }}>
    {channelUid ? (
      <ChannelStoryList channelUid={channelUid} {...list} />
    ) : (
      <EmptyMessage text={list.emptyMsg} />
    )}
  </ScreenWrapper>
);
