import { doubtClipEndpoints } from '../classroom/doubtClips';
import { doubtEndpoints } from '../classroom/doubtEndpoints';
import { classFeedbackEndpoints } from '../classroom/feedback';
import { proxyEndpoints } from '../classroom/gateway/proxyEndpoints';
import { handoutEndpoints } from '../classroom/handouts';
import { mentoringEndpoints } from '../classroom/mentoring';
import { notesEndpoints } from '../classroom/notes';
import { openHouseEndpoints, remoteConfigEndpoints } from '../classroom/open-house/endpoints';
import { recordingEndpoints } from '../classroom/recording';
import { replayChatEndpoints } from '../classroom/room/replayChat';
import { signImages } from '../classroom/uploads';
import { batchingEndpoints } from './batching';
import { badgesAndRating, contestContentEndpoints, contestEndpoints } from './contests';
import { courseListEndpoints } from './courseLists';
import { courseEndpoints } from './courses';
import { creditStreakEndpoints } from './creditStreaks';
import { editionEndpoints } from './editions';
import { type EndpointTables, get, post } from './endpoint';
import { experimentEndpoints } from './experiments';
import { feedbackEndpoints } from './feedbackForms';
import { feedEndpoints } from './feeds';
import { goalEndpoints } from './goals';
import { hostEndpoints } from './host';
import { learnerEndpoints } from './learner';
import { libraryEndpoints } from './library';
import { liveQuizEndpoints } from './liveQuizzes';
import { notificationEndpoints } from './notifications';
import { paperTestEndpoints } from './paperTests';
import { paymentEndpoints } from './payments';
import { playerEndpoints } from './player';
import { practiceEndpoints } from './practice';
import { practiceProgressEndpoints } from './practiceProgress';
import { profileEndpoints } from './profiles';
import { quizHostingEndpoints } from './quizHosting';
import { reportEndpoints } from './reports';
import { searchEndpoints } from './search';
import { helpEndpoints, supportContentEndpoints, supportEndpoints } from './support';
import { syllabusEndpoints } from './syllabus';
import { testAttemptEndpoints } from './testAttempts';
import { testResultEndpoints } from './testResults';

/**
 * The endpoints of each server; the first match responds. Add a new one to its feature's file:
 *
 *   get(courseDetailsPath(':course'), (request) => courseDetails(request, courseIn(request))),
 *   post(courseEnrolmentPath(':course'), { enroll: 'flag' }, ({ body, state, value }) => …),
 *
 * The path comes from the app's own function in `services/endpoints/`, with ":name" for each parameter, and
 * `value('name')` reads that parameter. A body must have exactly the listed fields. `world/` holds the data,
 * `state` what the learner changed, and `records/` builds the JSON. `page` returns one page of a list; `found`
 * and `Refusal` return errors.
 */
export const endpointTables: EndpointTables = {
  apiServer: [
    ...doubtClipEndpoints,
    ...learnerEndpoints,
    ...goalEndpoints,
    ...contestEndpoints,
    ...courseListEndpoints,
    ...courseEndpoints,
    ...syllabusEndpoints,
    ...paperTestEndpoints,
    ...practiceEndpoints,
    ...practiceProgressEndpoints,
    ...feedbackEndpoints,
    ...feedEndpoints,
    ...libraryEndpoints,
    ...searchEndpoints,
    ...notificationEndpoints,
    ...profileEndpoints,
    ...creditStreakEndpoints,
    ...paymentEndpoints,
    ...hostEndpoints,
    ...playerEndpoints,
    ...classFeedbackEndpoints,
    signImages,
    ...mentoringEndpoints,
    ...openHouseEndpoints,
    ...testAttemptEndpoints,
    ...testResultEndpoints,
    ...reportEndpoints,
    ...quizHostingEndpoints,
    ...helpEndpoints,
  ],
  classServer: [
    ...notesEndpoints,
    ...handoutEndpoints,
    ...recordingEndpoints,
    ...proxyEndpoints,
    ...doubtEndpoints,
    ...replayChatEndpoints,
  ],
  supportServer: supportEndpoints,
  supportContentServer: supportContentEndpoints,
  configServer: remoteConfigEndpoints,
  experimentServer: experimentEndpoints,
  liveQuizServer: [...liveQuizEndpoints, badgesAndRating],
  batchingServer: batchingEndpoints,
  eventServer: [post('bulk/collect', null, () => ({ success: true }))],
  contentServer: [
    ...editionEndpoints,
    ...contestContentEndpoints,
    get('subscription-faqs/:kind', () => ({
      faqs: [
        { question: 'What is the premium edition?', answer: 'Small groups, a mentor and doubt solving.' },
      ],
    })),
  ],
};
