/** A page has no picture of its own in front of the app. */
export function hideSplash(): void {}
