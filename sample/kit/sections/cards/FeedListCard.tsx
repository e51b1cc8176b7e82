/*
 * Shows list cards at full width and at a fixed 256, with optional parts removed step by step.
 */
import { FeedListCard } from '@kovani/app/ui-components/composite/cards/FeedListCard';
import { Example } from '../../Example';
import { sample } from '../../sampleModels';
import { LONG_NAME } from '../../sampleTexts';

/**
 * The last card overwrites its record with nulls for picture, goal and language and with a count
 * of 1, so it covers absent fields and the singular at once. The other cards keep the count their
 * record has.
 */
export function Examples() {
  return (
    <>
      <Example title="As wide as the screen, in a feed">
        <FeedListCard list={sample.list(0)} />
        <FeedListCard isFeedCommentScreenListCard list={sample.list(1, { name: LONG_NAME })} />
      </Example>
      <Example row title="Narrow, without a frame, without pictures">
        <FeedListCard style={{ width: 256 }} list={sample.list(2)} />
        <FeedListCard noBorder hideBookmark style={{ width: 256 }} list={sample.list(3)} />
        <FeedListCard
          style={{ width: 256 }}
          list={sample.list(4, { courses_count: 1, thumbnail_url: null, goal: null, language_display: null })}
        />
      </Example>
    </>
  );
}
