import { act } from '@testing-library/react-native'

/** A call whose answers come when the test says so; the calls are counted from 0. */
export function heldCalls<Answer>() {
  const held: { resolve: (answer: Answer) => void; reject: (error: Error) => void }[] = []
  return {
    call: jest.fn((..._args: unknown[]) => new Promise<Answer>((resolve, reject) => held.push({ resolve, reject }))),
    answer: (index: number, answer: Answer) => act(async () => held[index]!.resolve(answer)),
    fail: (index: number, error = new Error('No network')) => act(async () => held[index]!.reject(error)),
  }
}
