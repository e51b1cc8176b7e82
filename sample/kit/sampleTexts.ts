export const LONG_NAME =
  'Everything about Electrostatics for Learners Who Begin Late and Still Want to Finish the Whole Syllabus';
export const HINDI_NAME = 'जीव विज्ञान: कोशिका की संरचना और कार्य, सम्पूर्ण पाठ्यक्रम हिंदी में उदाहरणों के साथ';

/** A free course of which the learner has neither saved nor watched anything. */
export const UNTOUCHED = { bookmarked: false, is_saved: false, progress: null };
