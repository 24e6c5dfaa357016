/*
 * Builds the reports on what staff opened, checked out, sold, took in for cards and earned. The
 * asked range is cut into periods, the entries of a period are grouped by person, and a group
 * becomes one row of totals. Reports often come in pairs that share their row builder: an overview
 * that answers with realdata, and a detail that goes through pageByKey with the person's Id as
 * key. Reports on goods leave the counting to goodsSales and differ in which lines they pass to
 * it.
 */
import type {
  ReportAsk,
  StaffBillsOpenedRow,
  StaffCheckoutRow,
  StaffCommissionRow,
  StaffRechargeDayRow,
  StaffReportsEndpoints
} from '../../../contract'
import { amounts } from '../books/bills'
import { earnings } from '../books/commissions'
import { cents } from '../books/fees'
import { daysOf, type Period, type Stretch } from '../books/periods'
import { openedBills, type SoldLine } from '../books/soldGoods'
import { goodsOf } from '../books/stock'
import { grouped, total } from '../books/sums'
import { businessPeriods, earned, recharges, type Recharged } from '../books/turnover'
import { company, staffName, type Shop } from '../company'
import { needs } from '../rights'
import { done } from '../visit'
import { checkoutSums, goodsDetails, goodsOverview, ofCheckouts, ofOpenedBills, ordered } from './goodsSales'
import { pageByKey } from './paging'
import type { Answers } from './types'

/** A day within a period, for reports that cut it down to its month or year by themselves. */
const dayIn = ({ label }: Period) => `${label}-01-01`.slice(0, 10)

/**
 * One row for each person and period with bills opened. Here staffname holds an Id in spite of its
 * name, and 0 lets everybody through. People without bills in a period get no row, as rows come
 * from the groups. With dayIn, a period labelled 2024-05 is dated 2024-05-01 and one labelled 2024
 * is dated 2024-01-01.
 */
function openedRows(shop: Shop, at: Date, ask: ReportAsk & { staffname: number }): StaffBillsOpenedRow[] {
  return businessPeriods(shop, ask).flatMap(period =>
    grouped(openedBills(shop, period), ({ opuser }) => opuser)
      .filter(([staffid]) => !ask.staffname || staffid === ask.staffname)
      .map(([staffid, bills]) => {
        // All bills are valued at the same moment, which the caller takes from the visit, so the
        // rows of one report fit together.
        const sums = bills.map(bill => amounts(bill, at))
        const [phraseMoney, roomMoney, serviceMoney] = [
          total(sums, ({ phraseMoney }) => phraseMoney),
          total(sums, ({ roomMoney }) => roomMoney),
          total(sums, ({ serviceMoney }) => serviceMoney)
        ]
        // The sum of three floats can carry a tail, as 0.1 + 0.2 gives 0.30000000000000004, hence
        // the call of cents for realmoney.
        return {
          staffid,
          staffname: staffName(staffid),
          dts: dayIn(period),
          billcount: bills.length,
          phraseMoney,
          roomMoney,
          serviceMoney,
          realmoney: cents(phraseMoney + roomMoney + serviceMoney)
        }
      })
  )
}

/**
 * Groups by who checked out, not by who opened the bill. Here staffname is a real name, so the
 * filter comes after the rows have been built and lets through everybody of that name. The count
 * of bills adds up jzds instead of counting entries: two entries with 2 and 3 make 5. The discount
 * joins three parts, so 3, 2 and 1 make 6.
 */
function checkoutRows(shop: Shop, ask: ReportAsk & { staffname: string }): StaffCheckoutRow[] {
  return businessPeriods(shop, ask).flatMap(period =>
    grouped(earned(shop, period), ({ by }) => by)
      .map(([staffid, sold]) => ({
        staffid,
        staffname: staffName(staffid),
        dts: dayIn(period),
        billcount: total(sold, ({ jzds }) => jzds),
        phraseMoney: total(sold, ({ spje }) => spje),
        roomMoney: total(sold, ({ bjje }) => bjje),
        serviceMoney: total(sold, ({ fwje }) => fwje),
        discount: total(sold, ({ spyh, fhyh, fwyh }) => spyh + fhyh + fwyh),
        jfdx: total(sold, ({ jfdx }) => jfdx),
        djqyh: total(sold, ({ djq }) => djq),
        yhmoney: total(sold, ({ sdyh }) => sdyh),
        yxyh: total(sold, ({ hdyh }) => hdyh),
        mdje: total(sold, ({ mdje }) => mdje),
        gdje: total(sold, ({ gdje }) => gdje),
        realmoney: total(sold, ({ turnover }) => turnover)
      }))
      .filter(({ staffname }) => !ask.staffname || staffname === ask.staffname)
  )
}

/** What everybody sold and earned in one period, by all goods or by some. */
function commissionRows(
  shop: Shop,
  period: Period,
  { CatelogId, searchKey }: { CatelogId: number; searchKey: string }
): StaffCommissionRow[] {
  // A CatelogId of 0 lets all classes through, and goodsOf is then not called. An empty searchKey
  // matches too, since each string includes the empty one. With both set, a line has to meet both.
  const isMeant = ({ line }: SoldLine) =>
    (!CatelogId || goodsOf(shop, line.goods_id).classId === CatelogId) && line.GoodsName.includes(searchKey)
  // With neither a class nor a search text, earnings gets undefined instead of a test that passes
  // everything. One of the two is enough to hand over isMeant.
  return earnings(shop, period, CatelogId || searchKey ? isMeant : undefined).map(row => ({ ...row, dt: period.label }))
}

/**
 * Searches the staff of the whole company, not of one shop, and takes the first of that name.
 * Recharges are grouped by name, so this is the way back from a group to a person.
 */
const staffNamed = (name: string) => company.staff.find(({ MasterName }) => MasterName === name)
/**
 * Falls back to 服务员 both for a name that nobody has and for somebody without a role.
 */
const roleOf = (name: string) => staffNamed(name)?.role?.RoleName ?? '服务员'
/**
 * The keys are the column names of the rows, because both recharge reports spread the result
 * straight into theirs.
 */
const rechargeSums = (rows: Recharged[]) => ({
  paymoney: total(rows, ({ money }) => money),
  ct: total(rows, ({ count }) => count),
  zsmoney: total(rows, ({ bonus }) => bonus)
})
/** Who took money for cards, with all that was taken. */
const rechargedBy = (shop: Shop, stretch: Stretch, name: string) =>
  grouped(recharges(shop, stretch), ({ by }) => by).filter(([by]) => !name || by === name)

export const staffReportsAnswers: Answers<StaffReportsEndpoints> = {
  'Report/Get_Emp_KDTJ': (ask, visit) => {
    const { shop, at } = needs(visit, '查看开单统计')
    return done({ realdata: openedRows(shop, at, ask) })
  },
  'Report/Get_Emp_KDTJ_Detail': (ask, visit) => {
    const { shop, at } = needs(visit, '查看开单统计')
    return pageByKey(openedRows(shop, at, ask), ({ staffid }) => staffid, ask)
  },
  'Report/Get_Emp_jzTJ': (ask, visit) => {
    const { shop } = needs(visit, '查看结账统计')
    return done({ realdata: checkoutRows(shop, ask) })
  },
  'Report/Get_Emp_jzTJ_Detail': (ask, visit) => {
    const { shop } = needs(visit, '查看结账统计')
    return pageByKey(checkoutRows(shop, ask), ({ staffid }) => staffid, ask)
  },

  'Report/Get_Emp_KD_Goods': (ask, visit) => {
    const { shop } = needs(visit, '查看开单商品统计')
    return done(goodsOverview(ofOpenedBills, shop, ask))
  },
  'Report/Get_Emp_KD_Goods_Detail': (ask, visit) => {
    const { shop } = needs(visit, '查看开单商品统计')
    return goodsDetails(ofOpenedBills, shop, ask)
  },
  'Report/Get_Emp_JZ_Goods': (ask, visit) => {
    const { shop } = needs(visit, '查看结账商品统计')
    // checkoutSums is first given the shop and returns the function that sums lines, which
    // goodsOverview takes as its last argument.
    const report = goodsOverview(ofCheckouts, shop, ask, checkoutSums(shop))
    // The same chart data goes out under a second name as well; both keys point to one array.
    return done({ ...report, chartdata2: report.chartdata })
  },
  'Report/Get_Emp_JZ_Goods_Detail': (ask, visit) => {
    const { shop } = needs(visit, '查看结账商品统计')
    // Without a staffid the row carries the Id 0, and whatever staffName gives for 0 as the name.
    const emp = { empid: ask.staffid || 0, empname: staffName(ask.staffid || 0) }
    // The person is spread first, so a sum of the same name would win over it.
    return goodsDetails(ofCheckouts, shop, ask, lines => ({ ...emp, ...checkoutSums(shop)(lines) }))
  },
  // the same under other names
  'Report/Get_Emp_goodsDayRpt': ({ cate: classname, ...ask }, visit) => {
    const { shop } = needs(visit, '查看点单统计')
    // The shared overview knows the class as classname, while this request calls it cate. The
    // rename happens on the way in, and two columns are renamed on the way out.
    const { realdata, chartdata } = goodsOverview(ordered, shop, { ...ask, classname })
    // Destructuring takes the old key out of the rest, so rows carry pzcount instead of
    // pzquantity, and the chart mastername instead of MasterName.
    return done({
      realdata: realdata.map(({ pzquantity: pzcount, ...goods }) => ({ ...goods, pzcount })),
      chartdata: chartdata.map(({ MasterName: mastername, ...sums }) => ({ ...sums, mastername }))
    })
  },
  'Report/Get_Emp_goodsDayRpt_Detail': ({ cate: classname, ...ask }, visit) => {
    const { shop } = needs(visit, '查看点单统计')
    return goodsDetails(ordered, shop, { ...ask, classname })
  },

  'Report/Get_Emp_CZTJ': (ask, visit) => {
    const { shop } = needs(visit, '员工报表/查看充值统计')
    // Takes the range as one stretch, so a person has one row however many days it spans, and the
    // largest sum comes first. The detail report below cuts the same range into periods.
    const realdata = rechargedBy(shop, daysOf(shop, ask), ask.staffname)
      .map(([staffname, rows]) => ({ staffname, RoleName: roleOf(staffname), ...rechargeSums(rows) }))
      .sort((one, other) => other.paymoney - one.paymoney)
    return done({ realdata })
  },
  'Report/Get_Employee_CZTJ_Detail': (ask, visit) => {
    const { shop } = needs(visit, '员工报表/查看充值统计')
    // Here a person has one row for each period with recharges. The date is written as digits with
    // midnight added: 2024-05-01 becomes 20240501000000. The inner rows are the recharges of one
    // person and hide the outer name.
    const rows = businessPeriods(shop, ask).flatMap(period =>
      rechargedBy(shop, period, ask.mastername).map(([mastername, rows]): StaffRechargeDayRow => ({
        masterid: staffNamed(mastername)?.Id ?? 0,
        mastername,
        RoleName: roleOf(mastername),
        rjdate: `${dayIn(period)}000000`.replaceAll('-', ''),
        ...rechargeSums(rows)
      }))
    )
    // A name without a member of staff got the Id 0 above, so such rows share one key.
    return pageByKey(rows, ({ masterid }) => masterid, ask)
  },

  'Commission/GetCommissionGoodsList': (ask, visit) => {
    const { shop } = needs(visit, '查看员工提成统计', '员工提成')
    // This request names the ends of its range sdt and edt; businessPeriods expects dt and ed.
    const { sdt: dt, edt: ed, rpttype } = ask
    const rows = businessPeriods(shop, { dt, ed, rpttype }).flatMap(period => commissionRows(shop, period, ask))
    return pageByKey(rows, ({ MasterID }) => MasterID, ask)
  }
}
