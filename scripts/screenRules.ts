/** The React methods that `BaseScreen` owns, and what a screen implements instead. */
const REPLACEMENTS = {
  componentDidMount: 'onScreenMount',
  componentWillUnmount: 'onScreenUnmount',
  render: 'renderScreen',
};

// The formatter puts a top-level class at the start of a line and its members two spaces in.
const CLASS = /^(?:export )?(?:default )?(?:abstract )?class (\w+)([\s\S]*?)^\}/gm;
const memberPattern = (name: string) => new RegExp(`^  (?:[a-z]+ )*${name}\\s*[(=:]`, 'm');

/** Skips the class's type parameters, which can contain `extends` too. */
function parentOf(declaration: string): string | undefined {
  let depth = 0;
  for (const [token, parent] of declaration.matchAll(/=>|[<>{]|\bextends\s+(\w+)/g)) {
    if (token === '<') depth += 1;
    else if (token === '>') depth -= 1;
    else if (depth === 0) return parent;
  }
  return undefined;
}

/** Finds direct and indirect subclasses of `BaseScreen` that override one of the methods it owns. */
export function findScreenFaults(sources: ReadonlyMap<string, string>): string[] {
  const classes = [...sources].flatMap(([file, source]) =>
    [...source.matchAll(CLASS)].map(([, name = '', body = '']) => ({
      file,
      name,
      body,
      parent: parentOf(body),
    })),
  );
  const screenNames = new Set(['BaseScreen']);
  const faults: string[] = [];
  // The loop also visits the names that it adds.
  for (const screenName of screenNames) {
    for (const { file, name, body } of classes.filter(({ parent }) => parent === screenName)) {
      screenNames.add(name);
      for (const [method, replacement] of Object.entries(REPLACEMENTS)) {
        if (memberPattern(method).test(body)) {
          faults.push(
            `${file}: ${name} overrides ${method}, which BaseScreen owns; implement ${replacement}`,
          );
        }
      }
    }
  }
  return faults;
}
