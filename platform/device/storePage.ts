import { Linking } from 'react-native';
import { hostConstants } from '../host';
import { settings } from '../settings';

/** Opens this app's store page; rejects if the host doesn't provide the app id. */
export async function openStorePage(): Promise<void> {
  const { bundleId } = hostConstants();
  if (typeof bundleId !== 'string' || !bundleId) throw new Error('Unable to fetch Bundle id');
  await Linking.openURL(`${settings.appStore}/store/apps/details?id=${encodeURIComponent(bundleId)}`);
}
