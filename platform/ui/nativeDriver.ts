/** Whether transforms and opacity can be animated off the JS thread: `useNativeDriver: hasNativeDriver`. */
export const hasNativeDriver = true;
