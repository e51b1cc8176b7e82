/*
 * Tells the learner that the applied filter matches no courses and suggests changing it.
 */
import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';

export const ChangeFiltersMessage = () => (
  <KvView style={VIEW}>
    <Picture name="noResults" size={128} />
    <P
      text="No courses available for the applied filter, please change it to see other courses."
      style={TEXT}
    />
  </KvView>
);

/**
 * Declared below the component that uses it, which works because it is read at render time, after
 * the module has loaded.
 */
const VIEW = { alignItems: 'center', gap: T.SPACING_SMALL, padding: T.SPACING_MEDIUM } as const;
const TEXT = { textAlign: 'center' } as const;
