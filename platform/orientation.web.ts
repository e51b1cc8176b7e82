/** A page can't turn the window that shows it. */

export function lockToPortrait(): void {}

export function lockToLandscape(): void {}

export function unlockOrientation(): void {}
