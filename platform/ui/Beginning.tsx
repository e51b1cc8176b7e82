import { type ComponentProps, type ComponentRef, useContext, useEffect, useRef } from 'react';
import { Platform, View } from 'react-native';
import { Beginnings } from './coveredProps';
import { leadFocus } from './leadFocus';

interface Props extends ComponentProps<typeof View> {
  /** What screen readers say, such as "Chemistry, question 7 of 12". Empty until it is known. */
  readonly label: string;
  /**
   * What begins here: a question, a page, a verdict. When another takes its place, that is said, too. Undefined while it is
   * only to be said, because the learner is busy.
   */
  readonly of: unknown;
  /** For what can load late: a learner who has gone on meanwhile keeps the focus. */
  readonly yields?: boolean;
  /** For a sheet or panel that slides in: Android gives screen readers no focus outside the window. */
  readonly slidesIn?: boolean;
  /** For a dialog's question. In browsers, a modal gives the focus to its first stop of the Tab key. */
  readonly isInModal?: boolean;
}

/** By then, the title of each sheet is in the window. */
const SLIDE_TIME = 250;

/** The title of what has just replaced something else. It takes the focus, so that screen readers say it and go on there. */
export function Beginning({
  label,
  of: subject,
  yields = false,
  slidesIn = false,
  isInModal,
  style,
  ...view
}: Props) {
  const ref = useRef<ComponentRef<typeof View>>(null);
  const beginnings = useContext(Beginnings);
  useEffect(() => {
    const title = ref.current;
    if (!title || !beginnings) return undefined;
    beginnings.add(title);
    return () => void beginnings.delete(title);
  }, [beginnings]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each subject is said once.
  useEffect(() => {
    const title = ref.current;
    if (!title || !label || subject === undefined) return undefined;
    const lead = () => leadFocus(title, yields);
    if (!slidesIn || Platform.OS === 'web') return lead();
    const timer = setTimeout(lead, SLIDE_TIME);
    return () => clearTimeout(timer);
  }, [subject, label !== '']);
  return (
    <View
      {...view}
      ref={ref}
      accessible
      role="heading"
      aria-label={label || undefined}
      importantForAccessibility={label ? 'auto' : 'no-hide-descendants'}
      // In a browser, moving the focus is enough, and the text would be said twice.
      aria-live={Platform.OS === 'web' ? undefined : 'polite'}
      tabIndex={isInModal && Platform.OS === 'web' ? 0 : -1}
      collapsable={false}
      style={[style, NO_RING]}
    />
  );
}

const NO_RING = { outlineWidth: 0 } as const;
