import { KvView, THEME_CONSTANTS as T } from '../../../ui-components/KvPrimitives';
import { Picture } from '../../../ui-components/pictures/Picture';
import { P } from '../../../ui-components/texts';

export const ChangeFiltersMessage = () => (
  <KvView style={VIEW}>
    <Picture name="noResults" size={128} />
    <P
      text="No courses available for the applied filter, please change it to see other courses."
      style={TEXT}
    />
  </KvView>
);

const VIEW = { alignItems: 'center', gap: T.SPACING_SMALL, padding: T.SPACING_MEDIUM } as const;
const TEXT = { textAlign: 'center' } as const;
