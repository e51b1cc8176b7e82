/*
 * Lays out a list of button configs with an even, scaled gap. Each config becomes either a
 * `PlayerButton` or whatever its `renderProp` returns, and the direction decides how that element
 * is wrapped.
 */
import { moderateScale } from '@kovani/class-player/theme/scale';
import { Fragment, type ReactNode } from 'react';
import { View } from 'react-native';
import { PlayerButton, type PlayerButtonProps } from './PlayerButton';

/**
 * `key` identifies the button among its siblings, so it must be unique within the group.
 */
type ButtonConfig = { readonly key: string } & (
  | PlayerButtonProps
  /** A custom button. */
  | { readonly renderProp: () => ReactNode }
);

interface Props {
  readonly buttonConfigs: readonly ButtonConfig[];
  /** How many buttons to show; defaults to all. */
  readonly count?: number;
  readonly direction?: 'horizontal' | 'vertical';
  readonly spacing?: number;
}

/** A column of buttons, or a row of equal-width ones. */
export function ButtonGroup({ buttonConfigs, count, direction = 'horizontal', spacing = 12 }: Props) {
  const gap = moderateScale(spacing);
  // Without a count, `slice` keeps the whole list; a count of 0 leaves none. `key` is split off
  // because React wants it passed directly rather than spread with the props.
  const buttons = buttonConfigs.slice(0, count).map(({ key, ...config }) => {
    const button = 'renderProp' in config ? config.renderProp() : <PlayerButton key={key} {...config} />;
    return direction === 'vertical' ? (
      <Fragment key={key}>{button}</Fragment>
    ) : (
      <View key={key} style={SHARE}>
        {button}
      </View>
    );
  });
  return <View style={direction === 'vertical' ? { gap } : { flexDirection: 'row', gap }}>{buttons}</View>;
}

/**
 * Equal flex from a zero basis gives the row's buttons the same width, however long their texts
 * are.
 */
const SHARE = { flex: 1 } as const;
