import { connectFeed } from './HomeFeedScreen';

/** The feed with a library row above it. */
export default connectFeed('UserHomeFeed', { hasLibraryRow: true });
