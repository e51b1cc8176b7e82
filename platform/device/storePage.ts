import { Linking } from 'react-native';
import { hostConstants } from '../host';
import { settings } from '../settings';

/** Opens this app's page in the app store; fails where the host doesn't tell the app's id. */
export async function openStorePage(): Promise<void> {
  const { bundleId } = hostConstants();
  if (typeof bundleId !== 'string' || !bundleId) throw new Error('Unable to fetch Bundle id');
  await Linking.openURL(`${settings.appStore}/store/apps/details?id=${encodeURIComponent(bundleId)}`);
}
