import { connectFeed } from './HomeFeedScreen';

/** The feed for homes that have a library tab. */
export default connectFeed('UserHomeFeedV2', { hasLibraryRow: false });
