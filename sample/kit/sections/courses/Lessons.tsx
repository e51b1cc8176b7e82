/*
 * Shows the lesson card in search, in the watch history, in the library and in its plain form,
 * followed by two small stat labels. Sample lessons are fetched by index, and a second argument
 * replaces the fields that an example is about. The library example goes through the download
 * states with an otherwise equal set of props.
 */
import { KvLessonItemCard } from '@kovani/app/ui-components/composite/cards/KvLessonItemCard';
import { Stats } from '@kovani/app/ui-components/labels/Stats';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Example } from '../../Example';
import { sample } from '../../sampleModels';
import { HINDI_NAME, LONG_NAME } from '../../sampleTexts';

const MENU = [T.MANAGE_DOWNLOAD, T.SHARE, T.DELETE_DOWNLOAD];
const choose = () => {};
/**
 * The order follows the wording of the library example's title, so the two have to be changed
 * together. The values also serve as React keys and must differ from one another.
 */
const STATES = [T.QUEUED, T.DOWNLOADING, T.DOWNLOADED, T.DOWNLOAD_FAILED, T.NOT_DOWNLOADED];

/**
 * Search cards switch off both the download and the bookmark control. The third has null for
 * language, collection and video, which shows the card with little to print. In the library the
 * position in `STATES` picks the lesson: the first state uses sample 4 and the last 4 + 4 = 8,
 * clear of the plain card's 10. `Stats` is given a string once and a number once, since it takes
 * either.
 */
export function Examples() {
  return (
    <>
      <Example wide title="In search: with a long title, with hardly anything">
        <KvLessonItemCard
          isNewLessonCard
          showDownload={false}
          showBookmark={false}
          lesson={sample.lesson(0)}
        />
        <KvLessonItemCard
          isNewLessonCard
          showDownload={false}
          showBookmark={false}
          lesson={sample.lesson(1, { title: HINDI_NAME })}
        />
        <KvLessonItemCard
          isNewLessonCard
          showDownload={false}
          showBookmark={false}
          lesson={sample.lesson(2, { language: null, collection: null, video: null })}
        />
      </Example>
      <Example wide title="Watched on a day">
        <KvLessonItemCard
          isNewLessonCard
          shouldRenderDate
          lesson={sample.lesson(3, { watch_info: { updated_at: 1_760_000_000 } })}
        />
      </Example>
      <Example wide title="Library: waiting, on its way, on the phone, failed, not there">
        {STATES.map((download_state, index) => (
          <KvLessonItemCard
            key={download_state}
            isNewLessonCard
            isMyLibraryLessonCard
            showMenu
            options={MENU}
            onManageDownload={choose}
            onShare={choose}
            onDeleteDownload={choose}
            lesson={sample.lesson(4 + index, { download_state })}
          />
        ))}
      </Example>
      <Example wide title="Plain">
        <KvLessonItemCard lesson={sample.lesson(10, { title: LONG_NAME })} />
      </Example>
      <Example row title="Stats">
        <Stats stats="1.2k" statsLabel="Courses" />
        <Stats stats={4} statsLabel="Educators" />
      </Example>
    </>
  );
}
