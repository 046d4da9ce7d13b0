import dayjs, { type Dayjs } from 'dayjs'

/** Nothing has happened later than now, also early in the morning. */
const past = (time: Dayjs) => (time.isAfter() ? dayjs() : time).format('YYYY-MM-DD HH:mm:ss')

export const now = () => past(dayjs())
/** For the number of what is made now, such as 20250328. */
export const today = () => dayjs().format('YYYYMMDD')
export const dateIn = (days: number) => dayjs().add(days, 'day').format('YYYY-MM-DD')
export const daysAgo = (days: number, time = '09:30:00') => past(dayjs(`${dateIn(-days)} ${time}`))
export const minutesAfter = (time: string, minutes: number) => past(dayjs(time).add(minutes, 'minute'))
export const daysSince = (time?: string) => dayjs().startOf('day').diff(dayjs(time).startOf('day'), 'day')
