/** GET the languages that the learner may choose, the chosen ones marked. */
export const languagePreferencePath = () => 'v1/constants/languages/?user_settings=true';
export const allLanguagesPath = () => 'v1/constants/all_languages/';
