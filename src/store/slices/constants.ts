import { allLanguagesPath, languagePreferencePath } from '@kovani/app/services/endpoints/constants';
import { readFlag, readRecords, type UnknownRecord } from '@kovani/platform/read';
import { getRequest, reducerOf, requestFamily, successOf } from '../sliceTools';

const LOAD_LANGUAGE_PREFERENCE = requestFamily('user/LOAD_LANGUAGE_PREFERENCE');
const FETCH_ALL_LANGUAGES = requestFamily('app/FETCH_ALL_LANGUAGES');
const UPDATE_PIP_MODE = 'user/UPDATE_PIP_MODE';
const UPDATE_DARK_MODE = 'app/UPDATE_DARK_MODE';

export const getLanguages = () => getRequest(LOAD_LANGUAGE_PREFERENCE, languagePreferencePath());
export const fetchAllLanguages = () => getRequest(FETCH_ALL_LANGUAGES, allLanguagesPath());
export const setDarkMode = (darkMode: boolean) => ({ type: UPDATE_DARK_MODE, darkMode });
export const updatePipVideoMode = (isPipVideoVisible: boolean) => ({
  type: UPDATE_PIP_MODE,
  isPipVideoVisible,
});

/** App-wide state that doesn't depend on the signed-in learner. */
interface ConstantsState {
  /** The languages that the learner may choose; null until they are loaded. */
  readonly languages: readonly UnknownRecord[] | null;
  readonly allLanguages: readonly UnknownRecord[];
  /** A class is playing in picture-in-picture. */
  readonly isPipVideoVisible: boolean;
  readonly isDarkModeOn: boolean;
}

const initialState: ConstantsState = {
  languages: null,
  allLanguages: [],
  isPipVideoVisible: false,
  isDarkModeOn: false,
};

export const constantsReducer = reducerOf(initialState, {
  [successOf(LOAD_LANGUAGE_PREFERENCE)]: (state, { result }) => ({
    ...state,
    languages: readRecords(result),
  }),
  [successOf(FETCH_ALL_LANGUAGES)]: (state, { result }) => ({ ...state, allLanguages: readRecords(result) }),
  [UPDATE_PIP_MODE]: (state, action) => ({
    ...state,
    isPipVideoVisible: readFlag(action.isPipVideoVisible),
  }),
  [UPDATE_DARK_MODE]: (state, { darkMode }) => ({ ...state, isDarkModeOn: readFlag(darkMode) }),
});

interface ConstantsRootState {
  readonly constants: ConstantsState;
}

export const selectIsDarkModeOn = ({ constants }: ConstantsRootState) => constants.isDarkModeOn;
