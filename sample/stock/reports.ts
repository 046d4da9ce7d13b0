/*
 * Keeps the history reports on cars, per company: lists them, shows one, removes one and takes
 * uploads. Reports belong to a vehicle number and a type, not to a car's id. Each car also carries
 * a flag per type, so after a report is added or removed `flagCars` has to run to bring the flags
 * into line. The sample document is served by a router of its own, `open`.
 */
import { randomUUID } from 'node:crypto'
import { Hono, type Context } from 'hono'
import type { ReportLogVo, ReportQuery, ReportUpload } from '@/api/stock/reports'
import { ok, pageOf, publicUrl, refuse } from '../kit/answers'
import { perCompany, sessionOf } from '../kit/company'
import { pdfOf } from '../kit/pdf'
import { shownGroups, storedPicture } from '../kit/pictures'
import { is } from '../kit/rows'
import { daysAgo, minutesAfter, now } from '../kit/time'
import { carOf, cars } from '../world/cars'
import { CAR } from '../world/lot'

/** `flag` is the field by which a car tells that it has such a report. */
const kinds = [
  { cnlTyp: '03', reportType: 'MNT', flag: 'mntFlg' },
  { cnlTyp: '04', reportType: 'INS', flag: 'insFlg' },
  { cnlTyp: 'OFFL', reportType: 'OFF_DETECT', flag: 'detectionFlg' },
] as const

/**
 * Built once when the module loads and sent for each request.
 */
const pdf = pdfOf([
  [
    '车辆历史报告',
    '2021年12月 5,120公里 首次保养，更换机油、机滤',
    '2023年2月 18,460公里 更换空调滤芯、制动液',
    '2024年5月 31,050公里 更换四条轮胎，四轮定位',
    '',
    '未见结构件、发动机与变速箱的维修记录。',
    '',
    '本文为演示用的虚构内容。',
  ],
])

type Facts = Omit<ReportLogVo, 'reportLogNo'>

function seed(c: Context): ReportLogVo[] {
  // The path has to match the route of `open` below.
  const reportFileUrl = publicUrl(c, '/reports/history.pdf')
  const bought = (qryTyp: string): Facts => ({ logType: 'CHNL', qryTyp, reportFileUrl })
  const link = (name: string): Facts => ({ logType: 'URL', reportUrl: `https://reports.example/view/${name}` })
  const pictures = (fileType: string, ...names: string[]) => ({
    fileType,
    filePathVoList: names.map((name) => storedPicture(c, `${name}.webp`)),
  })
  const document = { fileType: '1552', filePathVoList: [{ filePath: 'history.pdf', ossFilePathList: [reportFileUrl] }] }

  // Covers the ways a report can come in, with and without a file, for the one car picked below.
  const maintenance: Facts[] = [
    bought('03'),
    { logType: 'CHNL', qryTyp: '03' },
    { logType: 'FILE', reportFileUrl, qeltFileDtoList: [document, pictures('155', 'paper-back', 'car-4')] },
    link('7f3a9c1e5b2d48f6a0c4e8b1d3f5a7c9?from=4s-store&plate=E5-0126'),
    { logType: 'IMPORT', qeltFileDtoList: [pictures('155', 'paper-registration')] },
    { logType: 'FILE', qeltFileDtoList: [document] },
    ...['01', '02', '05', '06', '03'].map(bought),
    link('2021-first-service'),
  ]
  const { vinNo } = carOf(c, CAR.showpiece)
  // Each car flagged as tested gets a sheet, so that the flag and the list agree from the start.
  const tested = cars(c).filter((car) => car.detectionFlg === 'Y')
  const testSheet = { logType: 'FILE', reportType: 'OFF_DETECT', qeltFileDtoList: [pictures('162', 'paper-back')] }

  return [
    ...maintenance.map((facts): Facts => ({ ...facts, reportType: 'MNT', vinNo })),
    { ...bought('04'), reportType: 'INS', vinNo },
    ...tested.map((car): Facts => ({ ...testSheet, vinNo: car.vinNo })),
  ].map((facts, at) => {
    // Later positions are older: the first row is RP1001 from yesterday, the thirteenth RP1013
    // from 13 days ago.
    const createTime = daysAgo(at + 1, '10:42:00')
    // Only reports from a channel have an order number; for others this is false, and spreading it
    // adds nothing. A report without a file gets no time of success; one created at 10:42 has
    // 10:48.
    const order = facts.logType === 'CHNL' && {
      carQryOrdNo: `QY2025030100${4280 - at}`,
      reportSuccTime: facts.reportFileUrl && minutesAfter(createTime, 6),
    }
    return { ...facts, ...order, reportLogNo: `RP${1001 + at}`, createTime }
  })
}

const reports = perCompany('car reports', seed)

const reportsOn = (c: Context, { vinNo, reportType }: Facts) =>
  reports(c).filter((report) => report.vinNo === vinNo && report.reportType === reportType)

async function askedReport(c: Context) {
  const { reportLogNo } = await c.req.json<ReportLogVo>()
  return reports(c).find((report) => report.reportLogNo === reportLogNo) ?? refuse('记录不存在')
}

/**
 * Counts what is left instead of switching the flag, so removing one of two reports keeps 'Y' and
 * removing the last gives 'N'. The list must have been changed before the call.
 */
function flagCars(c: Context, changed: ReportLogVo) {
  // Relies on stored types being among `kinds`, which holds for the seed and the upload route.
  const { flag } = kinds.find((kind) => kind.reportType === changed.reportType)!
  for (const car of cars(c)) if (car.vinNo === changed.vinNo) car[flag] = reportsOn(c, changed).length ? 'Y' : 'N'
}

export const open = new Hono().get('/reports/history.pdf', (c) =>
  c.body(pdf, 200, { 'Content-Type': 'application/pdf' }),
)

export default new Hono()
  .post('/mng/chnlReportLog/report/queryList', async (c) => {
    const query = await c.req.json<ReportQuery>()
    // A query for another company gets an empty page and no error.
    return ok(c, pageOf(is(query.compId, sessionOf(c).company) ? reportsOn(c, query) : [], query))
  })
  .post('/mng/chnlReportLog/report/detailQuery', async (c) => ok(c, await askedReport(c)))
  .post('/mng/chnlReportLog/report/remove', async (c) => {
    const report = await askedReport(c)
    // Only uploaded, linked or imported reports can be removed.
    if (report.logType === 'CHNL') refuse('通道查询的记录不能删除')
    reports(c).splice(reports(c).indexOf(report), 1)
    flagCars(c, report)
    return ok(c)
  })
  .post('/order/file/mntInsUrl/add', async (c) => {
    const upload = await c.req.json<ReportUpload>()
    // The code sent picks the type: '03' gives MNT, 'OFFL' gives OFF_DETECT.
    const { reportType } = kinds.find((kind) => kind.cnlTyp === upload.cnlTyp) ?? refuse('报告类型不存在')
    // The number is random because one counted from the length could come up again after a
    // removal. Any kind of upload other than 'URL' is stored as a file.
    const report: ReportLogVo = {
      reportLogNo: randomUUID(),
      logType: upload.repoertLogType === 'URL' ? 'URL' : 'FILE',
      reportType,
      vinNo: carOf(c, upload).vinNo,
      createTime: now(),
      reportUrl: upload.reportUrl,
      qeltFileDtoList: shownGroups(c, upload.qeltFileDtoList),
    }
    // In front, as the list runs from newest to oldest.
    reports(c).unshift(report)
    flagCars(c, report)
    return ok(c)
  })
