import { createContext, Fragment, type ReactNode, useContext, useId, useLayoutEffect, useState } from 'react';

type Contents = ReadonlyMap<string, ReactNode>;

const SetContents = createContext<((change: (last: Contents) => Contents) => void) | undefined>(undefined);

interface Props {
  readonly children: ReactNode;
}

/** Renders what its `Portal`s hold beside its children. Every screen has one. */
export function PortalHost({ children }: Props) {
  const [contents, setContents] = useState<Contents>(EMPTY);
  return (
    <SetContents value={setContents}>
      {children}
      {[...contents].map(([id, content]) => (
        <Fragment key={id}>{content}</Fragment>
      ))}
    </SetContents>
  );
}

const EMPTY: Contents = new Map();

/**
 * Renders its children beside the screen's content. Android takes list rows out of the window, and closes the modals in
 * them, when the keyboard or anything else moves them out of sight. The children get new props a moment late, so a text
 * field's value must be kept within them.
 */
export function Portal({ children }: Props) {
  const id = useId();
  const setContents = useContext(SetContents);
  useLayoutEffect(() => {
    setContents?.((last) => new Map(last).set(id, children));
  }, [setContents, id, children]);
  useLayoutEffect(
    () => () => setContents?.((last) => new Map([...last].filter(([other]) => other !== id))),
    [setContents, id],
  );
  return setContents ? null : children;
}
