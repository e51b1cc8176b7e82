/*
 * Shows the rows of a course schedule: classes and quizzes in their various states, for enrolled
 * learners and others. Small builders turn a rank and a set of properties into a lesson, and
 * constants such as `running` or `closedTest` supply the properties of one state. `Rows` then
 * renders a list of these lessons with settings common to the whole list. Times are reckoned from
 * the current clock, so the states do not go stale as days pass.
 */
import { CLASS_STATES } from '@kovani/app/models/course/classStates';
import { rankOf } from '@kovani/app/models/course/courseSchedule';
import type { CourseLesson } from '@kovani/app/store/slices/zelra/lessons';
import { DOWNLOAD_STATES } from '@kovani/app/theme/tokens/codes';
import { ExtendSubscriptionCard } from '@kovani/app/ui-components/composite/cards/ExtendSubscriptionCard';
import {
  type ScheduleSettings,
  ZelraCourseItemCard,
} from '@kovani/app/ui-components/composite/ZelraCourseItemCard/ZelraCourseItemCard';
import { KvView } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Example } from '../../Example';
import { HINDI_NAME, LONG_NAME } from '../../sampleTexts';

const HOUR = 3600;
/**
 * Takes an offset in seconds, negative for the past, and scales it to the milliseconds that `Date`
 * works in: `inSeconds(-900)` is fifteen minutes ago. The constants below fix their times when the
 * module loads, while calls inside `Examples` are reckoned anew on each render.
 */
const inSeconds = (seconds: number) => new Date(Date.now() + seconds * 1000).toISOString();
const author = { first_name: 'Asha', last_name: 'Menon' };
const video_url = 'https://kovani.example/class.m3u8';
const slides_pdf = { with_annotation: 'https://kovani.example/slides.pdf' };

/**
 * `live_at` and `seconds_before_live` express the same moment, here 26 hours or 93,600 seconds
 * ahead, and have to be changed together.
 */
const toCome = {
  state: CLASS_STATES.NOT_STARTED,
  live_at: inSeconds(26 * HOUR),
  seconds_before_live: 26 * HOUR,
};
/**
 * Began fifteen minutes ago. For a class that has started, the countdown stays at 0 and does not
 * go negative.
 */
const running = { state: CLASS_STATES.RUNNING, live_at: inSeconds(-900), seconds_before_live: 0 };
const over = { state: CLASS_STATES.ENDED, live_at: inSeconds(-50 * HOUR), seconds_before_live: 0 };
const recorded = { ...over, video_url, video_duration: 1.5 * HOUR, slides_pdf };

/**
 * `properties` is spread after the defaults, so a caller can replace the name or author; `item` is
 * spread beside `properties`, where download state and `value` belong. Both are typed as `object`,
 * so the compiler does not catch a misspelt field. The rank also makes the uid: rank 2 gives
 * 'CLASS2'.
 */
const lesson = (rank: number, properties: object, item: object = {}): CourseLesson => ({
  type: 'post',
  rank,
  properties: { uid: `CLASS${rank}`, name: 'Laws of motion: friction on a slope', author, ...properties },
  ...item,
});

const openTest = {
  start_time: inSeconds(-HOUR),
  seconds_before_live: 0,
  time_remaining: 0,
  quiz_over_in: HOUR,
};
/**
 * Keeps the zero countdown of the open test but moves the start to 50 hours ago and the end to 40
 * hours ago, so the test was open for ten hours.
 */
const closedTest = { ...openTest, start_time: inSeconds(-50 * HOUR), quiz_over_in: -40 * HOUR };

const quiz = (rank: number, properties: object): CourseLesson => ({
  type: 'quiz',
  rank,
  properties: {
    uid: `TEST${rank}`,
    title: 'Laws of motion: Test 4',
    duration: HOUR,
    num_questions: 20,
    ...properties,
  },
});

/**
 * Meant for the third argument of `lesson`. `centre` fills the same `value` key, so spreading both
 * into one item would keep just the later one.
 */
const practice = (status: number) => ({ value: { live_class: { practice_dpp: { status } } } });
const centre = { value: { is_offline: true, is_live_streaming_enabled: false } };
const { DOWNLOADING, DOWNLOADED } = DOWNLOAD_STATES;

/**
 * Extends the card's own settings, so that a list can take any of them and hand them on unchanged.
 */
interface RowsProps extends ScheduleSettings {
  readonly lessons: readonly CourseLesson[];
}

/**
 * Splits the lessons from the settings and repeats the settings on each card. The first card hides
 * its top line and the last its bottom line; a single lesson hides both. Keys come from `rankOf`,
 * so ranks should differ within one list, though separate lists may reuse them.
 */
const Rows = ({ lessons, ...settings }: RowsProps) => (
  <KvView>
    {lessons.map((each, index) => (
      <ZelraCourseItemCard
        key={rankOf(each)}
        {...settings}
        lesson={each}
        hideTopDividerLine={index === 0}
        hideBottomDividerLine={index === lessons.length - 1}
      />
    ))}
  </KvView>
);

const enrolled = { isEnrolled: true, isSubscribed: true, zelraUser: true } as const;

/**
 * A quiz that is done differs from a missed one by its `latest_session`; one to come is the open
 * test with its start and countdown both moved 30 hours ahead. In the last example the plan ends
 * in 20 hours and the second class starts in 26, so it falls after the end.
 * `lessonToShowExtendSubscription` has to match that lesson's uid, 'CLASS2', and would need
 * changing along with its rank.
 */
export function Examples() {
  return (
    <>
      <Example wide title="Classes, for an enrolled learner">
        <Rows
          {...enrolled}
          isBatchCourse
          lessons={[
            lesson(1, { ...recorded, has_watched: true }, { is_saved: true, download_state: DOWNLOADED }),
            lesson(
              2,
              { ...recorded, watch_time: HOUR },
              { download_state: DOWNLOADING, downloadProgress: 40 },
            ),
            lesson(3, { ...recorded, name: LONG_NAME }, practice(0)),
            lesson(4, recorded, practice(1)),
            lesson(5, over),
            lesson(6, { ...over, state: CLASS_STATES.NOT_STARTED, name: HINDI_NAME }),
            lesson(7, running),
            lesson(8, running, centre),
            lesson(9, toCome),
          ]}
        />
      </Example>
      <Example wide title="Quizzes: done, missed, open, to come">
        <Rows
          {...enrolled}
          lessons={[
            quiz(10, { ...closedTest, latest_session: { uid: 'S', score: 7 }, total_score: 10 }),
            quiz(11, closedTest),
            quiz(12, openTest),
            quiz(13, { ...openTest, start_time: inSeconds(30 * HOUR), seconds_before_live: 30 * HOUR }),
          ]}
        />
      </Example>
      <Example wide title="The other look of a test series">
        <Rows
          {...enrolled}
          isTestSeries
          isTestExperienceOptimisationExpEnabled
          lessons={[
            quiz(1, { ...closedTest, latest_session: { uid: 'S', score: 7 }, total_score: 10 }),
            quiz(2, openTest),
            quiz(3, { ...openTest, start_time: inSeconds(30 * HOUR), seconds_before_live: 30 * HOUR }),
          ]}
        />
      </Example>
      <Example wide title="For a learner who isn't enrolled">
        <Rows lessons={[lesson(1, recorded), lesson(2, running), lesson(3, toCome), quiz(4, openTest)]} />
      </Example>
      <Example title="Recorded content">
        <Rows rcMode lessons={[lesson(1, recorded), lesson(2, { ...recorded, watch_time: HOUR })]} />
      </Example>
      <Example wide title="ExtendSubscriptionCard, above the first item after the plan's end">
        <Rows
          {...enrolled}
          lessonToShowExtendSubscription="CLASS2"
          currentGoalExpiryDate={inSeconds(20 * HOUR)}
          lessons={[lesson(1, running), lesson(2, toCome)]}
        />
        <ExtendSubscriptionCard isFreeTrial expiryDate={inSeconds(20 * HOUR)} />
      </Example>
    </>
  );
}
