import type { MemberCard } from '../../contract'

type Birthday = Pick<MemberCard, 'BirthdayYear' | 'BirthdayMonth' | 'BirthdayDay'>

/** As the records show it; nothing where nobody has filled it in. */
export const birthdayText = ({ BirthdayYear, BirthdayMonth, BirthdayDay }: Birthday) =>
  BirthdayYear ? [BirthdayYear, BirthdayMonth, BirthdayDay].join('-') : ''
