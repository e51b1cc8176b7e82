import ClassItem from '@kovani/app/models/ClassItem';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { BaseScreenProps } from '@kovani/app/screen-frame/BaseScreen';
import { fetchClassInfo, fetchLiveClassInfo } from '@kovani/app/store/slices/zelra';
import {
  type BoundActionCreators,
  custombindActionCreators,
  customConnect,
} from '@kovani/app/store/storeHelpers';
import { withKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { getAppropriateParams } from '@kovani/app/utils/getAppropriateParams';
import { readFlag, readPath, readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import { RedirectScreen } from './RedirectScreen';
import { readJsonParam } from './readJsonParam';

const actions = { fetchClassInfo, fetchLiveClassInfo };

type Props = BaseScreenProps & BoundActionCreators<typeof actions>;

/** Opens a class in the player. */
class ClassDeeplinkRedirectionScreen extends RedirectScreen<Props> {
  protected override async redirect() {
    const { navigation } = this.props;
    const params = getAppropriateParams(this.props) ?? {};
    const metadata = readJsonParam(params.liveClassMetaData);
    if (!metadata) return this.giveUp();
    const uid = readText(params.uid);
    const [record, info] = await this.awaited(
      Promise.all([
        this.findClass(uid, params.live_class_details, readText(metadata.sourceScreen)),
        this.props.fetchClassInfo(uid),
      ]),
    );
    if (!record?.uid) return this.giveUp();
    const item = lessonItem(record, metadata, readPath(info, 'result.llhls.is_enabled'));
    const { programme_uid, goal_uid } = item.properties;
    return navigationHelper.goToZelraLesson(
      navigation,
      item,
      readText(programme_uid),
      readText(goal_uid),
      false,
      false,
      readFlag(metadata.isRecordedContent),
      true,
      true,
    );
  }

  /** The host app may hand over the class that it holds; "default" says that it has none. */
  private async findClass(uid: string, given: unknown, sourceScreen: string): Promise<UnknownRecord | null> {
    if (given && given !== 'default') return readJsonParam(given);
    const answer = await this.props.fetchLiveClassInfo(uid, sourceScreen);
    return answer ? readRecord(answer.result) : null;
  }
}

/** The class as a card would hand it to the player, with what the link says of its place. */
function lessonItem(record: UnknownRecord, metadata: UnknownRecord, isLlHLSEnabled: unknown) {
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
    isLlHLSEnabled,
  };
}

export default customConnect(
  null,
  (dispatch) => custombindActionCreators(actions, dispatch, 'ClassDeeplinkRedirectionScreen'),
  'ClassDeeplinkRedirectionScreen',
)(withKvTheme(ClassDeeplinkRedirectionScreen));
