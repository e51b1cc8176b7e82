import { selectUser } from '@kovani/app/store/slices/user';
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import type { ComponentProps } from 'react';
import { useSelector } from 'react-redux';
import { FeedStoryCard } from './FeedStoryCard/FeedStoryCard';

/** A story in a list. The learner's own can be deleted instead of liked or reported. */
export function StoryCard(props: ComponentProps<typeof FeedStoryCard>) {
  const username = useSelector(selectUser)?.username;
  const { bgV3 } = useKvTheme().colors;
  return (
    <KvView style={{ borderBottomWidth: T.SPACING_TINY, borderBottomColor: bgV3 }}>
      <FeedStoryCard
        enableDelete={Boolean(username) && props.story.author.username === username}
        {...props}
      />
    </KvView>
  );
}
