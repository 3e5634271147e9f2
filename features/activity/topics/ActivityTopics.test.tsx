/*
 * Checks the block of conversation topics on an activity: collecting and proposing them, the limit
 * for one person, removal, and what happens when a request is refused or its answer is lost. Each
 * test starts with masha signed in and joined to the meeting, and other people act directly
 * through the service. What was sent is read from the recorded requests, the rest from the screen.
 */
import { fireEvent, render, screen, userEvent, waitFor } from '@testing-library/react-native'
import { ToastAndroid } from 'react-native'

import { meetingId, personId, useTestService } from '@/test/service'
import { press } from '@/test/steps'

import { ActivityTopics } from './ActivityTopics'

const service = useTestService()
const activityId = meetingId('voleybol')
const topics = `/activities/${activityId}/topics` as const
/**
 * Narrowed to posts, as the reads of the list are recorded as well.
 */
const posted = () => service.requests().filter(({ method }) => method === 'POST')

/**
 * Stands for a participant who may add topics but is not the host, unless a test overrides some of
 * the fields.
 */
function show(fields: Partial<Parameters<typeof ActivityTopics>[0]> = {}) {
  return render(<ActivityTopics activityId={activityId} canAdd isHost={false} meId={personId('masha')} {...fields} />)
}
const type = (words: string) => userEvent.type(screen.getByPlaceholderText('О чём хотите поговорить'), words)

beforeEach(async () => {
  await service.act('masha', `POST /activities/${activityId}/join`)
  await service.signInAs('masha')
})

// The second topic is still in the field when "Предложить" is pressed and must be sent along with
// the one put aside. The spaces around the first are gone from the request, and both travel in a
// single post.
test('collects topics and proposes them together', async () => {
  show()
  await screen.findByText('Тем пока нет — предложите первую.')
  await press('+ Тема')
  await type('  Первая ')
  await press('Ещё тема')
  await type('Вторая')
  await press('Предложить')
  expect(await screen.findByText('Вторая')).toBeOnTheScreen()
  expect(posted().at(-1)?.body).toEqual({ texts: ['Первая', 'Вторая'] })
  expect(screen.queryByRole('button', { name: 'Предложить' })).toBeNull()
})

test('a double tap takes out one of the topics put aside', async () => {
  show()
  await press('+ Тема')
  for (const words of ['Первая', 'Вторая']) {
    await type(words)
    await press('Ещё тема')
  }
  // The presses are 100 ms apart at the same spot. The button is looked up anew for the second
  // one, since by then the first topic has gone and the button found belongs to "Вторая"; that
  // press has to be ignored. `fireEvent` is used because it lets the test set the time and place
  // of a press.
  for (const timestamp of [1000, 1100]) {
    const [remove] = screen.getAllByRole('button', { name: 'Убрать тему' })
    fireEvent.press(remove!, { nativeEvent: { pageX: 20, pageY: 40, timestamp } })
  }
  expect(screen.queryByText('Первая')).toBeNull()
  expect(screen.getByText('Вторая')).toBeOnTheScreen()
})

// Two topics are stored beforehand, so the one being typed is the third: there is no room to put
// it aside for another, and once it is sent the way to add more disappears.
test('three topics are all that one person may have', async () => {
  await service.act('masha', `POST ${topics}`, { texts: ['Раз', 'Два'] })
  show()
  await screen.findByText('Два')
  await press('+ Тема')
  await type('Три')
  expect(screen.queryByRole('button', { name: 'Ещё тема' })).toBeNull()
  await press('Предложить')
  await screen.findByText('Три')
  expect(screen.queryByRole('button', { name: '+ Тема' })).toBeNull()

  // Joining asks for a topic all the same.
  screen.rerender(<ActivityTopics activityId={activityId} canAdd isHost={false} meId={personId('masha')} openAdd />)
  // `openAdd` has just been switched on, which asks for the form; at the limit the reason is shown
  // in its place.
  expect(screen.getByText('Больше 3 тем от одного человека не принимается.')).toBeOnTheScreen()
})

// The words typed must not be lost with the refusal, and the toast passes on the reason given by
// the service.
test('a refused topic stays in the form', async () => {
  show()
  await press('+ Тема')
  await type('Погода')
  service.refuse(`POST ${topics}`, { status: 422, message: 'Слишком много тем' })
  await press('Предложить')
  await waitFor(() => expect(ToastAndroid.show).toHaveBeenLastCalledWith('Не удалось предложить. Слишком много тем', 0))
  expect(screen.getByDisplayValue('Погода')).toBeOnTheScreen()
})

// Only the answer is lost, so the topic is already stored. The form has to close as after a
// success, and the topic must be listed once.
test('a topic whose answer got lost is proposed once', async () => {
  service.refuse(`POST ${topics}`, { cut: 'answer', times: 1 })
  show()
  await press('+ Тема')
  await type('Погода')
  await press('Предложить')
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Предложить' })).not.toBeOnTheScreen())
  expect(screen.getAllByText('Погода')).toHaveLength(1)
})

// The first read fails and the second succeeds, so the topic from pasha appears only through the
// retry.
test('topics that could not be loaded are not called none', async () => {
  service.refuse(`GET ${topics}`, { status: 403, times: 1 })
  await service.act('pasha', `POST ${topics}`, { texts: ['Погода'] })
  show()
  await press('Повторить')
  await screen.findByText('Погода')
})

// `openAdd` is true from the first render here, unlike above, where it changes later; only the
// change opens the form.
test('a form asked for from the start stays closed', async () => {
  show({ openAdd: true })
  await screen.findByText('Тем пока нет — предложите первую.')
  expect(screen.queryByRole('button', { name: 'Предложить' })).toBeNull()
})

test('people remove their own topics, the host everybody’s', async () => {
  await service.act('masha', `POST ${topics}`, { texts: ['Моя'] })
  await service.act('pasha', `POST ${topics}`, { texts: ['Пашина'] })
  show()
  await screen.findByText('Пашина')
  expect(screen.queryByRole('button', { name: 'Убрать тему «Пашина»' })).toBeNull()
  await press('Убрать тему «Моя»')
  await waitFor(() => expect(screen.queryByText('Моя')).not.toBeOnTheScreen())
  expect(screen.getByText('Пашина')).toBeOnTheScreen()

  // The host may remove topics even when not allowed to add any, and needs no `meId` for it.
  screen.rerender(<ActivityTopics activityId={activityId} canAdd={false} isHost />)
  expect(screen.getByRole('button', { name: 'Убрать тему «Пашина»' })).toBeOnTheScreen()
})

// The block is rendered twice for the same activity, as if on two pages. Removing the topic in the
// second has to take it out of the first as well, so the two can't each keep a list of their own.
test('what the host removes at the start of the meeting is gone from its page, too', async () => {
  await service.act('pasha', `POST ${topics}`, { texts: ['Погода'] })
  await service.signInAs('pasha')
  const block = <ActivityTopics activityId={activityId} canAdd={false} isHost />
  render(
    <>
      {block}
      {block}
    </>,
  )
  await waitFor(() => expect(screen.getAllByText('Погода')).toHaveLength(2))
  await userEvent.press(screen.getAllByRole('button', { name: 'Убрать тему «Погода»' })[1]!)
  await waitFor(() => expect(screen.queryByText('Погода')).not.toBeOnTheScreen())
})

// The form is open when `canAdd` is withdrawn, so it must close by itself, and the empty note no
// longer invites the viewer to propose something.
test('the form closes for somebody who has left', async () => {
  show()
  await press('+ Тема')
  screen.rerender(<ActivityTopics activityId={activityId} canAdd={false} isHost={false} />)
  await screen.findByText('Тем пока нет.')
  expect(screen.queryByRole('button', { name: 'Предложить' })).toBeNull()
})
