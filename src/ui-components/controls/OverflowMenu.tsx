import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import type { StyleProp, TextStyle } from 'react-native';
import { Icon } from '../icons/Icon';
import { KvView, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';
import { KvModalDropdown } from './KvModalDropdown';

export interface MenuChoice {
  readonly index: number;
  readonly name: string;
}

interface Props {
  readonly labels: readonly string[];
  /** Glyph name in the app's icon font. */
  readonly icon?: KvGlyph;
  /** Applied to the icon. */
  readonly style?: StyleProp<TextStyle>;
  /** Uses the small icon, as on cards. */
  readonly isExp?: boolean;
  /** Not called when the menu is dismissed. */
  readonly onPress?: (choice: MenuChoice) => void;
  readonly testId?: string;
}

/** An icon button that opens a short menu. */
export function OverflowMenu({ labels, icon = 'more-vert', style, isExp = false, onPress, testId }: Props) {
  return (
    <KvModalDropdown
      isMenu
      options={labels}
      onSelect={(index, name) => onPress?.({ index, name })}
      testId={testId}
    >
      <KvView style={TOUCH_AREA}>
        <Icon
          kvIcon
          accessibilityLabel="More options"
          name={icon}
          size={isExp ? 'mid' : 'document_save'}
          color="heading"
          style={style}
        />
      </KvView>
    </KvModalDropdown>
  );
}

const TOUCH_AREA = {
  minWidth: T.BUTTON_HEIGHT_DEFAULT,
  height: T.BUTTON_HEIGHT_DEFAULT,
  alignItems: 'center',
  justifyContent: 'center',
} as const;
