/*
 * Draws the body of a topic group's page under a coloured header: special kinds of practice, a
 * session to resume, then the topics. TopicList decides between content, loader and failure by
 * whether topics exist, and Topics handles the finer case in which the topics are there but the
 * special options are not. Presses go straight to the callbacks of the parent, which owns the data
 * and the loading.
 */
import type { PracticeSession } from '@kovani/app/models/practice/session';
import type { PracticeOptions, PracticeTopic } from '@kovani/app/models/practice/topics';
import { HeaderIcon } from '@kovani/app/screen-frame/headers/HeaderIcon';
import { SectionHeading } from '@kovani/app/ui-components/composite/SectionHeading';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { MissingBlocks } from '@kovani/app/ui-components/lists/ListEnds';
import {
  type EventRedirection,
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { HeadingAppbar, P } from '@kovani/app/ui-components/primitives/texts';
import { FailureView } from '@kovani/app/ui-components/status/FailureView';
import { ScreenLoader } from '@kovani/app/ui-components/status/ScreenLoader';
import { Spinner } from '@kovani/app/ui-components/status/Spinner';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { Fragment, memo } from 'react';
import { PracticeTopologyItem } from './PracticeTopologyItem';
import { ResumePracticeCard } from './ResumePracticeCard';
import { getSpecialPracticeData, isTopicLocked, listedTopics, type PracticeItem } from './topicItems';

interface Props {
  readonly group: { readonly uid: string; readonly name: string };
  readonly color: string;
  readonly isGtpGoal: boolean;
  readonly isSubscribed: boolean;
  /**
   * Undefined means not loaded yet or failed, and isLoading tells the two apart. An empty array
   * counts as loaded and leads to the text about coming questions.
   */
  readonly topics: readonly PracticeTopic[] | undefined;
  /**
   * Also undefined for learners without a subscription, so its absence alone does not mean a
   * failure.
   */
  readonly options: PracticeOptions | undefined;
  /** The goal's unfinished session; offered if it belongs to this group. */
  readonly activeSession: PracticeSession | undefined;
  readonly isLoading: boolean;
  readonly onBack: () => void;
  readonly onRetry: () => void;
  readonly onStartPress: (topic: PracticeTopic) => void;
  readonly onSpecialPress: (item: PracticeItem) => void;
  readonly onLockPress: () => void;
  readonly onResumePress: (session: PracticeSession) => void;
  readonly handleEvent: EventRedirection;
}

function Topics({ topics, ...props }: Props & { readonly topics: readonly PracticeTopic[] }) {
  const { group, color, isGtpGoal, isSubscribed, activeSession, handleEvent } = props;
  // The filtered list is used for the rows and for the choice between heading and empty text. The
  // unfiltered topics are still needed below, to place the active session.
  const listed = listedTopics(topics, isGtpGoal);
  // Missing options matter to subscribers only. They show a spinner in the coloured block during a
  // load, and a retry below it once the load is over.
  const isMissing = isSubscribed && !props.options;
  // The active session may belong to the group, a topic or a concept, so all three levels are
  // gathered. A group g with topics a and b, where a has the concepts a1 and a2, gives g, a, b,
  // a1, a2. A session of another group matches none of them, and its card is left out.
  const places = [group, ...topics, ...topics.flatMap((topic) => topic.sub_sections)];
  return (
    <KvScrollView>
      <KvView style={{ backgroundColor: color }}>
        {isMissing && props.isLoading && (
          <KvView style={styles.options}>
            <Spinner color={T.COLOR_WHITE} />
          </KvView>
        )}
        {getSpecialPracticeData(props.options).map((item, index) => (
          <Fragment key={item.type}>
            <KvView style={styles.line} />
            <PracticeTopologyItem
              headerItem
              item={item}
              index={index}
              themeColor="rgba(0, 0, 0, 0.3)"
              onStartPress={props.onSpecialPress}
              handleEvent={handleEvent}
            />
          </Fragment>
        ))}
      </KvView>
      {isMissing && !props.isLoading && <MissingBlocks onRetry={props.onRetry} />}
      {activeSession && places.some(({ uid }) => uid === activeSession.topology.uid) && (
        <>
          <SectionHeading text="Practice next" />
          <ResumePracticeCard data={activeSession} onPress={props.onResumePress} />
        </>
      )}
      {listed.length > 0 ? (
        <SectionHeading text="Topics" />
      ) : (
        <P text="Questions on these topics are coming soon." style={styles.empty} />
      )}
      {listed.map((topic, index) => (
        <Fragment key={topic.uid}>
          {index > 0 && <Divider style={styles.divider} />}
          <PracticeTopologyItem
            item={topic}
            index={index}
            themeColor={color}
            isLocked={isTopicLocked(topic, isSubscribed)}
            isFreeUser={!isSubscribed}
            subSystemText={
              isGtpGoal && topic.sub_sections.length > 0
                ? formatUtils.pluralize(topic.sub_sections.length, 'sub-system')
                : undefined
            }
            onStartPress={props.onStartPress}
            onLockPress={props.onLockPress}
            handleEvent={handleEvent}
          />
        </Fragment>
      ))}
    </KvScrollView>
  );
}

export const TopicList = memo(function TopicList(props: Props) {
  const { topics, isLoading } = props;
  // Used only while there are no topics. During a later reload the old topics stay on the page,
  // and a failed reload does not replace them with the failure view.
  const waiting = isLoading ? <ScreenLoader /> : <FailureView onRetry={props.onRetry} />;
  return (
    <>
      <KvView style={[styles.header, { backgroundColor: props.color }]}>
        <HeaderIcon iconName="arrow-back" iconColor="white_pure" onPress={props.onBack} />
        <HeadingAppbar isPageTitle text={props.group.name} numberOfLines={1} style={styles.title} />
      </KvView>
      {topics ? <Topics {...props} topics={topics} /> : waiting}
    </>
  );
});

/**
 * The lines above the special rows are faint white for the coloured block, while the plain topics
 * are parted by Divider.
 */
const styles = {
  header: { flexDirection: 'row', alignItems: 'center', height: 56, paddingRight: T.SPACING_SMALL },
  title: { color: T.COLOR_WHITE },
  line: { height: 1, marginHorizontal: T.SPACING_SMALL, backgroundColor: T.COLOR_WHITE, opacity: 0.2 },
  /** The usual height of the kinds of practice that are still loading, so that they don't push the topics down. */
  options: { height: scaledSize(211), justifyContent: 'center' },
  divider: { marginHorizontal: T.SPACING_SMALL },
  empty: { margin: T.SPACING_LARGE, textAlign: 'center' },
} as const;
