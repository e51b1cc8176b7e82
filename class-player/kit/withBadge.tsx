import { moderateScale } from '@kovani/class-player/theme/scale';
import { type ComponentType, createElement, type ReactNode } from 'react';
import { View } from 'react-native';

type Sides = Partial<Record<'top' | 'right' | 'bottom' | 'left', number>>;

interface BadgeProps {
  readonly renderBadge?: () => ReactNode;
  /** The badge's offsets from the view's edges; omitted sides are unconstrained. */
  readonly badgeConfig?: Sides;
}

/** Adds a badge over one corner of the view, bottom right by default. */
export function withBadge<Props extends object>(Inner: ComponentType<Props>) {
  return function Badged({ renderBadge, badgeConfig = LOWER_RIGHT, ...props }: Props & BadgeProps) {
    const offsets = Object.entries(badgeConfig).map(([side, offset]) => [side, moderateScale(offset)]);
    return (
      <View>
        {createElement(Inner, props as Props)}
        {renderBadge && (
          <View style={[{ position: 'absolute' }, Object.fromEntries(offsets)]}>{renderBadge()}</View>
        )}
      </View>
    );
  };
}

const LOWER_RIGHT: Sides = { bottom: 0, right: 0 };
