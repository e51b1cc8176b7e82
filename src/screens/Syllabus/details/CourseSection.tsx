/*
 * Renders a titled list of courses that starts short and can be expanded once. Pressing the button
 * reports onViewMore and sets isFull, after which the whole list is drawn and the button goes
 * away. The effect then tells the parent through onAllShown.
 */
import type { SyllabusCourseItem } from '@kovani/app/store/slices/syllabus';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { type ReactNode, useEffect, useState } from 'react';
import { SectionTitle } from './SectionTitle';

interface Props {
  readonly title: string;
  readonly courses: readonly SyllabusCourseItem[];
  /** The number shown until the section is expanded. */
  readonly shown: number;
  /**
   * Passed straight to map, so the node it returns has to carry its own key.
   */
  readonly renderCourse: (item: SyllabusCourseItem) => ReactNode;
  readonly onViewMore?: () => void;
  /** Called once all courses are rendered. */
  readonly onAllShown?: () => void;
}

/** The first few courses and a button to show the rest; renders nothing if there are none. */
export function CourseSection({ title, courses, shown, renderCourse, onViewMore, onAllShown }: Props) {
  const [isFull, setFull] = useState(false);
  // Runs after the full list has been committed, and again if onAllShown changes identity. A list
  // that fits from the start leaves isFull false and makes no call. The effect stands above the
  // early return because hooks must run on each render.
  useEffect(() => {
    if (isFull) onAllShown?.();
  }, [isFull, onAllShown]);
  if (courses.length === 0) return null;

  // With 5 courses and shown at 3 this is 2, and the button offers 2 more. With 2 courses it is
  // -1, which counts as nothing hidden: the list is drawn whole without a button.
  const hidden = isFull ? 0 : courses.length - shown;
  const showAll = () => {
    onViewMore?.();
    setFull(true);
  };
  return (
    <>
      <SectionTitle text={title} />
      {(hidden > 0 ? courses.slice(0, shown) : courses).map(renderCourse)}
      {hidden > 0 && (
        <KvView style={BUTTON}>
          <Button
            type="hollow"
            size="fullWidth"
            label={`+${formatUtils.pluralize(hidden, 'more course')}`}
            onPress={showAll}
          />
        </KvView>
      )}
    </>
  );
}

const BUTTON = {
  height: T.BUTTON_HEIGHT_DEFAULT,
  marginHorizontal: T.SPACING_SMALL,
  marginTop: T.SPACING_TINY,
};
