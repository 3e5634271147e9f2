/** The app's entry. Tasks that the system may wake the app for are defined first: nothing is drawn then. */
import '@/lib/pushBackground'
import '@/features/live-location/liveLocationTask'
import '@/features/live-location/geofences'
import '@/lib/device/window/focus'
import '@/lib/device/window/pageHistory'
import '@/shell/root/page.css'
import '@/ui/toast/toast'
import 'expo-router/entry'
