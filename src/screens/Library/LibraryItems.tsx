import { ANALYTICS_PROPERTY_KEYS } from '@kovani/app/analytics/propertyKeys';
import type Course from '@kovani/app/models/course/Course';
import Lesson from '@kovani/app/models/course/Lesson';
import { openInHost } from '@kovani/app/navigation/operations/opens';
import type { Navigation } from '@kovani/app/navigation/types';
import { useActions } from '@kovani/app/store/hooks';
import { type Downloadable, startDownload } from '@kovani/app/store/slices/downloads';
import {
  fetchDownloadedContent,
  type LibraryType,
  library,
  selectDownloads,
  selectLibrary,
} from '@kovani/app/store/slices/profile';
import type { RootState } from '@kovani/app/store/store';
import { type BoundActionCreators, customConnect } from '@kovani/app/store/storeHelpers';
import { CourseCard } from '@kovani/app/ui-components/composite/CourseCard/CourseCard';
import { KvLessonItemCard } from '@kovani/app/ui-components/composite/cards/KvLessonItemCard';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import {
  THEME_CONSTANTS as T,
  type ThemedProps,
  withKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { EmptyStateCard } from '@kovani/app/ui-components/status/EmptyStateCard';
import { ScreenLoader } from '@kovani/app/ui-components/status/ScreenLoader';
import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import type { Subscription } from '@kovani/platform/types';
import { Component, type ReactNode } from 'react';
import { AddToListSheet } from './AddToListSheet';
import { courseMenu, lessonMenu } from './itemMenus';
import { deleteDownload } from './libraryActions';
import { openCourse, openCourseOfLesson, openLesson } from './openItem';

interface OwnProps {
  readonly navigation: Navigation;
  readonly type: LibraryType;
  /** Hides items that are saved but not downloaded. */
  readonly showOnlyDownloads: boolean;
  /** Shows only downloads of subscription content. */
  readonly showZelraOnlyDownloads?: boolean;
  readonly renderHeader?: () => ReactNode;
}

const actions = {
  deleteDownload,
  loadLibrary: library.load,
  updateLibrary: library.update,
  refreshLibrary: library.refresh,
  loadMore: library.loadMore,
  fetchDownloadedContent,
};

type Props = OwnProps & ReturnType<typeof mapState> & BoundActionCreators<typeof actions> & ThemedProps;

interface State {
  readonly refreshing: boolean;
  /** The course for which the add-to-list sheet is open. */
  readonly selectedCourse?: Course;
}

/** Saved and downloaded courses or lessons, with their actions. */
class LibraryItemsView extends Component<Props, State> {
  override readonly state: State = { refreshing: false };

  #focusSubscription?: Subscription;

  override componentDidMount() {
    // A screen above may have replaced the stored downloads with those of the subscription only.
    this.#focusSubscription = this.props.navigation.addListener('focus', () => this.#load());
    this.#load('updateLibrary');
  }

  override componentDidUpdate({ type, showOnlyDownloads }: Readonly<Props>) {
    if (type !== this.props.type || showOnlyDownloads !== this.props.showOnlyDownloads)
      this.#load('updateLibrary');
  }

  override componentWillUnmount() {
    this.#focusSubscription?.remove();
  }

  #load(way: 'loadLibrary' | 'updateLibrary' | 'refreshLibrary' = 'loadLibrary') {
    const { type, showOnlyDownloads, showZelraOnlyDownloads, fetchDownloadedContent } = this.props;
    const downloads = fetchDownloadedContent(type, showZelraOnlyDownloads);
    return showOnlyDownloads ? downloads : this.props[way](type);
  }

  readonly #refresh = async () => {
    this.setState({ refreshing: true });
    await this.#load('refreshLibrary');
    this.setState({ refreshing: false });
  };

  readonly #loadMore = () => this.props.loadMore(this.props.type);

  // Item actions

  readonly #deleteDownload = (item: Downloadable) => this.props.deleteDownload(item);
  readonly #openCourse = (course: Course) => openCourse(this.props.navigation, course);
  readonly #addToList = (selectedCourse: Course) => this.setState({ selectedCourse });
  readonly #closeLists = () => this.setState({ selectedCourse: undefined });

  readonly #renderItem = (item: Downloadable) =>
    item instanceof Lesson ? this.#renderLesson(item) : this.#renderCourse(item);

  #renderCourse(course: Course) {
    const { showZelraOnlyDownloads } = this.props;
    return (
      <CourseCard
        isNewCourseCard
        isMyLibraryCourseCard
        isNewZelraCard
        isDownloadCourseCard={deviceUtils.isAndroid()}
        showTopologySaveButton={!showZelraOnlyDownloads}
        showMenu
        options={courseMenu(course, showZelraOnlyDownloads)}
        course={course}
        onPress={this.#openCourse}
        onAddToList={this.#addToList}
        onManageDownload={this.#openCourse}
        onShare={share}
        onDeleteDownload={this.#deleteDownload}
        onRetryDownload={startDownload}
      />
    );
  }

  #renderLesson(lesson: Lesson) {
    const { navigation } = this.props;
    return (
      <KvLessonItemCard
        isNewLessonCard
        isMyLibraryLessonCard
        showMenu
        options={lessonMenu(lesson)}
        lesson={lesson}
        onPress={() => openLesson(navigation, lesson)}
        onManageDownload={() => openCourseOfLesson(navigation, lesson)}
        onShare={share}
        onDeleteDownload={this.#deleteDownload}
        onRetryDownload={startDownload}
      />
    );
  }

  readonly #renderEmpty = () => (
    <EmptyStateCard {...(this.props.showOnlyDownloads ? NO_DOWNLOADS : NOTHING_SAVED)} />
  );

  override render() {
    const { theme, library, downloads, showOnlyDownloads, renderHeader } = this.props;
    const isLoaded = showOnlyDownloads ? downloads !== undefined : library.loaded;
    return (
      <>
        <PaginatedList
          id="library"
          paginate={showOnlyDownloads ? undefined : library}
          rows={showOnlyDownloads ? downloads : undefined}
          renderItem={this.#renderItem}
          loadMore={this.#loadMore}
          seperator
          header={renderHeader !== undefined}
          renderHeader={renderHeader}
          isInitialDataLoading={!isLoaded}
          renderLoader={renderLoader}
          renderEmpty
          renderCustomEmptyView={this.#renderEmpty}
          refreshing={this.state.refreshing}
          onRefresh={this.#refresh}
          refreshColor={theme.colors.black}
        />
        {this.state.selectedCourse && (
          <AddToListSheet course={this.state.selectedCourse} onClose={this.#closeLists} />
        )}
      </>
    );
  }
}

const renderLoader = () => <ScreenLoader />;

const NO_DOWNLOADS = {
  iconName: 'download',
  title: 'No downloads yet',
  subTitle: `Tap ${T.ICON_BOUNDARY} on a lesson to learn offline`,
} as const;
const NOTHING_SAVED = {
  iconName: 'save-outline',
  title: 'You haven’t saved any courses yet',
  subTitle: `Tap ${T.ICON_BOUNDARY} on a course to save in your library`,
} as const;

function share(item: Downloadable): void {
  const kind = item instanceof Lesson ? 'Lesson' : 'Course';
  openInHost('share', kind, item.uid ?? '', ANALYTICS_PROPERTY_KEYS.SOURCE_LIBRARY, item.permaLink, '', '');
}

const mapState = (state: RootState, { type }: OwnProps) => ({
  library: selectLibrary(state, type),
  downloads: selectDownloads(state, type),
});

const ConnectedLibraryItems = customConnect(mapState)(withKvTheme(LibraryItemsView));

export const LibraryItems = (props: OwnProps) => (
  <ConnectedLibraryItems {...props} {...useActions(actions, 'LibraryContent')} />
);
