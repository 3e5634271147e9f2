import { act, render, screen } from '@testing-library/react-native'

import * as appPackage from '@/lib/device/app/appPackage'
import type { DownloadOptions } from '@/lib/device/app/appPackageTypes'
import type { AndroidRelease } from '@/lib/records'
import { setAppState } from '@/test/comings'
import { useTestService } from '@/test/service'
import { press } from '@/test/steps'

import { pickUpdate } from './appUpdate'
import { AppUpdatePrompt } from './AppUpdatePrompt'

jest.mock('@/lib/device/app/appPackage', () => ({
  CAN_INSTALL_PACKAGES: true,
  installedVersion: () => '41',
  downloadPackage: jest.fn(),
  deletePackage: jest.fn(async () => {}),
  readPackage: jest.fn(),
  readOwnPackage: jest.fn(),
  openInstaller: jest.fn(async () => {}),
}))

const phone = jest.mocked(appPackage)
const service = useTestService()
const RELEASE: AndroidRelease = { versionCode: 42, url: 'https://example.com/app.apk', versionName: '1.2' }
const FILE = 'file:///cache/velmora-update.apk'
const OWN = { packageName: 'app.velmora', certificates: ['our key'] }

/** A download that the test moves on by hand. */
function holdDownload() {
  let options!: DownloadOptions
  let finish!: () => void
  phone.downloadPackage.mockImplementation((_url, _name, given) => {
    options = given
    return new Promise((resolve, reject) => {
      finish = () => resolve(FILE)
      given.signal.addEventListener('abort', () => reject(new Error('Aborted')))
    })
  })
  return {
    progress: (bytesWritten: number, totalBytes: number) => act(() => options.onProgress({ bytesWritten, totalBytes })),
    finish: () => act(async () => finish()),
  }
}

async function openPrompt(release = RELEASE) {
  await service.signInAs('masha')
  service.offerRelease(release)
  render(<AppUpdatePrompt />)
  await screen.findByText('Есть новая версия')
}

beforeEach(() => {
  jest.clearAllMocks()
  phone.readOwnPackage.mockResolvedValue(OWN)
  phone.readPackage.mockResolvedValue(OWN)
})

test.each([
  ['the installed version again', 41, { ...RELEASE, versionCode: 41 }],
  ['anything while the installed version is unknown', 0, RELEASE],
  ['an unprotected address', 41, { ...RELEASE, url: 'http://example.com/app.apk' }],
  ['an answer without a version', 41, { url: RELEASE.url }],
  ['no answer', 41, undefined],
])('never offers %s', (_name, installed, answer) => {
  expect(pickUpdate(installed, answer)).toBeNull()
})

test('downloads the new version, checks it and opens the installer', async () => {
  const download = holdDownload()
  await openPrompt()
  expect(screen.getByText('1.2')).toBeOnTheScreen()
  await press('Обновить')
  expect(screen.getByText('Скачивание…')).toBeOnTheScreen()
  download.progress(4, 1000)
  expect(screen.getByText('Скачивание — 0%')).toBeOnTheScreen()
  download.progress(500, -1)
  expect(screen.getByText('Скачивание…')).toBeOnTheScreen()
  await download.finish()
  expect(phone.openInstaller).toHaveBeenCalledWith(FILE)
  expect(screen.queryByText('Есть новая версия')).toBeNull()
})

test('whoever leaves the app during the download finds the installer on their return', async () => {
  const download = holdDownload()
  await openPrompt()
  await press('Обновить')
  setAppState('background')
  await download.finish()
  expect(phone.openInstaller).not.toHaveBeenCalled()
  await act(async () => setAppState('active'))
  expect(phone.openInstaller).toHaveBeenCalledWith(FILE)
})

test.each([
  ['of another app', { ...OWN, packageName: 'app.other' }],
  ['signed by somebody else', { ...OWN, certificates: ['their key'] }],
  ['signed by others as well', { ...OWN, certificates: ['our key', 'their key'] }],
  ['that nobody signed', { ...OWN, certificates: [] }],
  ['that is none', null],
])('a package %s is deleted, never installed', async (_name, found) => {
  phone.readPackage.mockResolvedValue(found)
  phone.downloadPackage.mockResolvedValue(FILE)
  await openPrompt()
  await press('Обновить')
  expect(await screen.findByText('Не удалось скачать обновление. Можно попробовать ещё раз.')).toBeOnTheScreen()
  expect(phone.deletePackage).toHaveBeenCalledWith(FILE)
  expect(phone.openInstaller).not.toHaveBeenCalled()
})

test('a lost connection can be tried again, a cancelled download is no failure', async () => {
  phone.downloadPackage.mockRejectedValueOnce(new Error('No connection'))
  await openPrompt()
  await press('Обновить')
  await screen.findByText(/Не удалось скачать/)
  const download = holdDownload()
  await press('Ещё раз')
  await press('Отмена')
  await download.finish()
  expect(screen.queryByText('Есть новая версия')).toBeNull()
  expect(phone.openInstaller).not.toHaveBeenCalled()
})
