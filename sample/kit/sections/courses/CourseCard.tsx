/*
 * Lays out the course card in the looks it takes in search, continue learning, the library, plain
 * lists and feeds. Props that cards have in common are gathered in objects that build on one
 * another, and each example adds what sets it apart. The courses come from the sample models by
 * index, with a second argument for the fields that an example needs to fix, such as progress or
 * download counters.
 */
import { CourseCard } from '@kovani/app/ui-components/composite/CourseCard/CourseCard';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Example } from '../../Example';
import { sample } from '../../sampleModels';
import { lostPicture } from '../../samplePictures';
import { HINDI_NAME, LONG_NAME, UNTOUCHED } from '../../sampleTexts';

const choose = () => {};
/**
 * The six callbacks share one empty function, so choosing an entry of a card's menu has no effect
 * here.
 */
const handlers = {
  onAddToList: choose,
  onManageDownload: choose,
  onShare: choose,
  onDeleteDownload: choose,
  onRemove: choose,
  onRemoveFromList: choose,
};
/**
 * The prop sets grow in layers: the handlers, then two flags for `row`, then three more for
 * `library`. A change to `row` therefore reaches the library cards too.
 */
const row = { ...handlers, isNewCourseCard: true, showTopologySaveButton: true } as const;
const library = { ...row, isMyLibraryCourseCard: true, isDownloadCourseCard: true, showMenu: true } as const;
const MENU = [T.ADD_TO_LIST, T.MANAGE_DOWNLOAD, T.SHARE, T.DELETE_DOWNLOAD];

/**
 * Gives the nested shape in which a course holds its progress: `under(40)` returns `{ progress: {
 * percentage: 40 } }`, ready to be spread into a course's fields.
 */
const under = (percentage: number) => ({ progress: { percentage } });

/** Lessons on the phone, on their way there, waiting and failed. */
const downloads = (loaded: number, loading = 0, queued = 0, failed = 0) => ({
  item_count: 10,
  lessons_downloaded: loaded,
  lessons_downloading: loading,
  lessons_queued: queued,
  lessons_failed_downloading: failed,
  downloadedCount: loaded + loading + queued + failed,
});

/**
 * In the library, `downloadedCount` is the sum of the four states, not just the finished lessons:
 * `downloads(3, 2, 5)` gives 3 + 2 + 5 + 0 = 10, and `downloads(8, 0, 0, 2)` also gives 10
 * although two lessons failed. The serialised counters serve as keys, so two equal sets in that
 * list would clash. The counters are spread after `UNTOUCHED` and win over any field of the same
 * name. Offsets keep the sample courses apart: 3 to 5 for continue learning, 6 to 10 for the
 * library.
 */
export function Examples() {
  return (
    <>
      <Example wide title="In search and lists">
        <CourseCard {...row} course={sample.course(0, UNTOUCHED)} />
        <CourseCard {...row} course={sample.course(1, { name: LONG_NAME, bookmarked: true })} />
        <CourseCard
          {...row}
          showMenu
          options={[T.REMOVE_FROM_LIST]}
          course={sample.course(2, {
            name: HINDI_NAME,
            bookmarked: false,
            is_saved: false,
            language_display: 'Hindi',
          })}
        />
      </Example>
      <Example wide title="Continue learning: not begun, under way, completed">
        {[0, 40, 100].map((percentage, index) => (
          <CourseCard
            key={percentage}
            {...row}
            isContinueLearningCourseCard
            isDownloadCourseCard
            showMenu
            options={[T.REMOVE]}
            course={sample.course(3 + index, {
              is_saved: index === 1,
              bookmarked: index === 1,
              ...under(percentage),
            })}
          />
        ))}
      </Example>
      <Example wide title="Library: nothing on the phone, on its way, waiting, there, failed">
        {[downloads(0), downloads(3, 2, 5), downloads(0, 0, 10), downloads(10), downloads(8, 0, 0, 2)].map(
          (counters, index) => (
            <CourseCard
              key={JSON.stringify(counters)}
              {...library}
              options={MENU}
              course={sample.course(6 + index, { ...UNTOUCHED, ...counters })}
            />
          ),
        )}
      </Example>
      <Example wide title="Plain: an educator's course, without a picture, with hardly anything">
        <CourseCard course={sample.course(11)} />
        <CourseCard hideEducator course={sample.course(12, { thumbnail: lostPicture })} />
        <CourseCard
          course={sample.course(13, {
            thumbnail: null,
            language_display: null,
            concept_topology: null,
            avg_rating: null,
            total_ratings: null,
          })}
        />
        <CourseCard type="progress" course={sample.course(14, under(65))} />
      </Example>
      <Example wide title="In a feed">
        <CourseCard showThumbnail showSaveButton course={sample.course(15, UNTOUCHED)} />
        <CourseCard showThumbnail hideSmallThumbnail course={sample.course(16, { name: LONG_NAME })} />
      </Example>
    </>
  );
}
