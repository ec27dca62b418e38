/*
 * Turns a salary template into headed boxes of text lines that describe the pay rule. Several
 * parts of the template are JSON texts, so `ruleBoxes` and its helpers take them through `read`,
 * which puts an empty value in place of a part that can't be used. Small helpers then word the
 * amounts, rates and bands, and mark each amount as added or deducted. At the end, optional boxes
 * without lines are dropped, while the others stay even when they are empty.
 */
import { fromJson, type Json } from '@/api/endpoint'
import type { DeductionBand, SalaryTemplate, SocialRate } from '@/api/records/attendance'
import type { Money } from '@/api/records/payment'
import { t } from '@/common'
import type { TextKey } from '@/locale'
import { joined } from '@/locale/phrase'

/** A condition, and the amount that it adds to the pay or, with `isCut`, deducts from it. */
export interface RuleLine { text?: string; amount?: string; isCut?: boolean }
/**
 * `lines` can be empty: the box for `fund.overVal` isn't optional, and has no lines if none of its
 * three amounts is above zero.
 */
export interface RuleBox { label: TextKey; lines: RuleLine[] }

/**
 * The default replaces only `undefined`, so an amount that isn't set reads as 0.
 */
const yuan = (amount: Money = 0) => joined(String(amount), t('system.currency'))
const percent = (rate: Money = 0) => `${rate}%`
const times = (what: TextKey, count: Money) => joined(t(what), `${count}${t('attendance.times')}`)
/**
 * Compares as a number, so the text "0.00" counts as not given. Negative amounts and texts that
 * aren't numbers don't count either.
 */
const given = (amount: Money = 0) => Number(amount) > 0
const adds = (amount: string, text?: string): RuleLine => ({ text, amount })
const cuts = (amount: string, text?: string): RuleLine => ({ text, amount, isCut: true })

/** Reads a part of the rule. Returns `none` if it is missing or damaged. */
function read<Value>(text: Json<Value> | undefined, none: Value): Value {
  try {
    // A missing or empty text gives `none`, and so does one that parses to null. Callers can
    // therefore destructure or map the result at once.
    return (text && fromJson(text)) || none
  } catch {
    // The error ends here so that one damaged part costs only its own lines and the rest of the
    // rule is still shown.
    return none
  }
}

/**
 * The record's keys are the months 1 to 12, while `at` starts at 0: for `at` 2, the value comes
 * from key 3. Months without an entry come back with an empty value, which the callers must skip.
 */
const ofMonths = <Value>(byMonth: Record<string, Value | null>) =>
  Array.from({ length: 12 }, (_, at) => ({ month: joined(String(at + 1), t('date.month')), value: byMonth[at + 1] }))

/**
 * A band is named by its end, or by its start if it has no end above zero. `{ start: 0, end: 10,
 * value: 5 }` gives "10", the minutes and a deduction of 5; `{ start: 30, end: 0 }` gives "above"
 * and 30.
 */
const bandLine = ({ start, end, value }: DeductionBand): RuleLine => {
  const text = `${end > 0 ? end : `${t('system.above')}${start}`}${t('fund.minute')}:`
  // The value -1 isn't money but means that the time counts as absenteeism. It becomes part of the
  // text, or it would be shown as a deduction of -1.
  return Number(value) === -1 ? { text: text + t('attendance.absenteeism') } : cuts(yuan(value), text)
}

function workTimes(rule: SalaryTemplate): RuleLine[] {
  // An entry gives one line for its date, if it has one, and one for each part of the day that has
  // exactly two times: `['08:00', '12:00']` becomes "08:00 ~ 12:00". Parts that are unset or half
  // set are left out.
  return read(rule.newWorkTime, []).flatMap((entry) => [
    ...entry.date ? [{ text: `${t('system.date')}:${entry.date}` }] : [],
    ...(['morning', 'afternoon', 'evening', 'over'] as const).filter((part) => entry[part]?.length === 2).map((part) => (
      { text: joined(entry[part]!.join(' ~ '), Number(entry[`${part}Over`]) ? `(${t('fund.over')})` : '') }
    )),
  ])
}

function social({ socialType, social: amount, socialRate }: SalaryTemplate): RuleLine[] {
  // Any type but 1 is a fixed amount, and the rates aren't read.
  if (socialType !== 1) return [cuts(yuan(amount))]
  const rates = read(socialRate, {} as Partial<SocialRate>)
  // The second name is also the start of a key: "medical" reads the base from `medicalbasic` and
  // the rate from `medical`.
  const kinds = [
    ['fund.socialEndowment', 'endowment'], ['fund.socialUnemployment', 'unemployment'], ['fund.socialMedical', 'medical'],
    ['fund.socialInjury', 'injury'], ['fund.socialBirth', 'birth'],
  ] as const
  // Only the total is a deduction with an amount. The base and the single rates are plain text
  // that explains it.
  return [
    { text: `${t('fund.socialBasic')}: ${yuan(rates.basic)}` },
    ...kinds.map(([label, kind]) => ({ text: `${t(label)}: ${yuan(rates[`${kind}basic`])} ${percent(rates[kind])}` })),
    cuts(yuan(rates.sumSocial), `${t('system.total')}: `),
  ]
}

/**
 * Type 2 deducts a fixed amount, type 1 a share of the day's salary, and any other type nothing.
 * `Number` lets the type be a text as well.
 */
function missedClocks(rule: SalaryTemplate): RuleLine {
  const { type, amount, one, two, three, four } = read(rule.leak, { type: 0 })
  if (Number(type) === 2) return cuts(yuan(amount))
  if (Number(type) !== 1) return { text: t('system.no') }
  // The first rate is shown even if it is 0, the later ones only if they are set. With `two` 50,
  // `three` 100 and the others missing, the text has "0%/50%/100%".
  return cuts(joined([one || 0, two, three, four].filter((rate, at) => !at || rate).map((rate) => percent(rate)).join('/'), t('fund.daySalary')))
}

/**
 * The type combines two choices. Types 1 and 3 require the company's own number of days, the
 * others the standard days. Types 2 and 3 leave out the words about coming late or leaving early.
 * So type 3 with a `fullValue` of 22 shows just the 22 days.
 */
function fullAttendance({ full, fullMonth, fullType: type, fullValue }: SalaryTemplate): RuleLine[] {
  const days = type === 3 || type === 1 ? `${fullValue}${t('fund.day')}` : t('fund.standardDays')
  return [
    adds(yuan(full), `${t('date.month')}: `), adds(yuan(fullMonth), `${t('date.season')}: `),
    { text: type === 3 || type === 2 ? days : days + t('fund.noEarlyLate') },
  ]
}

/** Describes the company's salary rule for its employees. */
export function ruleBoxes(rule: SalaryTemplate): RuleBox[] {
  const late = read(rule.late, { type: 0 })
  const hours = t('fund.hour')
  const leaveBands = read(rule.leaveSet, [])
  // Months without a bonus, or with one of 0, give no line. The list is used only if `ondutyType`
  // is 1.
  const bonuses = ofMonths(read(rule.onduty, {})).flatMap(({ month, value: bonus }) => (bonus && Number(bonus.value)
    ? adds(yuan(bonus.value), `${month} ${times('attendance.late', bonus.late)} ${times('attendance.early', bonus.leave)}: `)
    : []))
  // The position in this list is the code: 0, 1 or 2. Reordering the names would change their
  // meaning. For any other code, the box has a line without text.
  const rest = (['fund.doubleEnd', 'fund.signEnd', 'system.custom'] as const).find((_name, code) => code === rule.rest)

  // The order here is the order of the boxes on the page. In the rank bonus, a value that isn't
  // above zero becomes a deduction with its sign turned: -20 is shown as a deduction of 20.
  const boxes: [label: TextKey, lines: RuleLine[], isOptional?: true][] = [
    ['fund.restType', [{ text: rest && t(rest) }]],
    ['fund.workTime', workTimes(rule), true],
    ['fund.social', social(rule)],
    ['fund.fund', [cuts(rule.fundType === 1 ? joined(percent(rule.fund), t('fund.monthSalary')) : yuan(rule.fund))]],
    ['fund.oversalary', [adds(rule.overType === 1 ? percent(rule.over) : yuan(rule.over))]],
    ['fund.oversalaryRate', [
      adds(percent(rule.overtimeWork), `${t('fund.workDay')}: `), adds(percent(rule.overtimeRest), `${t('fund.restDay')}: `),
      adds(percent(rule.overtimeFestival), `${t('fund.holiday')}: `),
    ]],
    ['fund.overVal', [
      ...given(rule.overhour) ? [adds(yuan(rule.overhour), `${t('system.above')}${rule.overhourSet}: `)] : [],
      ...given(rule.overduration) ? [adds(yuan(rule.overduration), `${t('system.over')}${rule.overdurationSet}${hours}: `)] : [],
      ...given(rule.dinnerSubsidy) ? [adds(yuan(rule.dinnerSubsidy), `${t('system.over')}${rule.dinnerSet}${hours}: `)] : [],
    ]],
    ['fund.LEamount', Number(late.type) === 1 ? (late.set ?? []).map(bandLine) : [], true],
    ['fund.allowLate', [{
      text: rule.allowLate === 1
        ? joined(t('fund.everyMonth') + t('fund.allowLate'), `${rule.allowLateTime}${t('fund.minute')}`, `${rule.allowLateNumber}${t('attendance.times')}`)
        : t('system.no'),
    }]],
    ['fund.leak', [missedClocks(rule)]],
    ['fund.leaveCal', [
      { text: rule.leavedaySet === 1 ? `${rule.leavedays}${t('fund.day')}` : t('fund.standardDays') },
      { text: rule.daytimeType === 1 ? t('fund.standardTimes') : `${rule.daytime}${hours}` },
    ]],
    ['fund.leave', leaveBands.length ? leaveBands.map(bandLine) : [{ text: t('system.none') }]],
    ['fund.allowLeave', [{ text: `${rule.zeroLeave}${t('fund.day')}` }]],
    ['fund.absenteeism', [cuts(
      rule.dedset === 1 ? joined(percent(rule.dednumber), t('fund.daySalary')) : rule.dedset === 2 ? yuan(rule.dednumber) : `${rule.dednumber}`,
    )]],
    ['fund.fullMonth', fullAttendance(rule)],
    ['fund.postBonus', rule.ondutyType === 1 ? bonuses : [], true],
    ['attendance.annualLeave', read(rule.annual, []).map(({ year, day }) => ({ text: `${joined(String(year), t('date.year'))}: ${day}${t('fund.day')}` })), true],
    ['fund.seniorityAward', read(rule.seniority, []).map(({ year, award }) => adds(yuan(award), `${joined(String(year), t('date.year'))}: `)), true],
    ['fund.subsidy', ofMonths(read(rule.monthSubsidy, {})).flatMap(({ month, value }) => (Number(value) ? adds(yuan(value!), `${month}: `) : [])), true],
    ...(['mealSubsidy', 'houseSubsidy', 'trafficSubsidy', 'newsletterSubsidy', 'other'] as const)
      .map((item): [TextKey, RuleLine[], true] => [`fund.${item}`, given(rule[item]) ? [adds(yuan(rule[item]))] : [], true]),
    ['fund.workTimeRankBonus', Object.entries(read(rule.sort, {}).sort ?? {}).map(([place, value]) =>
      (given(value) ? adds(yuan(value), `${place}: `) : cuts(yuan(0 - Number(value)), `${place}: `))), true],
    ['fund.workTimeAmount', read(rule.hour, []).map(({ hour, rate }) => adds(yuan(rate), `${hour}${hours}: `)), true],
    ['fund.checkDay', [{ text: given(rule.settlement) ? joined(String(rule.settlement), t('date.day')) : t('fund.endMonth') }]],
  ]
  // An empty array removes the box, since `flatMap` flattens it away.
  return boxes.flatMap(([label, lines, isOptional]) => (isOptional && !lines.length ? [] : { label, lines }))
}
