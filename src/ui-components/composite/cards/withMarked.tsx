import { useMarked } from '@kovani/app/store/hooks';
import { type ComponentType, createElement } from 'react';

/** Shows the card's record with what the learner saved, followed or enrolled in since it was loaded. */
export function withMarked<Props extends object, Name extends keyof Props & string>(
  name: Name,
  card: ComponentType<Props>,
): ComponentType<Props> {
  return function Marked(props: Props) {
    return createElement(card, { ...props, [name]: useMarked(props[name] as object) });
  };
}
