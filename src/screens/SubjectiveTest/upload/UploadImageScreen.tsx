import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvImage,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Span } from '@kovani/app/ui-components/primitives/texts';
import { Notice } from '@kovani/app/ui-components/status/Notice';
import { deleteFile } from '@kovani/platform/files/localFiles';
import { endPick } from '@kovani/platform/media/imagePicker';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { FlatList } from 'react-native';
import { TwoActionBottomSheet } from '../dialogs';
import { HandInScreen, type HandInState, handInActions } from './HandInScreen';
import { imagePickerHelper, type PickedImage } from './imagePickerHelper';
import { keepPhotos, keptPhotos, pickPurpose } from './keptPhotos';
import { UploadProgress } from './UploadProgress';

interface State extends HandInState {
  readonly imageUriList: readonly string[];
  readonly isCapturing: boolean;
  /** What the learner is asked to confirm: handing in, or deleting a page. */
  readonly question?: 'handIn' | { readonly deletes: string };
}

class UploadImageScreen extends HandInScreen<State> {
  /** A photo may still be coming from before Android ended the app. */
  override state: State = { imageUriList: [], isCapturing: true };
  /** Public URLs by local URL, so that a retry sends only what is missing. */
  readonly #uploaded = new Map<string, string>();
  /** What the learner has agreed to hand in, so that a retry doesn't ask again. */
  #confirmed?: readonly string[];

  get #isHandingIn() {
    return this.isSending || this.state.submission === 'uploading';
  }

  get #canSubmit() {
    return this.state.imageUriList.length > 0 && !this.#isHandingIn && !this.state.isCapturing;
  }

  protected override onScreenMount() {
    super.onScreenMount();
    this.props.navigation.setParams({ submitClick: this.#submit });
    this.whenResolved(keptPhotos(this.sessionUid), (kept) =>
      this.setState(({ imageUriList }) => ({ imageUriList: [...kept, ...imageUriList] })),
    );
    imagePickerHelper.resume(pickPurpose(this.sessionUid)).then(this.#list);
  }

  override componentDidUpdate(_previous: unknown, before: State) {
    const { navigation } = this.props;
    const { imageUriList } = this.state;
    if (imageUriList !== before.imageUriList) keepPhotos(this.sessionUid, imageUriList);
    if (navigation.state.params.enable !== this.#canSubmit) navigation.setParams({ enable: this.#canSubmit });
  }

  async #pickPhoto(useCamera: boolean) {
    if (this.state.isCapturing || this.#isHandingIn) return;
    this.setState({ isCapturing: true });
    const purpose = pickPurpose(this.sessionUid);
    // The phone remembers one photo until it is listed, and this one may have found no room when the page opened.
    const found = await imagePickerHelper.resume(purpose);
    if (found.uri || found.error) await this.#list(found);
    if (found.error || this.hasLeft) return;
    this.setState({ isCapturing: true });
    imagePickerHelper.pickAndCrop(useCamera, undefined, undefined, purpose).then(this.#list);
  }

  readonly #list = async ({ uri, error }: PickedImage) => {
    if (this.hasLeft) {
      // The page resumes the pick when it opens again.
      if (uri) deleteFile(uri);
      return;
    }
    if (error && !error.isCancelled) this.props.raiseError(error.readableMessage);
    if (uri) {
      this.setState(({ imageUriList }) => ({ imageUriList: [...imageUriList, uri] }));
      // Before this, the next pick would list the photo again.
      await endPick(pickPurpose(this.sessionUid));
    }
    this.setState({ isCapturing: false });
  };

  #delete(uri: string) {
    if (this.#isHandingIn) return;
    this.setState(({ imageUriList }) => ({ imageUriList: imageUriList.filter((other) => other !== uri) }));
    deleteFile(uri);
  }

  async #uploadAll() {
    const urls: string[] = [];
    for (const uri of this.state.imageUriList) {
      const url =
        this.#uploaded.get(uri) ??
        (await this.upload((signal) => this.props.uploadAnswerPhoto(this.sessionUid, uri, { signal })));
      if (!url) return undefined;
      this.#uploaded.set(uri, url);
      urls.push(url);
    }
    return urls;
  }

  readonly #submit = () => {
    if (!this.#canSubmit) return;
    if (this.#confirmed === this.state.imageUriList) this.#handIn();
    else this.setState({ question: 'handIn' });
  };

  readonly #handIn = () => {
    this.#confirmed = this.state.imageUriList;
    this.submit(() => this.#uploadAll());
  };

  readonly #renderPhoto = ({ item: uri, index }: { item: string; index: number }) => {
    const styles = sheets(this.props.theme);
    return (
      <KvView>
        <KvTouchable
          aria-label={`Page ${index + 1}`}
          onPress={() =>
            navigationHelper.goToImageScreen(this.props.navigation, uri, {
              enablePinchToZoom: true,
              imageFullSize: true,
            })
          }
        >
          <KvImage source={{ uri }} resizeMethod="resize" resizeMode="cover" style={styles.photo} />
        </KvTouchable>
        <KvView style={[styles.badge, styles.number]}>
          <Span bold color="white_pure" text={index + 1} />
        </KvView>
        <KvTouchable
          aria-label={`Delete page ${index + 1}`}
          hitSlop={T.SPACING_TINY}
          style={[styles.badge, styles.delete]}
          onPress={() => this.#isHandingIn || this.setState({ question: { deletes: uri } })}
        >
          <Icon kvIcon name="delete" size="mid" color="white_pure" />
        </KvTouchable>
      </KvView>
    );
  };

  #renderQuestion(question: NonNullable<State['question']>) {
    const { imageUriList } = this.state;
    const count = imageUriList.length;
    const onClose = () => this.setState({ question: undefined });
    if (question === 'handIn') {
      return (
        <TwoActionBottomSheet
          header={`Hand in ${count === 1 ? '1 page' : `${count} pages`}?`}
          subheader="You can't add more later."
          positiveText="Hand in"
          negativeText="Not yet"
          onPositivePress={this.#handIn}
          onClose={onClose}
        />
      );
    }
    return (
      <TwoActionBottomSheet
        isDestructive
        header={`Delete page ${imageUriList.indexOf(question.deletes) + 1}?`}
        subheader="The photo will be lost."
        positiveText="Delete"
        negativeText="Keep"
        onPositivePress={() => this.whenChangeable(() => this.#delete(question.deletes))}
        onClose={onClose}
      />
    );
  }

  protected override renderScreen() {
    const { theme } = this.props;
    const styles = sheets(theme);
    const { imageUriList, submission, restart, question } = this.state;
    return (
      <ScreenWrapper>
        {imageUriList.length > 0 ? (
          <FlatList
            data={imageUriList}
            numColumns={2}
            keyExtractor={(uri) => uri}
            renderItem={this.#renderPhoto}
            initialNumToRender={3}
            windowSize={2}
            columnWrapperStyle={styles.row}
            contentContainerStyle={styles.grid}
          />
        ) : (
          <Notice
            picture="notes"
            title="You have no uploaded answers"
            subTitle="Your uploaded answers will appear here"
          />
        )}
        <KvView style={styles.sources}>
          <KvTouchable
            aria-label="Choose from gallery"
            style={[styles.source, styles.gallery]}
            onPress={() => this.whenChangeable(() => this.#pickPhoto(false))}
          >
            <Icon name="photo-library" color="success" />
          </KvTouchable>
          <KvTouchable
            aria-label="Take a photo"
            style={[styles.source, styles.camera]}
            onPress={() => this.whenChangeable(() => this.#pickPhoto(true))}
          >
            <Icon name="photo-camera" color={theme.colors.onAccent} />
          </KvTouchable>
        </KvView>
        {(submission === 'uploading' || submission === 'sending') && <UploadProgress onRestart={restart} />}
        {question && this.#renderQuestion(question)}
        {this.renderSuccess()}
      </ScreenWrapper>
    );
  }
}

const sheets = themedSheets((colors) => ({
  grid: { gap: T.SPACING_SMALL, padding: T.SPACING_SMALL, paddingBottom: 96 },
  row: { gap: T.SPACING_SMALL },
  photo: {
    width: (T.SCREEN_WIDTH - 3 * T.SPACING_SMALL) / 2,
    height: scaledSize(250),
    borderRadius: T.BORDER_RADIUS_BIG,
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.border,
    backgroundColor: colors.cardBgV1,
  },
  badge: {
    position: 'absolute',
    top: T.SPACING_TINY,
    width: 28,
    height: 28,
    borderRadius: 14,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.blackAlphaHalf,
  },
  number: { left: T.SPACING_TINY },
  delete: { right: T.SPACING_TINY },
  sources: {
    position: 'absolute',
    right: T.SPACING_SMALL,
    bottom: T.SPACING_MEDIUM,
    flexDirection: 'row',
    gap: T.SPACING_SMALL,
  },
  source: { width: 56, height: 56, borderRadius: 28, alignItems: 'center', justifyContent: 'center' },
  gallery: { borderWidth: T.BORDER_WIDTH, borderColor: colors.success, backgroundColor: colors.cardBg },
  camera: { backgroundColor: colors.success },
}));

export default connectScreen('UploadImageScreen', null, handInActions, UploadImageScreen);
