/*
 * Holds the label, colour and optional font glyph of each share target and draws the target's
 * round mark. A target with a glyph goes through Icon, one without through an SVG drawing looked
 * up by the same name.
 */
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import type { ReactNode } from 'react';
import Svg, { Circle, Path, Rect } from 'react-native-svg';
import { Icon } from '../icons/Icon';
import { KvView, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';

interface Target {
  readonly label: string;
  readonly color: string;
  /** Glyph name in the app's icon font; targets without one are drawn here. */
  readonly glyph?: KvGlyph;
}

/**
 * The satisfies check validates each entry, while as const keeps the exact keys from which
 * ShareTarget is derived. A new target without a glyph also needs an entry in DRAWINGS, or its
 * circle stays empty; the compiler doesn't report that.
 */
export const SHARE_TARGETS = {
  whatsapp: { label: 'WhatsApp', color: T.WHATSAPP_COLOR, glyph: 'whatsapp' },
  facebook: { label: 'Facebook', color: T.FB_COLOR },
  twitter: { label: 'Twitter', color: '#39424A' },
  instagram: { label: 'Instagram', color: '#C9346F' },
  more: { label: 'More', color: T.COLOR_GREY_V6, glyph: 'more-horiz' },
} as const satisfies Record<string, Target>;

type ShareTarget = keyof typeof SHARE_TARGETS;

/**
 * Tests own keys only, so an inherited name such as "toString" is rejected. Narrows a plain string
 * to a name that ShareMark accepts.
 */
export const isShareTarget = (name: string): name is ShareTarget => Object.hasOwn(SHARE_TARGETS, name);

interface Props {
  readonly name: ShareTarget;
  readonly size: number;
}

/** The round logo of a share target. */
export function ShareMark({ name, size }: Props) {
  // The Target annotation is needed to read glyph, since some entries don't have one.
  const { color, glyph }: Target = SHARE_TARGETS[name];
  return (
    <KvView style={[STYLES.mark, { width: size, height: size, backgroundColor: color }]}>
      {glyph ? (
        <Icon kvIcon name={glyph} size="small" color={T.COLOR_WHITE} />
      ) : (
        <Svg width={size * 0.6} height={size * 0.6} viewBox="0 0 24 24" fill={T.COLOR_WHITE}>
          {DRAWINGS[name]}
        </Svg>
      )}
    </KvView>
  );
}

/**
 * Coordinates are on a 24 by 24 grid, scaled to 60% of the mark: a size of 40 gives a drawing of
 * 24. Shapes inherit the white fill unless they set their own.
 */
const DRAWINGS: Readonly<Partial<Record<ShareTarget, ReactNode>>> = {
  facebook: (
    <Path d="M13.7 22v-9h3l.5 -3.5h-3.5v-2.2c0 -1 .4 -1.7 1.8 -1.7h1.8v-3.1c-.5 -.1 -1.5 -.2 -2.6 -.2c-2.7 0 -4.5 1.6 -4.5 4.6v2.6h-3v3.5h3v9z" />
  ),
  twitter: (
    <Path
      fillRule="evenodd"
      d="M3 3.5h5.6l4.4 6l5.2 -6h2.3l-6.5 7.5l7 9.5h-5.6l-4.7 -6.4l-5.5 6.4h-2.3l6.8 -7.9zM6.4 5.2l10 13.6h1.4l-10 -13.6z"
    />
  ),
  instagram: (
    <>
      <Rect
        x={3.5}
        y={3.5}
        width={17}
        height={17}
        rx={5}
        fill="none"
        stroke={T.COLOR_WHITE}
        strokeWidth={2}
      />
      <Circle cx={12} cy={12} r={4} fill="none" stroke={T.COLOR_WHITE} strokeWidth={2} />
      <Circle cx={16.8} cy={7.2} r={1.2} />
    </>
  ),
};

const STYLES = {
  mark: { borderRadius: T.BORDER_RADIUS_ROUND, alignItems: 'center', justifyContent: 'center' },
} as const;
