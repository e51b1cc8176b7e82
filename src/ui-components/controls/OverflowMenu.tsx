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
  /** A glyph of the app's own font. */
  readonly icon?: string;
  /** Of the glyph. */
  readonly style?: StyleProp<TextStyle>;
  /** Draws the glyph small, as on cards. */
  readonly isExp?: boolean;
  /** A menu that is closed without a choice calls nothing. */
  readonly onPress?: (choice: MenuChoice) => void;
  readonly testId?: string;
}

/** A glyph that opens a short menu beside it. */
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
