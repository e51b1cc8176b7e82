import { KvImage, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import type { ImageStyle, StyleProp } from 'react-native';

interface Props {
  readonly name: 'syllabus_bottom' | 'courses_illustration';
  readonly style: StyleProp<ImageStyle>;
}

/** An illustration from the image server, which has a variant for each theme. */
export function ServerPicture({ name, style }: Props) {
  const { dark } = useKvTheme();
  const uri = formatUtils.getImageUrl(`${name}${dark ? '_dark' : ''}.png`);
  return <KvImage aria-hidden source={{ uri }} resizeMode="contain" style={style} />;
}

/** The illustration at the bottom right of a syllabus page. */
export const SyllabusBottom = () => <ServerPicture name="syllabus_bottom" style={BOTTOM} />;

const BOTTOM = { alignSelf: 'flex-end', width: '100%', maxWidth: 480, aspectRatio: 2 } as const;
