/** Whether movement and opacity can be animated outside the script thread: `useNativeDriver: hasNativeDriver`. */
export const hasNativeDriver = true;
