/*
 * Draws a banner with a text and a close button inside a live region, so that assistive technology
 * can announce the notice when it appears. It has no timer and no state.
 */
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { KvTouchable, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Title } from '@kovani/app/ui-components/primitives/texts';
import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

interface Props {
  readonly text: string;
  /**
   * The close button only calls this. The banner goes away when the parent stops rendering it.
   */
  readonly onClose?: () => void;
}

/** A notice from the server. The parent decides how long it stays. */
export function ServerNotice({ text, onClose }: Props) {
  return (
    <LiveRegion style={STYLES.banner}>
      <Title text={text} style={STYLES.text} />
      <KvTouchable accessibilityLabel="Close notice" onPress={onClose} style={STYLES.close}>
        <Icon kvIcon name="close" size="mid" color="white_pure" />
      </KvTouchable>
    </LiveRegion>
  );
}

/**
 * Before scaling, one line of text takes 19 + 18 + 19 = 56, more than the 48 of the close button,
 * so the text sets the banner's height.
 */
const STYLES = {
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingLeft: T.SPACING_SMALL,
    backgroundColor: T.COLOR_SUCCESS,
  },
  text: { flex: 1, marginVertical: scaledSize(19), color: T.COLOR_WHITE, lineHeight: scaledSize(18) },
  close: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
} as const;
