/*
 * Shows the smaller parts around a course: grid menu items, live class cards, the download footer
 * and the action sheets. Lessons for the cards and sheets are picked from one sample schedule by
 * testing their properties, not by fixed position. Host functions are installed while the module
 * loads, before a sheet can be opened. One state value holds the name of the open sheet; a button
 * sets it, and the callback given to the sheet clears it.
 */
import ProgrammeItem from '@kovani/app/models/course/ProgrammeItem';
import { CourseActionsSheet } from '@kovani/app/screens/Courses/CourseActionsSheet';
import { DownloadProgressFooter } from '@kovani/app/screens/Courses/DownloadProgressFooter';
import { GridMenuItem, GridMenuItemWithText } from '@kovani/app/screens/Courses/GridMenuItem';
import { LessonActionsSheet } from '@kovani/app/screens/Courses/schedule/LessonActionsSheet';
import { LiveClassCard } from '@kovani/app/ui-components/composite/LiveClassCard/LiveClassCard';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { KvView } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { installHost } from '@kovani/platform/host';
import { readRecord } from '@kovani/platform/read';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import { useState } from 'react';
import { Example } from '../../Example';
import { sample } from '../../sampleModels';

const nothing = () => {};
const button = (name: string, icon: KvGlyph) => ({ name, icon, onPress: nothing });
const course = sample.programme('CRS0000001');
/**
 * The empty list stands in for a schedule without `all`, so that the searches below find nothing
 * instead of throwing.
 */
const lessons = sample.schedule('CRS0000001').all ?? [];

/**
 * Takes the first lesson whose properties pass the test and wraps its record as a live class,
 * whatever type the lesson itself has. Tests have to cope with absent fields: `Number(undefined) >
 * 0` is false, so a lesson without `seconds_before_live` is passed over.
 */
const itemOf = (place: (properties: Readonly<Record<string, unknown>>) => boolean) => {
  const { value } = readRecord(lessons.find(({ properties }) => place(properties)));
  return new ProgrammeItem({ type: 'LiveClass', data: value });
};

/**
 * Searches from the end for a lesson with a video and an even rank: rank 8 qualifies, rank 7 does
 * not. The result may be undefined, which is why the two lesson sheets check it before rendering.
 */
const recorded = lessons.findLast(({ rank, properties }) => properties.video_url && Number(rank) % 2 === 0);

/** The sheet of a lesson asks the phone for the formats of its download. */
installHost({
  Activity: { getZrnCanvasVersion: (callback) => callback(10) },
  DownloadHelper: {
    // Answers at once and with the same two formats for any lesson, since the uid is ignored.
    getDownloadOptionsForVideo: (_uid, callback) =>
      callback({
        options: [
          { resolution: 'HIGH', size: 210_000_000, file: 'high.mp4' },
          { resolution: 'LOW', size: -1, file: 'low.mp4' },
        ],
      }),
  },
});

/**
 * Replaces the version check in the 'Old app' sheet, whose other props equal those of 'Lesson'. It
 * is async because the answer is expected as a promise.
 */
const updateNeeded = async () => ({ data: { update_available: true } });

/**
 * Entries are functions, not elements, so a sheet is created when it is opened and receives the
 * callback that closes it.
 */
const sheets = {
  Course: (close: () => void) => (
    <CourseActionsSheet showModal toggleActionMenuModal={close} goalUid="" data={course} />
  ),
  Lesson: (close: () => void) =>
    recorded && (
      <LessonActionsSheet
        showModal
        lesson={recorded}
        thumbnail={course.thumbnail}
        toggleActionMenuModal={close}
      />
    ),
  'Old app': (close: () => void) =>
    recorded && (
      <LessonActionsSheet
        showModal
        lesson={recorded}
        thumbnail={course.thumbnail}
        toggleActionMenuModal={close}
        fetchIsClassVersionSupported={updateNeeded}
      />
    ),
} as const;

/**
 * Derived from the keys, so a new entry in `sheets` gets its button and becomes a valid state
 * value without further edits.
 */
type SheetName = keyof typeof sheets;

/**
 * `open` starts undefined and no sheet is mounted. Pressing 'Lesson' stores that name, the last
 * expression calls `sheets.Lesson`, and closing sets undefined again, which unmounts the sheet.
 * The cast is needed because `Object.keys` is typed as returning plain strings.
 */
export function Examples() {
  const [open, setOpen] = useState<SheetName>();
  return (
    <>
      <Example title="GridMenuItem, GridMenuItemWithText">
        <KvView style={{ flexDirection: 'row' }}>
          <GridMenuItem item={{ ...button('Updates', 'notifications'), showRedDot: true }} />
          <GridMenuItemWithText item={{ ...button('Edit review', 'star-filled'), text: 4 }} />
          <GridMenuItem item={button('Share', 'share')} />
          <GridMenuItem item={button('More', 'more-horiz')} />
        </KvView>
      </Example>
      <Example wide title="LiveClassCard: live, to come, over, as the card to resume">
        <LiveClassCard liveClass={itemOf(({ is_live }) => is_live === true)} />
        <LiveClassCard liveClass={itemOf(({ seconds_before_live }) => Number(seconds_before_live) > 0)} />
        <LiveClassCard liveClass={itemOf(({ video_url }) => Boolean(video_url))} />
        <LiveClassCard
          hideEducator
          showClassScheduleTime={false}
          liveClass={itemOf(({ video_url }) => Boolean(video_url))}
        />
      </Example>
      <Example wide title="DownloadProgressFooter">
        <DownloadProgressFooter lessons_downloaded={1} downloadedCount={4} />
      </Example>
      <Example row title="Sheets">
        {(Object.keys(sheets) as SheetName[]).map((name) => (
          <Button key={name} label={name} onPress={() => setOpen(name)} />
        ))}
      </Example>
      {open && sheets[open](() => setOpen(undefined))}
    </>
  );
}
