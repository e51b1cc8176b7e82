/*
 * Provides the link that opens the calculator and the sheet that shows it over the test. The
 * parent owns the open state through showCalc; the sheet itself remembers only whether it has ever
 * been shown. Closing therefore hides the sheet instead of removing it.
 */
import { SCIENTIFIC_CALC } from '@kovani/app/models/quiz/Quiz';
import { lightTheme } from '@kovani/app/theme/KvTheme';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvStyleSheet,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, H3 } from '@kovani/app/ui-components/primitives/texts';
import { useBackKey } from '@kovani/platform/device/useBackKey';
import { settings } from '@kovani/platform/settings';
import { useState } from 'react';
import { CalculatorPage } from './CalculatorPage';

/**
 * Any type other than the scientific one gets the plain name.
 */
export const calculatorName = (type: number) =>
  type === SCIENTIFIC_CALC ? 'Scientific calculator' : 'Calculator';

export function CalculatorLink({ onPress }: { readonly onPress: () => void }) {
  const { success } = useKvTheme().colors;
  return (
    <KvTouchable style={STYLES.link} onPress={onPress}>
      <Icon name="calculate" color="success" />
      <H3 text="Use Calculator" style={{ color: success }} />
    </KvTouchable>
  );
}

interface Props {
  readonly type: number;
  readonly showCalc: boolean;
  readonly onClose: () => void;
}

/** The web site's calculator. It loads when first shown and then stays mounted, to keep what was typed. */
export function CalculatorBottomSheet({ type, showCalc, onClose }: Props) {
  const [wasShown, setWasShown] = useState(showCalc);
  // Setting state while rendering makes React render again at once, before the children. The check
  // of wasShown is needed, or this would loop for ever.
  if (showCalc && !wasShown) setWasShown(true);

  // Stands above the early return because hooks must run in the same order on every render.
  useBackKey(onClose, showCalc);

  if (!wasShown) return null;
  // Hiding sets the height to 0 and leaves the page mounted. The hidden style must come after
  // layer to override its full height, and aria-hidden keeps the closed sheet from screen readers.
  return (
    <KvView aria-hidden={!showCalc} style={[STYLES.layer, !showCalc && STYLES.hidden]}>
      <KvView style={STYLES.panel}>
        <KvView style={STYLES.header}>
          <H2 text={calculatorName(type)} style={STYLES.title} />
          <KvTouchable aria-label="Close" style={STYLES.close} onPress={onClose}>
            <Icon name="close" color={heading} />
          </KvTouchable>
        </KvView>
        <CalculatorPage
          url={`${settings.calculatorPage}?scientific=${type === SCIENTIFIC_CALC}&in_app=true&inside_app=true`}
        />
      </KvView>
    </KvView>
  );
}

// The page is light in both themes.
const { heading, bgV1 } = lightTheme.colors;

/**
 * The components read these styles and the two colours only when they render, after the module has
 * loaded, so they may be declared below them.
 */
const STYLES = KvStyleSheet.create({
  link: {
    flexDirection: 'row',
    alignSelf: 'center',
    alignItems: 'center',
    gap: T.SPACING_TINY,
    padding: T.SPACING_SMALL,
  },
  layer: {
    position: 'absolute',
    bottom: 0,
    width: '100%',
    height: '100%',
    justifyContent: 'flex-end',
    overflow: 'hidden',
    backgroundColor: 'rgba(0,0,0,0.6)',
  },
  hidden: { height: 0 },
  panel: { height: '80%', backgroundColor: bgV1 },
  header: { flexDirection: 'row', alignItems: 'center', paddingLeft: T.SPACING_SMALL },
  title: { flex: 1, color: heading },
  close: { padding: T.SPACING_SMALL },
});
