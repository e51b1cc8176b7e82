import type { UnknownRecord } from '@kovani/platform/read';

interface RoutedProps {
  readonly navigation: { readonly state: { readonly params?: UnknownRecord } };
}

/** A screen's route parameters. Links bring "true" and "false" as texts; here they are flags. */
export function getAppropriateParams({ navigation }: RoutedProps): UnknownRecord | null {
  const { params } = navigation.state;
  if (!params) return null;
  const flags = new Map<unknown, boolean>([
    ['true', true],
    ['false', false],
  ]);
  return Object.fromEntries(Object.entries(params).map(([name, value]) => [name, flags.get(value) ?? value]));
}
