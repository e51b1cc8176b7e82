import { KvView, THEME_CONSTANTS as T } from '../../../ui-components/KvPrimitives';
import { Picture } from '../../../ui-components/pictures/Picture';
import { H2 } from '../../../ui-components/texts';

export const NoLessons = () => (
  <KvView style={EMPTY}>
    <Picture name="noClasses" />
    <H2 text="No recorded lessons yet" />
  </KvView>
);

const EMPTY = { flex: 1, alignItems: 'center', justifyContent: 'center', gap: T.SPACING_TINY } as const;
