/*
 * Keeps app-wide settings: two language lists that requests fill, and two switches that plain
 * actions set. Each handler copies the state and replaces one field, so the others survive. Only
 * successful loads are handled, so a failed one leaves its list as it was.
 */
import { allLanguagesPath, languagePreferencePath } from '@kovani/app/services/endpoints/constants';
import { readRecords, type UnknownRecord } from '@kovani/platform/read';
import { defineAction, defineRequest } from '../defineRequest';
import { reducerOf } from '../sliceTools';

export const getLanguages = defineRequest('user/LOAD_LANGUAGE_PREFERENCE', {
  url: () => languagePreferencePath(),
  read: readRecords,
});
export const fetchAllLanguages = defineRequest('app/FETCH_ALL_LANGUAGES', {
  url: () => allLanguagesPath(),
  read: readRecords,
});
export const setDarkMode = defineAction<boolean>('app/UPDATE_DARK_MODE');
export const updatePipVideoMode = defineAction<boolean>('user/UPDATE_PIP_MODE');

/** App-wide state that doesn't depend on the signed-in learner. */
interface ConstantsState {
  /** The languages that the learner may choose; null until they are loaded. */
  readonly languages: readonly UnknownRecord[] | null;
  /**
   * Starts empty instead of null, so an empty list can also mean that nothing has loaded yet.
   */
  readonly allLanguages: readonly UnknownRecord[];
  /** A class is playing in picture-in-picture. */
  readonly isPipVideoVisible: boolean;
  readonly isDarkModeOn: boolean;
}

export const constantsReducer = reducerOf<ConstantsState>(
  { languages: null, allLanguages: [], isPipVideoVisible: false, isDarkModeOn: false },
  {
    ...getLanguages.on({ success: (state, _params, languages) => ({ ...state, languages }) }),
    ...fetchAllLanguages.on({ success: (state, _params, allLanguages) => ({ ...state, allLanguages }) }),
    ...updatePipVideoMode.on((state, isPipVideoVisible) => ({ ...state, isPipVideoVisible })),
    ...setDarkMode.on((state, isDarkModeOn) => ({ ...state, isDarkModeOn })),
  },
);

/**
 * The selectors ask for just this part of the root state, so any store that mounts the slice under
 * constants fits.
 */
interface ConstantsRootState {
  readonly constants: ConstantsState;
}

export const selectAllLanguages = ({ constants }: ConstantsRootState) => constants.allLanguages;
export const selectIsDarkModeOn = ({ constants }: ConstantsRootState) => constants.isDarkModeOn;
