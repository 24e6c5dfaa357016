/*
 * Pins the exact wording that a rule and its rows are turned into, for each kind of charge and for
 * the service fee. Rules are given as differences from the blank rule, so numbers that a case
 * doesn't name, such as the 4 hours of a block, come from the defaults. A changed default can
 * therefore fail a case here.
 */
import { describe as group, expect, it } from 'vitest'
import { blankRule, type BillingRule, type BillingSegment } from '../../../contract'
import { describe } from './descriptions'

const told = (rule: Partial<BillingRule>, segments: BillingSegment[] = []) =>
  describe({ rule: { ...blankRule, ...rule }, segments })
/**
 * The price is a text with a trailing zero, so the cases below would notice if it were turned into
 * a number and shown as 12.5.
 */
const session: BillingSegment = { name: '', market1_start: '7点', market1_end: '次日1点', market1_money: '12.50' }

group('a rule in plain words', () => {
  const start = { startbill_minute: 15, startbill_money: 10, per_hour_money: 30 }
  const block = { billing_type: 1, segment_hour_money: 12.5, no_overtime_fees_charged: true } as const
  const service = { open_service_Money: true, per_serivce_minutes_money: 5 }

  // Only the texts that a case names are compared. The case without a price passes null, which the
  // type forbids, hence the cast; each null has to read as 0 and not as "null".
  it.each<[string, Partial<BillingRule>, Partial<ReturnType<typeof describe>>]>([
    [
      'by the hour',
      start,
      {
        jfdesc: '开单后15分钟内按10元。超过后才按下面计算。\n按小时计费，每小时30元。未满1小时按1小时收',
        overjfdesc: '超出1小时后，零头每分钟按（每小时单价÷60）计。换到下一条规则后，这段零头只按本段自己的分钟算',
        fwf: ''
      }
    ],
    [
      'with three numbers for what is left',
      { overflow_hour_billing_type: '1' },
      {
        overjfdesc:
          '超出1小时后，零头按分钟区间计。\n15分钟之内免费;超过15分钟至30分钟，按30分钟计费;\n超过30分钟，按60分钟计算;'
      }
    ],
    [
      'a block without overtime',
      block,
      {
        jfdesc: expect.stringMatching(/\n按包段计费，每4小时12.5元。未满一段仍收整段$/) as string,
        overjfdesc:
          '超出后，超出的分钟按（这一段的单价÷这一段的总分钟）摊\n已勾选不收超时费：只收一段房费，超时费为0。服务费另算'
      }
    ],
    [
      'without a price or minutes',
      { startbill_money: null, per_hour_money: null, overflow_hour_billing_type: '1', minute2: null } as never,
      {
        jfdesc: '开单后0分钟内按0元。超过后才按下面计算。\n按小时计费，每小时0元。未满1小时按1小时收',
        overjfdesc: expect.stringContaining('按0分钟计费') as string
      }
    ],
    ['the service', service, { fwf: '只计算落在0点至9点里的分钟，时段外不收。\n每满10分钟收5元，不满这段的零头不收\n' }]
  ])('%s', (_name, rule, texts) => expect(told(rule)).toMatchObject(texts))

  // Only the end of the text is compared, because it opens with the sentence on the first minutes
  // of a bill. The kind with stepped minutes shows the length in front of the price: 10 and 12.50
  // become 每10分钟12.50元.
  it.each<[string, Partial<BillingRule>, BillingSegment[], string]>([
    ['no sessions', { billing_type: 2 }, [], '没有场次时房费为0。\n当前没有场次。\n'],
    ['sessions', { billing_type: 2 }, [session], '场次1：7点至次日1点,12.50元\n'],
    [
      'periods by the hour',
      { billing_type: 3 },
      [session],
      '按分时段计费,分时段按小时计费\n场次1：7点至次日1点,每小时12.50元\n'
    ],
    [
      'periods by steps of minutes',
      { billing_type: 3, hour_segment_type: '2' },
      [{ ...session, segment_market1_per: 10 }],
      '按分时段计费,分时段按分钟计费\n场次1：7点至次日1点,每10分钟12.50元\n'
    ]
  ])('%s', (_name, rule, segments, end) => expect(told(rule, segments).jfdesc.endsWith(end)).toBe(true))
})
