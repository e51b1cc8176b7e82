import { ImpressionEventManager } from '@kovani/class-player/analytics/ImpressionEventManager';
import {
  segmentEventProperties as KEYS,
  lessonTypes,
  type SourceType,
  segmentEventDefaults,
  segmentEventNames,
  sourceTypes,
} from '@kovani/class-player/analytics/names/segmentNames';
import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import { MinuteOfClassHelper } from '@kovani/class-player/analytics/watchData';
import type { ClassProps } from '@kovani/class-player/session/classProps';
import { THEME } from '@kovani/class-player/theme/themes';
import { readFlag, readPath, readRecord, type UnknownRecord } from '@kovani/platform/read';

export function getSourceType(props: ClassProps): SourceType {
  if (props.isLocal) return sourceTypes.LOCAL;
  if (!props.replay) return props.isLiveMentoring ? sourceTypes.LIVE_MENTORING : sourceTypes.LIVE;
  if (props.isLiveMentoring) return sourceTypes.LIVE_MENTORING_REPLAY;
  if (props.isContest) return sourceTypes.VANTOR;
  if (props.isDoubtBrowse) return sourceTypes.DOUBT_BROWSE;
  if (props.isDoubtMode) return sourceTypes.DOUBT;
  return props.isRecordedContent ? sourceTypes.RECORDED_CONTENT : sourceTypes.REPLAY;
}

type PropertyName = keyof typeof KEYS;

const { NA } = segmentEventDefaults;

/** Builds analytics properties from a map of property names to paths in the lesson. */
function propertiesOf(
  lesson: UnknownRecord,
  paths: Readonly<Partial<Record<PropertyName, string>>>,
  fallback: string = NA,
): UnknownRecord {
  const names = Object.keys(paths) as PropertyName[];
  return Object.fromEntries(
    names.map((name) => [KEYS[name], readPath(lesson, paths[name] ?? '') ?? fallback]),
  );
}

const unknownProperties = (...names: readonly PropertyName[]): UnknownRecord =>
  Object.fromEntries(names.map((name) => [KEYS[name], NA]));

const GOAL = { GOAL_UID: 'goal_uid', GOAL_NAME: 'goal_name' } as const;

const EDUCATOR = { EDUCATOR_UID: 'author.uid', EDUCATOR_USERNAME: 'author.username' } as const;

const DOUBT = {
  DOUBT_ID: 'doubtId',
  SOLUTION_ID: 'solutionId',
  DOUBT_FLOW_TYPE: 'flowType',
  DOUBT_TYPE: 'doubtType',
  GOAL_UID: 'goalUid',
  GOAL_NAME: 'goalName',
} as const;

const classProperties = ({ userId, theme }: ClassProps, lesson: UnknownRecord): UnknownRecord => ({
  ...propertiesOf(lesson, { ...GOAL, IS_SPECIAL: 'is_special', IS_ENROLLED: 'is_course_enrolled' }),
  ...propertiesOf(lesson, { LESSON_UID: 'uid', LESSON_TITLE: 'title', ...EDUCATOR }, ''),
  [KEYS.LEARNER_UID]: userId,
  [KEYS.DARK_MODE]: theme === THEME.DARK,
});

const mentoringProperties = (lesson: UnknownRecord): UnknownRecord => ({
  ...propertiesOf(lesson, { ...GOAL, ...EDUCATOR }),
  ...unknownProperties(
    'EDUCATOR_ASSIGNED',
    'TOPIC_GROUP_UID',
    'TOPIC_GROUP_TITLE',
    'TOPIC_UID',
    'TOPIC_TITLE',
    'QMV_SESSION_TYPE',
  ),
});

/** Properties sent with every event of the session. */
function staticData(props: ClassProps, lesson: UnknownRecord, source: SourceType): UnknownRecord {
  switch (source) {
    case sourceTypes.LIVE:
    case sourceTypes.REPLAY:
      return {
        ...classProperties(props, lesson),
        [KEYS.IS_ZELRA]: true,
        ...unknownProperties('ZRN_VERSION'),
        [KEYS.SOURCE_TYPE]: 'Class',
        [KEYS.LESSON_TYPE]: lessonTypes.LIVE,
        [KEYS.IS_OFFLINE]: false,
        [KEYS.IS_OBS_CLASS]: lesson.isLlHLSEnabled ?? false,
      };
    case sourceTypes.LIVE_MENTORING:
      return {
        ...mentoringProperties(lesson),
        ...unknownProperties(
          'QMV_DATE',
          'QMV_TIME_SLOT',
          'QMV_BOOKING_TYPE',
          'QMV_SESSION_SCHEDULED_DURATION',
        ),
        [KEYS.QMV_SESSION_ID]: props.objectUid ?? NA,
        ...props.lmEventData,
      };
    case sourceTypes.LIVE_MENTORING_REPLAY:
      return mentoringProperties(lesson);
    case sourceTypes.DOUBT_BROWSE:
      return propertiesOf(lesson, DOUBT);
    case sourceTypes.DOUBT:
      return propertiesOf(lesson, { ...DOUBT, DOUBT_FEATURE_VERSION: 'featureVersion' });
    default:
      return {};
  }
}

export function startClassAnalytics(props: ClassProps, lesson: UnknownRecord): void {
  const source = getSourceType(props);
  const isClass = source === sourceTypes.LIVE || source === sourceTypes.REPLAY;
  MinuteOfClassHelper.setClassStartTime(lesson);
  SegmentEventManager.initialize(staticData(props, lesson, source), source);
  SegmentEventManager.externalEventData = props.eventData ?? {};
  ImpressionEventManager.initialize(isClass ? classProperties(props, lesson) : {});
  SegmentEventManager.sendEvent(segmentEventNames.LM_RECORDED_SESSION_VIEW, {}, [
    sourceTypes.LIVE_MENTORING_REPLAY,
  ]);
}

export function startOpenHouseAnalytics({ lessonData, user, isLocal }: UnknownRecord): void {
  const lesson = readRecord(lessonData);
  const properties = {
    ...propertiesOf(lesson, { GOAL_UID: 'goalUid', GOAL_NAME: 'goalName' }),
    ...propertiesOf(
      lesson,
      {
        LESSON_UID: 'uid',
        LESSON_TITLE: 'title',
        EDUCATOR_UID: 'educator.0.uid',
        EDUCATOR_USERNAME: 'educator.0.username',
      },
      '',
    ),
    [KEYS.LEARNER_UID]: readRecord(user).uid,
  };
  SegmentEventManager.initialize(properties, readFlag(isLocal) ? sourceTypes.LOCAL : sourceTypes.LIVE);
}
