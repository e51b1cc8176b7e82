/*
 * Shows one batch's recorded lessons and lets premium learners open them, while others get a bar
 * leading to the plans. On mount the screen requests the batch named in the route; the result
 * arrives through the store as chapters, which chapterRows flattens into the rows drawn by
 * #renderRow. Premium access for the page's goal steers the rest: whether a tap opens a lesson,
 * whether the chapter menu is offered and whether the bar appears.
 */
import { goalAccess } from '@kovani/app/models/goalAccess';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import {
  listAllConcepts,
  type RecordedChapter,
  selectRecordedConcepts,
} from '@kovani/app/store/slices/syllabus';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { ZelraCourseItemCard } from '@kovani/app/ui-components/composite/ZelraCourseItemCard/ZelraCourseItemCard';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readText } from '@kovani/platform/read';
import { ListWithContents } from '../ListWithContents';
import { ChapterMenu } from './ChapterMenu';
import { ChapterTitle } from './ChapterTitle';
import { type ChapterRow, chapterRows } from './chapterRows';
import { NoLessons } from './NoLessons';
import { OfferBar, offerLabel } from './workbookOffer';

/**
 * The batchUid is used both to request the chapters and to select them from the store, so the two
 * calls must keep reading the same parameter.
 */
const readParams = paramsReader('RecordedContentConcept', {
  batchUid: required(readText),
  topicGroupName: readText,
});

const SCREEN = 'RecordedContentConcept';

const actions = { listAllConcepts };

type Props = ConnectedProps<typeof mapState, typeof actions>;

/** The recorded lessons of a topic, chapter by chapter. */
class RecordedContentConcept extends BaseScreen<Props> {
  protected override readonly offlineView = false;

  protected override onScreenMount() {
    this.loadAndKeepCurrent(this.#load);
  }

  /**
   * Also handed to the failure view. It reads the route when called, not when the screen is
   * constructed.
   */
  readonly #load = () =>
    this.load(() => this.props.listAllConcepts(readParams(this.props.navigation).batchUid));

  /**
   * An empty string stands for no current goal, so the calls below can take a plain string.
   */
  get #goalUid(): string {
    return this.props.currentGoal?.uid ?? '';
  }

  /**
   * False until a user is present, so before that, lessons don't open and the offer bar is shown.
   */
  get #isPremium(): boolean {
    return this.props.user?.isSorvexAvailableInAllSubscriptionsForGoal(this.#goalUid) ?? false;
  }

  /**
   * Taps do nothing without premium access; the bar is then the way forward. updateOnReturn comes
   * before the navigation, while this screen is still in front.
   */
  readonly #openLesson = (lesson: RecordedChapter['items'][number]) => {
    if (!this.#isPremium) return;
    this.updateOnReturn();
    navigationHelper.goToZelraLesson(this.props.navigation, lesson, '', this.#goalUid, {
      throughSubscription: true,
      isRecordedContent: true,
    });
  };

  readonly #openPlans = () =>
    navigationHelper.gotoZelraSubscriptionPricing(this.props.navigation, this.#goalUid, {}, { sorvex: true });

  protected override renderScreen() {
    const { user, navigation, chapters } = this.props;
    // Missing chapters and an empty array are different cases: missing gives the loader or, after
    // a failure, the failure view, while an empty array goes on to the list and its NoLessons
    // view. Chapters are checked before the status, so a failed reload keeps the lessons already
    // in the store on display.
    if (!chapters) return this.status === 'failed' ? this.getFailureView(this.#load) : this.getLoader();

    // A single chapter needs no menu, just as chapterRows gives it no heading. With 3 chapters a
    // premium learner sees a pill reading "3 Chapters"; other learners get none, as the offer bar
    // occupies the bottom of the screen.
    const hasContents = this.#isPremium && chapters.length > 1;
    return (
      <ScreenWrapper>
        <ListWithContents
          content={chapters}
          toRows={chapterRows}
          renderItem={this.#renderRow}
          renderEmpty
          renderCustomEmptyView={NoLessons}
          contentContainerStyle={styles.page}
          pill={hasContents ? { icon: 'list1', label: `${chapters.length} Chapters` } : undefined}
          renderContents={(contents) => <ChapterMenu {...contents} chapters={chapters} />}
        />
        {!this.#isPremium && (
          <KvView style={styles.bar}>
            <OfferBar
              topicGroupName={readParams(navigation).topicGroupName}
              label={offerLabel(user, this.#goalUid)}
              onPress={this.#openPlans}
            />
          </KvView>
        )}
      </ScreenWrapper>
    );
  }

  /**
   * Sections count from 0 and headings from 1, so section 0 is shown as chapter 1. After a lesson
   * comes a short vertical line joining it to the next, or a divider if it is the last of its
   * chapter.
   */
  readonly #renderRow = (row: ChapterRow) => {
    if (row.kind === 'title') return <ChapterTitle number={row.section + 1} chapter={row.chapter} />;
    return (
      <>
        <KvView style={styles.lesson}>
          <ZelraCourseItemCard
            rcMode
            lesson={row.lesson}
            isTeskUser={goalAccess(this.props.user, this.#goalUid).isLight}
            onPress={this.#openLesson}
          />
        </KvView>
        {row.isLast ? (
          <Divider style={styles.end} />
        ) : (
          <KvView style={[styles.link, { backgroundColor: this.props.theme.colors.divider }]} />
        )}
      </>
    );
  };
}

/**
 * The offer bar is positioned over the list and takes no space in the layout. The page's bottom
 * padding of 80 equals the bar's maximum height, so the last lesson can scroll clear of it.
 */
const styles = {
  page: { paddingTop: T.SPACING_SMALL, paddingBottom: 80 },
  lesson: { marginHorizontal: T.SPACING_SMALL },
  link: { alignSelf: 'center', width: T.BORDER_WIDTH_MID, height: T.SPACING_XSMALL },
  end: { marginVertical: T.SPACING_SMALL },
  bar: { position: 'absolute', right: 0, bottom: 0, left: 0 },
} as const;

const mapState = (state: RootState, { navigation }: ScreenProps) => ({
  user: selectUser(state),
  currentGoal: selectPageGoal(state, navigation),
  chapters: selectRecordedConcepts(state, readParams(navigation).batchUid),
});

export default connectScreen(SCREEN, mapState, actions, RecordedContentConcept);
