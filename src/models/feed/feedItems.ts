import type { UnknownRecord } from '@kovani/platform/read';
import TopologyNode from '../topology/TopologyNode';
import User from '../User';
import FeedStory from './FeedStory';

/** The items between the stories of a goal's feed. */
export type FeedBlock =
  | { readonly type: 'topology'; readonly topics: readonly TopologyNode[] }
  | { readonly type: 'recommended_educators'; readonly educators: readonly User[] }
  | { readonly type: 'zelra_masthead' | 'header' };

export type FeedItem = FeedStory | FeedBlock;

/** Undefined for a block without content, and for one of an unknown type. */
export function readFeedItem({ type, data }: UnknownRecord): FeedItem | undefined {
  switch (type) {
    case 'story':
      return new FeedStory(data);
    case 'topology':
      return { type, topics: TopologyNode.listFrom(data).slice(0, 5) };
    case 'recommended_educators': {
      const educators = User.listFrom(data);
      return educators.length > 0 ? { type, educators } : undefined;
    }
    case 'zelra_masthead':
    case 'header':
      return { type };
    default:
      return undefined;
  }
}
