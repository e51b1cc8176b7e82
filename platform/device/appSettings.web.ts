import { showToast } from '../ui/toast';

/** A page can't open the browser's settings. */
export function openAppSettings(): void {
  showToast("Change this in your browser's settings for this site");
}
