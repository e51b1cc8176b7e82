import { type ComponentProps, memo } from 'react';
import { Thumbnail } from '../../images/Thumbnail';
import { CoursePlaceholder } from '../../pictures/placeholders';
import { THEME_CONSTANTS as T } from '../../primitives/KvPrimitives';

/** Borderless course thumbnail with a placeholder fallback. */
export const CoursePicture = memo(function CoursePicture(props: ComponentProps<typeof Thumbnail>) {
  const { listExp, borderRadius = T.BORDER_RADIUS, style } = props;
  return (
    <Thumbnail
      placeholder={PLACEHOLDER}
      {...props}
      borderRadius={borderRadius}
      style={[!listExp && { borderWidth: 0, borderRadius }, BENEATH, style]}
    />
  );
});

/** Keeps the image below the overlays rendered after it. */
const BENEATH = { zIndex: 0 };

const PLACEHOLDER = <CoursePlaceholder />;
