/*
 * Fills the space its parent offers with a centred picture and message, for a recorded-lessons
 * page whose loaded list turns out empty.
 */
import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2 } from '@kovani/app/ui-components/primitives/texts';

export const NoLessons = () => (
  <KvView style={EMPTY}>
    <Picture name="noClasses" />
    <H2 text="No recorded lessons yet" />
  </KvView>
);

const EMPTY = { flex: 1, alignItems: 'center', justifyContent: 'center', gap: T.SPACING_TINY } as const;
