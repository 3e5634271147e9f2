/*
 * Runs `createFormPhotos` with uploads that the tests settle by hand, so that photos can arrive
 * out of order, fail, or outlive their record. `add` starts its uploads before it returns, which
 * is why `upload(uri)` finds its handles right after.
 */
import { createFormPhotos } from './formPhotos'

/** A form whose uploads end when the test says so. */
function openForm(initial: string[] = []) {
  const ends = new Map<string, { arrive: () => void; fail: () => void }>()
  const upload = (uri: string) =>
    new Promise<string>((resolve, reject) => ends.set(uri, { arrive: () => resolve(`url-${uri}`), fail: reject }))
  return { form: createFormPhotos(upload, initial), upload: (uri: string) => ends.get(uri)! }
}

test('a save waits for what is on its way, and gets the links in the order of the pick', async () => {
  const { form, upload } = openForm(['old'])
  // Not awaited, but its records already stand in the form, so `whenUploaded` has something to
  // wait for.
  void form.add(['a', 'b'])
  const uploaded = form.whenUploaded()
  upload('b').arrive()
  upload('a').arrive()
  expect(await uploaded).toEqual({ urls: ['old', 'url-a', 'url-b'] })
})

test('one failed photo takes its batch along and stops the waiting save, but not the next', async () => {
  const { form, upload } = openForm(['old'])
  const added = form.add(['a', 'b'])
  const uploaded = form.whenUploaded()
  upload('a').arrive()
  upload('b').fail()
  expect([await added, await uploaded]).toEqual([false, null])
  // The failure count is now 1 and this call starts from 1, so the old failure doesn't count
  // against it.
  expect(await form.whenUploaded()).toEqual({ urls: ['old'] })
})

test('a photo removed on its way fails nothing, and the others keep their own links', async () => {
  const { form, upload } = openForm()
  const added = form.add(['a', 'b'])
  form.remove(form.read()[0]!.key)
  upload('a').fail()
  upload('b').arrive()
  expect(await added).toBe(true)
  expect(form.read()).toMatchObject([{ localUri: 'b', url: 'url-b' }])
})

test('a late photo does not land in a form that has begun anew', async () => {
  const { form, upload } = openForm()
  const added = form.add(['a'])
  form.reset()
  upload('a').arrive()
  // Without this wait the check would run before `add` writes its results back.
  await added
  expect(form.read()).toEqual([])
})
