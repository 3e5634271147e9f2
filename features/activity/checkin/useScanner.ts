/** Turns the camera on, asking for it where that is needed. Once on, it stays on. */
import { useCameraPermissions } from 'expo-camera'
import { useState } from 'react'

import { useRefetchOnResume } from '@/lib/client/network'
import { CHECK_CONNECTION } from '@/lib/client/problems'
import { needsSettings, openAppSettings } from '@/lib/device/app/appSettings'
import { prepareQrDecoder } from '@/lib/device/pictures/qrDecoder'
import { notify } from '@/ui/toast/toast'

export function useScanner() {
  const [permission, askPermission, readPermission] = useCameraPermissions()
  const [camera, setCamera] = useState<'off' | 'wanted' | 'on'>('off')
  const needsAccess = camera === 'wanted' && permission?.granted === false
  // The host may come back from the system's settings.
  useRefetchOnResume(needsAccess ? readPermission : undefined)

  const openScanner = async () => {
    setCamera('wanted')
    if (!permission?.granted && !(await askPermission()).granted) return
    await prepareQrDecoder().then(
      () => setCamera('on'),
      () => notify('Сканер не включился', CHECK_CONNECTION),
    )
  }

  const allow = async () => {
    const answer = await askPermission()
    if (answer.granted || !permission) return
    // Android may have asked although it said before that it wouldn't, and whoever has just refused needs no settings.
    if ([permission, answer].every(needsSettings)) await openAppSettings()
  }

  return {
    isOn: camera === 'on',
    needsAccess,
    openScanner,
    allow,
    giveUp: () => setCamera('off'),
  }
}
