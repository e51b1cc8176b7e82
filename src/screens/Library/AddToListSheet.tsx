/*
 * Lets the learner tick a course in or out of their created lists, or create a new list with it,
 * in one bottom sheet. `AddToListSheet` binds the store actions, `mapState` selects the lists for
 * the course, and the view gets both as props. Mounting resets and loads the lists; after that,
 * `#toggle` and `#create` make the changes and report them through one timed notice. The ticks
 * come from each list's `courseExists`, so the view keeps no copy of them.
 */
import type Course from '@kovani/app/models/course/Course';
import type CourseList from '@kovani/app/models/course/CourseList';
import { useActions } from '@kovani/app/store/hooks';
import {
  addOrRemoveCourseFromList,
  createdLists,
  createListWithCourse,
} from '@kovani/app/store/slices/profile';
import type { RootState } from '@kovani/app/store/store';
import { type BoundActionCreators, customConnect } from '@kovani/app/store/storeHelpers';
import { ThemedTextInput } from '@kovani/app/ui-components/controls/ThemedTextInput';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { CustomBottomSheet } from '@kovani/app/ui-components/overlays/CustomBottomSheet';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
  withKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Title } from '@kovani/app/ui-components/primitives/texts';
import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import { dismissKeyboard, onKeyboardChange } from '@kovani/platform/device/keyboard';
import type { Subscription } from '@kovani/platform/types';
import { Component } from 'react';
import { ActivityIndicator } from 'react-native';
import { ServerNotice } from './ServerNotice';

/**
 * In milliseconds, so a notice stays for three seconds.
 */
const NOTICE_TIME = 3000;

interface OwnProps {
  readonly course: Course;
  readonly onClose: () => void;
}

const actions = {
  addOrRemoveCourseFromList,
  createListWithCourse,
  loadLists: createdLists.load,
  loadMore: createdLists.loadMore,
  resetLists: createdLists.reset,
};

/**
 * Joins what the caller passes, the selected lists, the bound actions and the theme.
 */
type Props = OwnProps & ReturnType<typeof mapState> & BoundActionCreators<typeof actions> & ThemedProps;

interface State {
  readonly newListName: string;
  readonly isCreating: boolean;
  readonly isKeyboardOpen: boolean;
  readonly notice?: string;
}

/** Adds a course to the learner's lists or to a new one. It stays open after each change. */
class AddToListSheetView extends Component<Props, State> {
  override readonly state: State = { newListName: '', isCreating: false, isKeyboardOpen: false };

  /**
   * The subscription and the timer outlive a render, and `componentWillUnmount` has to release
   * both.
   */
  #keyboard?: Subscription;
  #noticeTimer?: ReturnType<typeof setTimeout>;

  override componentDidMount() {
    this.#keyboard = onKeyboardChange(({ visible }) => this.setState({ isKeyboardOpen: visible }));
    // Reset comes before load, so that it doesn't hit a list that is already loading. Both use the
    // course's uid, the key under which `mapState` selects the lists.
    this.props.resetLists(this.props.course.uid);
    this.props.loadLists(this.props.course.uid);
  }

  /**
   * Otherwise the keyboard listener or a pending timer would set state on a sheet that is gone.
   */
  override componentWillUnmount() {
    clearTimeout(this.#noticeTimer);
    this.#keyboard?.remove();
  }

  #showNotice(notice: string) {
    // Gives each notice its full time: with one shown at 0 ms and the next at 2000 ms, the second
    // closes at 5000 ms rather than at 3000.
    clearTimeout(this.#noticeTimer);
    this.#noticeTimer = setTimeout(this.#closeNotice, NOTICE_TIME);
    this.setState({ notice });
  }

  /**
   * Closing by hand leaves the timer running. Its later call merely clears an empty notice, and a
   * newer notice cancels it first.
   */
  readonly #closeNotice = () => this.setState({ notice: undefined });
  readonly #loadMore = () => this.props.loadMore(this.props.course.uid);

  async #toggle(list: CourseList) {
    const answer = await this.props.addOrRemoveCourseFromList(list, this.props.course.uid);
    // Without an answer no success is announced.
    if (!answer) return;
    // `list` is the row as it was tapped, so `courseExists` is taken as the state before the
    // change: true means that the course has now been removed.
    this.#showNotice(
      list.courseExists ? 'Course removed from list successfully' : 'Course added to list successfully',
    );
  }

  readonly #create = async () => {
    const { newListName, isCreating } = this.state;
    // Stops a second press from creating another list while the first request is pending.
    if (isCreating) return;
    dismissKeyboard();
    this.setState({ isCreating: true });
    // The name is trimmed only here, so `" Maths "` is sent as `"Maths"` while the input keeps
    // what was typed.
    const { isCreated, isAdded } = await this.props.createListWithCourse(
      newListName.trim(),
      this.props.course.uid,
    );
    // Cleared before the result is checked, so that the button returns when no list was created.
    // The typed name is kept in that case for another try.
    this.setState({ isCreating: false });
    if (!isCreated) return;
    this.setState({ newListName: '' });
    // The list can be created without the course being added; the notice then asks the learner to
    // tap it.
    this.#showNotice(
      isAdded ? 'Course added to list successfully' : 'List created. Tap it to add the course',
    );
  };

  override render() {
    const { notice } = this.state;
    // The lists fill the header slot and the input the footer, with any notice above the lists.
    return (
      <CustomBottomSheet
        showBottomSheet
        hideCloseButton
        shouldShowBrAfterHeader
        title="Add Course to a List"
        handleBSClose={this.props.onClose}
        header={
          <>
            {notice && <ServerNotice text={notice} onClose={this.#closeNotice} />}
            {this.#renderLists()}
          </>
        }
        footer={this.#renderNewList()}
      />
    );
  }

  #renderLists() {
    // With the keyboard open, the lists shrink to leave room for the input.
    const share = this.state.isKeyboardOpen ? 100 / 735 : 280 / 735;
    // The height scales with the screen: at 735 units it is 280, or 100 with the keyboard open; at
    // 1470 it is 560 or 200.
    return (
      <KvView style={{ height: share * deviceUtils.getScreenHeight() }}>
        <PaginatedList
          id="created_lists"
          paginate={this.props.createdLists}
          loadMore={this.#loadMore}
          renderItem={this.#renderList}
          renderEmpty
          emptyMsg="No created lists found"
        />
      </KvView>
    );
  }

  /**
   * The tick and the spoken checkbox state both come from `courseExists`, so they can't disagree.
   */
  readonly #renderList = (list: CourseList) => (
    <KvTouchable
      accessibilityRole="checkbox"
      accessibilityState={{ checked: list.courseExists }}
      onPress={() => this.#toggle(list)}
      style={ROW}
    >
      <Icon name={list.courseExists ? 'check-box' : 'check-box-outline-blank'} color="success" />
      <Title text={list.name} numberOfLines={2} ellipsizeMode="tail" style={FILLING} />
    </KvTouchable>
  );

  #renderNewList() {
    const { newListName, isCreating } = this.state;
    // The end of the row has three states: a spinner while creating, a button once the name has
    // more than spaces, and otherwise nothing. `#create` is therefore not offered for a blank
    // name.
    return (
      <KvView style={sheets(this.props.theme).newList}>
        <Icon kvIcon name="add" color="heading" />
        <ThemedTextInput
          multiline
          placeholder="Create new list"
          value={newListName}
          onChangeText={(name) => this.setState({ newListName: name })}
          style={FILLING}
        />
        {isCreating && <ActivityIndicator accessibilityLabel="Creating the list" color={T.COLOR_SUCCESS} />}
        {newListName.trim() !== '' && !isCreating && (
          <KvTouchable accessibilityLabel="Create list" onPress={this.#create} style={BUTTON}>
            <Icon kvIcon name="check" color="success" />
          </KvTouchable>
        )}
      </KvView>
    );
  }
}

/**
 * Takes the width left beside the icons, for list names and for the input.
 */
const FILLING = { flex: 1 };

const ROW = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: T.SPACING_SMALL,
  minHeight: 48,
  paddingHorizontal: T.SPACING_SMALL,
  paddingVertical: T.SPACING_TINY,
} as const;

const BUTTON = {
  width: T.BUTTON_HEIGHT_DEFAULT,
  height: T.BUTTON_HEIGHT_DEFAULT,
  alignItems: 'center',
  justifyContent: 'center',
} as const;

const sheets = themedSheets((colors) => ({
  newList: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_TINY,
    minHeight: T.SPACING_XXXLARGE,
    paddingLeft: T.SPACING_SMALL,
    paddingRight: T.SPACING_TINY,
    borderTopWidth: T.BORDER_WIDTH,
    borderTopColor: colors.divider,
  },
}));

/**
 * Uses the sheet's own `course` prop, so each course sees the lists selected for its uid.
 */
const mapState = (state: RootState, { course }: OwnProps) => ({
  createdLists: createdLists.select(state, course.uid),
});

/**
 * The connection wraps the themed view, so the lists pass through `withKvTheme` on their way to
 * the class.
 */
const ConnectedAddToListSheet = customConnect(mapState)(withKvTheme(AddToListSheetView));

/**
 * `useActions` is a hook and can't run in a class, so this function calls it and passes the
 * actions down.
 */
export const AddToListSheet = (props: OwnProps) => (
  <ConnectedAddToListSheet {...props} {...useActions(actions, 'LibraryContent')} />
);
