import { openDatabaseAsync } from 'expo-sqlite'

import { locationTables as tables } from './locationTables'

jest.mock('expo-sqlite', () => ({ openDatabaseAsync: jest.fn(jest.requireActual('@/test/sqlite').openDatabaseAsync) }))

test('a failed opening is tried again; a connection that the system has released is replaced at once', async () => {
  const released = { execAsync: async () => {}, getAllAsync: () => Promise.reject(new Error('Already released')) }
  jest
    .mocked(openDatabaseAsync)
    .mockRejectedValueOnce(new Error('Disk is busy'))
    .mockResolvedValueOnce(released as never)

  await expect(tables.readState()).rejects.toThrow('Disk is busy')
  expect(await Promise.all([tables.readState(), tables.readState()])).toEqual([{}, {}])
  expect(openDatabaseAsync).toHaveBeenCalledTimes(3)
})

test('counters are whole texts, and a shift keeps one period and whatever only looks like a counter', async () => {
  await tables.writeState({ prev_error: '3', status: 'kept', preview: 'kept' })
  await Promise.all([7, 0, 2].map(amount => tables.addToCounter('stat_saved', amount)))
  await tables.addToCounter('stat_empty', 0)
  await tables.shiftStats()
  expect(await tables.readState()).toEqual({ prev_saved: '9', prev_empty: '0', status: 'kept', preview: 'kept' })
})
