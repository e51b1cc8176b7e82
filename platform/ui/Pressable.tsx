import { type ComponentProps, useContext } from 'react';
// biome-ignore lint/style/noRestrictedImports: covered ones are taken out of reach here.
import { Pressable as NativePressable } from 'react-native';
import { IsCovered } from './coveredProps';

/** React Native's, out of reach of a hardware keyboard while a `Covered` is covered. Android itself blocks no subtree. */
export function Pressable(props: ComponentProps<typeof NativePressable>) {
  return <NativePressable {...props} {...(useContext(IsCovered) && OUT_OF_REACH)} />;
}

/** Android focuses what is accessible, and lets Enter press what is focusable. */
const OUT_OF_REACH = { accessible: false, focusable: false, tabIndex: -1 } as const;
