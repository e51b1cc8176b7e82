import { combineReducers } from 'redux';
import { defineAction } from '../../defineRequest';
import { reducerOf } from '../../sliceTools';
import { courseReducers } from './courses';
import { recordingReducers } from './recordings';
import { topicReducers } from './topics';

export * from './courses';
export * from './recordings';
export * from './topics';

/** Keeps a deep link until the syllabus tab opens it. */
export const setSyllabusDeeplinkRedirectionUrl = defineAction<string>(
  'syllabus/SET_SYLLABUS_DEEPLINK_REDIRECTION_URL',
);
export const resetSyllabusDeeplinkRedirectionUrl = defineAction(
  'syllabus/RESET_SYLLABUS_DEEPLINK_REDIRECTION_URL',
);

export const syllabusReducer = combineReducers({
  ...topicReducers,
  ...courseReducers,
  ...recordingReducers,
  redirectionUrl: reducerOf<string | null>(null, {
    ...setSyllabusDeeplinkRedirectionUrl.on((_, url) => url),
    ...resetSyllabusDeeplinkRedirectionUrl.on(() => null),
  }),
});

interface Root {
  readonly syllabus: ReturnType<typeof syllabusReducer>;
}

export const selectSyllabusRedirection = ({ syllabus }: Root) => syllabus.redirectionUrl;
