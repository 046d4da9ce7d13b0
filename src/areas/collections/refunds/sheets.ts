/*
 * Describes two sheets as data: the refund application, and the pay-out order that gives its money
 * back. Conditions on the record decide which rows and sections appear. The application leads on
 * to the payee through `receiverLink`, while the order shows the payee's account in place.
 */
import type { RefundPayOrder, RefundRecord } from '@/api/collections/refunds'
import { paymentType } from '@/codes/audit'
import { auditStatus, BY_PAY_OUT, PAY_OUT_PROOF, payOutMode, REFUND_PROOF } from '@/codes/collections'
import { refundStatus, shownRefundMtd } from '@/codes/collections'
import { BY_HAND } from '@/codes/payments'
import { when, within, type Sections } from '@/components/car-record-sheet/rows'
import { filesOf } from '@/utils/files/attachments'
import type { Id } from '@/utils/request'
import { receiverLink } from './rules'

/**
 * Decides where the link to the payee stands: in a section of its own for a pay-out, otherwise as
 * the last row of the first section. The two conditions are opposites, so it appears exactly once.
 */
const byPayOut = (refund: RefundRecord) => refund.refundMtd === BY_PAY_OUT

/** The back end answers them under the type that they were sent with, or under one of its own. */
function proofsOf({ qeltFileRespVo }: RefundRecord) {
  // Looks under both types and joins what it finds, the files under '1012' first.
  const files = ['1012', REFUND_PROOF].flatMap((fileType) => filesOf(qeltFileRespVo, fileType))
  // The files are grouped again under the one type that the proof row asks for; left under '1012',
  // they would not match its `fileType`. With no files the group remains, with an empty list.
  return [{ fileType: REFUND_PROOF, filePathVoList: files }]
}

/**
 * The refund time waits for the state 'RS', and the applicant is named only for a refund by
 * pay-out.
 */
export const refundInfo: Sections<RefundRecord> = [
  {
    rows: [
      { label: '退款申请编号', of: 'refundNo', copy: true },
      { label: '本次退款金额', of: 'refundAmt', bold: true },
      { label: '退款费用项', of: 'feeNm' },
      { label: '退款方式', of: 'refundMtd', as: shownRefundMtd },
      { label: '申请人', of: 'createBy', show: byPayOut },
      { label: '申请时间', of: 'createTime' },
      { label: '退款时间', of: 'refundSuccTime', show: (refund) => refund.refundStatus === 'RS' },
      { label: '审核状态', of: 'auditStatus', as: auditStatus },
      { label: '退款状态', of: 'refundStatus', as: refundStatus },
      { label: '退款申请备注', of: 'refundRemark' },
      { label: '退款申请凭据', of: proofsOf, fileType: REFUND_PROOF, as: 'files' },
      { label: '退款收款人信息', to: receiverLink, show: (refund) => !byPayOut(refund) },
    ],
  },
  { title: '退款收款人信息', show: byPayOut, rows: [{ label: '收款人信息', to: receiverLink }] },
]

/** `wayText` names one of the company's ways to pay by hand. */
export const payOutInfo = (wayText: (id?: Id) => string | undefined): Sections<RefundPayOrder> => [
  {
    rows: [
      { label: '费用归属方', of: 'traderNm' },
      { label: '具体费用项', of: 'feeNm' },
      { label: '本次退款金额', of: 'payAmount', bold: true },
      { label: '款项类型', of: 'paymentType', as: paymentType },
      { label: '申请人', of: 'createBy' },
      { label: '申请时间', of: 'createTime' },
    ],
  },
  {
    title: '退款收款人信息',
    // An order without a payee shows no section, heading included, and `within` has a record to
    // read from when it does show.
    show: (order) => order.recipientInfo,
    rows: [
      within('recipientInfo', [
        { label: '收款人姓名', of: 'recName' },
        { label: '收款银行卡号', of: 'acctNo' },
        { label: '银行卡开户行', of: 'acctBnk' },
      ]),
    ],
  },
  {
    title: '付款处理',
    // How it was paid is told once the order stands at 'S'. The way, time, proof and remark are
    // entries of a payment by hand, so other ways show the mode alone.
    show: ({ paySts }) => paySts === 'S',
    rows: [
      { label: '付款方式', of: 'payMode', as: payOutMode },
      when(
        ({ payMode }) => payMode === BY_HAND,
        [
          { label: '人工付款方式', of: (order) => wayText(order.offlinePayforType) },
          { label: '付款时间', of: 'paymentTime' },
          { label: '付款凭证', of: 'qeltFileDtoList', fileType: PAY_OUT_PROOF, as: 'files' },
          { label: '处理备注', of: 'handleRemark' },
        ],
      ),
    ],
  },
]
