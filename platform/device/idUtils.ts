/*
 * Makes random ids and gives the system's name and its version as text.
 */
import { platformName, platformVersion } from './device';

/** A random id such as "3f2b8c1e_9a4d_4e07_b6c5_0d1f2a3b4c5d". */
export function generateUUID(): string {
  let seed = Date.now();
  return 'xxxxxxxx_xxxx_4xxx_yxxx_xxxxxxxxxxxx'.replace(/[xy]/g, (place) => {
    const digit = Math.floor((seed + Math.random() * 16) % 16);
    seed = Math.floor(seed / 16);
    // The y place keeps two bits of its digit and becomes 8, 9, a or b: 7 gives 3 | 8 = 11, so b.
    return (place === 'x' ? digit : (digit & 3) | 8).toString(16);
  });
}

export const getOSVersion = () => String(platformVersion());

export const rawOSPlatform = platformName;
