import { type ComponentType, createElement } from 'react';
import { useTimed } from '../../layout/useTimed';

/** Re-renders the card when time changes what `read` returns for its record, such as a class that begins. */
export function withTimed<Props extends object, Name extends keyof Props & string>(
  name: Name,
  read: (record: Props[Name]) => string,
  card: ComponentType<Props>,
): ComponentType<Props> {
  return function Timed(props: Props) {
    return createElement(card, { ...props, moment: useTimed(() => read(props[name])) });
  };
}
