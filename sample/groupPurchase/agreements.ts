/*
 * Keeps the supplementary agreements of group purchases as tasks, with no store of their own. Each
 * seed row becomes a task whose `change` carries the order number, the signing method and the
 * name. The list and the detail both derive the signing status from the task's result, so a
 * decision shows in both without a second write.
 */
import { Hono, type Context } from 'hono'
import type { CarCtrlReplContract, CarCtrlReplContractDetail } from '@/api/groupPurchase'
import { ok } from '../kit/answers'
import { daysAgo } from '../kit/time'
import { findEmployee } from '../world/parties'
import { detailOf, taskKind, taskOf, type Decision, type Task } from '../world/tasks'
import { groupPurchaseOf } from './orders'
import { contractTerms, contractUrl, GROUP, papers } from './seeds'

interface Agreement {
  carCtrlOrdNo: string
  signMethod: 'ONLINE' | 'OFFLINE'
  name: string
}

const rows: [carCtrlOrdNo: string, signMethod: Agreement['signMethod'], name: string, result?: Decision][] = [
  [GROUP.withAgreements, 'ONLINE', '分批交车及尾款支付补充协议', 'S'],
  [GROUP.withAgreements, 'OFFLINE', '过户期限补充协议（盖章件）.pdf', 'S'],
  [GROUP.withAgreements, 'ONLINE', '运费承担补充协议', 'C'],
  [GROUP.ofTwelveCars, 'ONLINE', '质保责任补充协议'],
  [GROUP.ofTwelveCars, 'OFFLINE', '随车资料交接补充协议.pdf'],
]

/**
 * Approval finishes an offline agreement but only opens the signing of an online one: `S` gives
 * SIGN_FIN for the first and SIGNING for the second. `F` and `BACK` share one status.
 */
function statusOf({ result, change }: Task<Agreement>) {
  if (result === 'S') return change!.signMethod === 'ONLINE' ? 'SIGNING' : 'SIGN_FIN'
  return { TO_AUDIT: 'SIGN_TO_AUDIT', F: 'SIGN_AUDIT_REFUSE', BACK: 'SIGN_AUDIT_REFUSE', C: 'SIGN_CANCEL' }[result]
}

function contentOf(c: Context, task: Task<Agreement>): CarCtrlReplContractDetail {
  const { signMethod } = task.change!
  const usual = { signMethod, replContSignStatus: statusOf(task) }
  // An offline agreement has only its scanned paper; template, contract path and signers belong to
  // the online kind.
  if (signMethod === 'OFFLINE') return { ...usual, qeltFileRespVos: papers(c, { 410: 'paper-back.webp' }) }
  // Signer types follow the order of the names: place 0 gives `01`, and it alone gets `S`.
  const signerUrlList = ['售车人', '原车主', '收款人'].map((signerTypeName, at) => ({
    signerType: `0${at + 1}`,
    signerTypeName,
    signSealUrl: `${contractUrl(c)}?contract=${task.bizNo}&signer=0${at + 1}`,
    signStatus: at ? 'N' : 'S',
  }))
  return { ...usual, ...contractTerms, contractPath: contractUrl(c), signerUrlList }
}

/** An agreement is its task; `bizNo` is its `contractId`. */
const startGroupAgreement = taskKind<Agreement>('420', {
  // The place in `rows` is a single digit in both the number and the hour: the first row gets
  // BC20250312001 at 10:20. A tenth row would make its number one digit longer.
  seed: () =>
    rows.map(([carCtrlOrdNo, signMethod, name, result], at) => ({
      bizNo: `BC2025031200${at + 1}`,
      change: { carCtrlOrdNo, signMethod, name },
      result,
      createTime: daysAgo(7, `1${at}:20:00`),
      row: { taskSummarize: name },
    })),
  // An unknown order number ends the whole request here, since `groupPurchaseOf` refuses instead
  // of returning undefined.
  detail: (c, task) => ({
    ...contentOf(c, task),
    carCtrlOrdNo: task.change!.carCtrlOrdNo,
    carCtrlPurcVo: groupPurchaseOf(c, task.change!.carCtrlOrdNo),
    applyName: findEmployee(task.applicantId)?.nickName,
    createTime: task.createTime,
  }),
})

const rowOf = (task: Task<Agreement>): CarCtrlReplContract => ({
  ordTaskId: task.ordTaskId,
  contractId: task.bizNo,
  carAssessResult: task.result === 'C' ? 'CANCEL' : task.result,
  signMethod: task.change!.signMethod,
  [task.change!.signMethod === 'OFFLINE' ? 'contractFileName' : 'contractTitle']: task.change!.name,
  replContSignStatus: statusOf(task),
})

const answerDetail = async (c: Context) => ok(c, detailOf(c, taskOf(c, await c.req.json())))

export default new Hono()
  .get('/mngApp/ctrlPurc/qryReplContract/list', (c) => {
    const own = startGroupAgreement.all(c).filter(({ change }) => change!.carCtrlOrdNo === c.req.query('carCtrlOrdNo'))
    return ok(c, own.map(rowOf))
  })
  .post('/mngApp/ctrlPurc/replContract/qryDetail', answerDetail)
  .post('/mngApp/ctrlPurc/replContract/auditDetail', answerDetail)
