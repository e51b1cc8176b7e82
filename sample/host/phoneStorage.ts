import AsyncStorage from '@react-native-async-storage/async-storage';

const { setItem } = AsyncStorage;
const refuse = () => Promise.reject(new Error('The storage is full'));

/** From now on, the phone's storage takes nothing more, or works as usual. */
export function setStorageFull(isFull: boolean): void {
  AsyncStorage.setItem = isFull ? refuse : setItem;
}
