import { path } from './address';

// Not confirmed by the servers' team yet: storiesPath, storyPath, pollPath

/** POST: publishes a story in a channel. */
export const storiesPath = (channelUid: string) => path`v1/feed/channels/${channelUid}/stories/`;
/** PATCH the text of a story. */
export const storyPath = (storyUid: string) => path`v1/feed/stories/${storyUid}/`;
/** POST the questions of a poll; a story then refers to it. */
export const pollPath = () => 'v1/feed/polls/';
