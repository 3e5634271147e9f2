import { type MeetingKey, meetingId } from '@/service/activities/sample/meetings'

export const pageOf = (meeting: MeetingKey): string => `/activity/${meetingId(meeting)}`
