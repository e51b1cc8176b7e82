import type { UnknownRecord } from '@kovani/platform/read';

interface RoutedProps {
  readonly navigation: { readonly state: { readonly params?: UnknownRecord } };
}

/** A screen's route params, with the strings "true" and "false" from links converted to booleans. */
export function getAppropriateParams({ navigation }: RoutedProps): UnknownRecord | null {
  const { params } = navigation.state;
  if (!params) return null;
  const flags = new Map<unknown, boolean>([
    ['true', true],
    ['false', false],
  ]);
  return Object.fromEntries(Object.entries(params).map(([name, value]) => [name, flags.get(value) ?? value]));
}
