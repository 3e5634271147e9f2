import { isAvailableAsync, sendSMSAsync } from 'expo-sms'

export const canSendSms = (): Promise<boolean> => isAvailableAsync()

/** Opens a new message for the person to send. Ends when they have left it, sent or not. */
export async function openSms(numbers: string[], text: string): Promise<void> {
  await sendSMSAsync(numbers, text)
}
