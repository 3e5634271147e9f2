import { openOtherProgram } from '../window/pageHistory.web'

export const canSendSms = async (): Promise<boolean> => /Android|iPhone/.test(navigator.userAgent)

/** Opens a new message for the person to send, in the phone's own app. */
export async function openSms(numbers: string[], text: string): Promise<void> {
  openOtherProgram(`sms:${numbers.join(',')}?body=${encodeURIComponent(text)}`)
}
