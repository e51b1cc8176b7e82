import ClassItem from '@kovani/app/models/course/ClassItem';
import { isLowLatency } from '@kovani/app/models/course/isLowLatency';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { returnToClass } from '@kovani/app/navigation/openClass';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { selectUser, type UserRootState } from '@kovani/app/store/slices/user';
import { fetchClassInfo, fetchLiveClassInfo } from '@kovani/app/store/slices/zelra';
import { quietly } from '@kovani/app/store/storeHelpers';
import { DOWNLOAD_STATES } from '@kovani/app/theme/tokens/codes';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Spinner } from '@kovani/app/ui-components/status/Spinner';
import { prepareClass } from '@kovani/class-player';
import { readAccessToken } from '@kovani/platform/host/accessToken';
import { nativeHelper } from '@kovani/platform/host/nativeHelper';
import { readFlag, readRecord, readRecords, readText, type UnknownRecord } from '@kovani/platform/read';
import { RedirectScreen } from './RedirectScreen';
import { readJsonParam } from './readJsonParam';

const readParams = paramsReader('ClassDeeplinkRedirectionScreen', {
  liveClassMetaData: readJsonParam,
  uid: readText,
});

const actions = {
  /** Only says which stream to play. */
  fetchClassInfo: (uid: string) => quietly(fetchClassInfo(uid)),
  fetchLiveClassInfo: (uid: string, sourceScreen: string) => quietly(fetchLiveClassInfo(uid, sourceScreen)),
};

type Props = ConnectedProps<typeof mapState, typeof actions>;

/** Opens a class in the player. */
class ClassDeeplinkRedirectionScreen extends RedirectScreen<Props> {
  protected override async redirect() {
    const { navigation } = this.props;
    const params = readParams(this.props.navigation);
    const metadata = params.liveClassMetaData;
    if (!metadata) return this.giveUp();
    const uid = params.uid;
    if (!metadata.slideUid && !metadata.jumpToSyncEventId && returnToClass(navigation, uid)) return true;
    prepareClass(uid, { userId: this.props.user?.uid || '', accessToken: readAccessToken() });
    const { record, info } = await this.whileMounted(() => {
      const requested = this.#fetchClass(uid, readText(metadata.sourceScreen));
      const downloaded = findDownloadedClass(uid).then((found) =>
        found ? { record: found, info: undefined } : requested,
      );
      // Neither the service nor the host keeps the other's answer waiting.
      return Promise.race([downloaded, requested.then((found) => (found.record ? found : downloaded))]);
    });
    if (!record) return this.giveUpRequest();
    const item = lessonItem({ ...record, uid }, metadata, readRecord(info));
    const { programme_uid, goal_uid } = item.properties;
    return navigationHelper.goToZelraLesson(navigation, item, readText(programme_uid), readText(goal_uid), {
      isFromLink: true,
      isRecordedContent: readFlag(metadata.isRecordedContent),
      replace: true,
    });
  }

  protected override renderSpinner() {
    const { dark, colors } = this.props.theme;
    const backgroundColor = dark ? T.COLOR_BASE_0_DARK : T.COLOR_WHITE;
    return (
      <ScreenWrapper hideToolbar style={{ justifyContent: 'center', backgroundColor }}>
        <Spinner size={48} color={colors.heading} />
      </ScreenWrapper>
    );
  }

  /**
   * Links can also carry a class record. It isn't used, since anybody can write a link with another title or documents.
   * Undefined if the request failed.
   */
  async #fetchClass(uid: string, sourceScreen: string) {
    const [response, info] = await Promise.all([
      this.props.fetchLiveClassInfo(uid, sourceScreen),
      this.props.fetchClassInfo(uid),
    ]);
    return { record: response?.data, info: info?.data };
  }
}

/** The phone keeps the record of a downloaded class, which is all that is needed to play it. */
async function findDownloadedClass(uid: string): Promise<UnknownRecord | undefined> {
  let found: unknown;
  await nativeHelper.getDownloadedLessons(true, (entries) => {
    found = entries;
  });
  return readRecords(found)
    .map((entry) => ({ ...entry, ...readRecord(entry.object) }))
    .find((record) => record.uid === uid && record.download_state === DOWNLOAD_STATES.DOWNLOADED);
}

/** Builds the item that a card would pass to the player, plus the link's metadata. */
function lessonItem(record: UnknownRecord, metadata: UnknownRecord, info: UnknownRecord) {
  const { properties } = new ClassItem(record);
  const live = properties.video_url ? {} : readRecord(record.live_class);
  return {
    ...metadata,
    liveClassClickSource: metadata.clickSource,
    properties: { ...properties, ...live },
    is_course_enrolled: record.is_enrolled,
    is_saved: record.is_saved,
    programme_type: properties.programme_type,
    goal_uid: properties.goal_uid,
    goal_name: properties.goal_name,
    isLlHLSEnabled: isLowLatency(info),
  };
}

const mapState = (state: UserRootState) => ({ user: selectUser(state) });

export default connectScreen(
  'ClassDeeplinkRedirectionScreen',
  mapState,
  actions,
  ClassDeeplinkRedirectionScreen,
);
