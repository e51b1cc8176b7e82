let latest = 0;

/** The ids rise in the order in which requests are sent. */
export const nextRequestId = () => ++latest;
export const latestRequestId = () => latest;
