/** How the device holds the app's window. */
import { NavigationBar } from 'expo-navigation-bar'
import * as ScreenOrientation from 'expo-screen-orientation'

export const lockUpright = (): Promise<void> =>
  ScreenOrientation.lockAsync(ScreenOrientation.OrientationLock.PORTRAIT_UP)

export const turnFreely = (): Promise<void> => ScreenOrientation.unlockAsync()

/** Android's bar with the back button; other systems have none. */
export const styleNavigationBar = (buttons: 'dark' | 'light'): void => NavigationBar.setStyle(buttons)
