import BatchModel from '@kovani/app/models/course/BatchModel';
import { batchPath, updatesSeenPath } from '@kovani/app/services/endpoints/feeds';
import { readFlag, readRecord } from '@kovani/platform/read';
import { defineRequest } from '../defineRequest';

/** Loads whether the course's channel has new posts. */
export const getUpdatesSeenDetails = defineRequest('courseUpdates/GET_SEEN_DETAILS', {
  url: (channelUid: string) => updatesSeenPath(channelUid),
  read: (response) => readFlag(readRecord(response).is_unread),
  quiet: true,
});

/** Loads the batch, which names its channel. */
export const fetchBatch = defineRequest('courseUpdates/LOAD_BATCH', {
  url: (batchUid: string) => batchPath(batchUid),
  read(response) {
    const batch = new BatchModel(response);
    // Null says that nobody has posted yet.
    if (!batch.channel?.uid && readRecord(response).channel !== null)
      throw new Error('The response lacks the channel');
    return batch;
  },
});
