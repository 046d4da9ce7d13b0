/*
 * Holds the menu of the workbench as data and filters it by the permissions of the signed-in user.
 * `entry` builds an item from its label, picture, page and optional permission and badge key, and
 * `sections` groups the items under a title and a tint. `allowedSections` first drops whole
 * sections by `needsOneOf`, then thins the entries of those that remain by their own permissions.
 * It asks `$auth` anew on each call and returns new section objects, so the table itself stays as
 * written. `?raw` imports an icon as the SVG's text, so `picture` is markup and not an address.
 */
import addressBook from '@phosphor-icons/core/duotone/address-book-duotone.svg?raw'
import bank from '@phosphor-icons/core/duotone/bank-duotone.svg?raw'
import calendarCheck from '@phosphor-icons/core/duotone/calendar-check-duotone.svg?raw'
import calendarPlus from '@phosphor-icons/core/duotone/calendar-plus-duotone.svg?raw'
import carProfile from '@phosphor-icons/core/duotone/car-profile-duotone.svg?raw'
import chartLineUp from '@phosphor-icons/core/duotone/chart-line-up-duotone.svg?raw'
import clipboardText from '@phosphor-icons/core/duotone/clipboard-text-duotone.svg?raw'
import coins from '@phosphor-icons/core/duotone/coins-duotone.svg?raw'
import deviceMobile from '@phosphor-icons/core/duotone/device-mobile-duotone.svg?raw'
import fileText from '@phosphor-icons/core/duotone/file-text-duotone.svg?raw'
import garage from '@phosphor-icons/core/duotone/garage-duotone.svg?raw'
import gauge from '@phosphor-icons/core/duotone/gauge-duotone.svg?raw'
import handCoins from '@phosphor-icons/core/duotone/hand-coins-duotone.svg?raw'
import notePencil from '@phosphor-icons/core/duotone/note-pencil-duotone.svg?raw'
import notebook from '@phosphor-icons/core/duotone/notebook-duotone.svg?raw'
import qrCode from '@phosphor-icons/core/duotone/qr-code-duotone.svg?raw'
import receipt from '@phosphor-icons/core/duotone/receipt-duotone.svg?raw'
import sealCheck from '@phosphor-icons/core/duotone/seal-check-duotone.svg?raw'
import shieldCheck from '@phosphor-icons/core/duotone/shield-check-duotone.svg?raw'
import shoppingBagOpen from '@phosphor-icons/core/duotone/shopping-bag-open-duotone.svg?raw'
import signIn from '@phosphor-icons/core/duotone/sign-in-duotone.svg?raw'
import signOut from '@phosphor-icons/core/duotone/sign-out-duotone.svg?raw'
import stack from '@phosphor-icons/core/duotone/stack-duotone.svg?raw'
import stamp from '@phosphor-icons/core/duotone/stamp-duotone.svg?raw'
import storefront from '@phosphor-icons/core/duotone/storefront-duotone.svg?raw'
import userGear from '@phosphor-icons/core/duotone/user-gear-duotone.svg?raw'
import userPlus from '@phosphor-icons/core/duotone/user-plus-duotone.svg?raw'
import usersThree from '@phosphor-icons/core/duotone/users-three-duotone.svg?raw'
import wallet from '@phosphor-icons/core/duotone/wallet-duotone.svg?raw'
import { $auth } from '@/store/auth'

/** `badge` is a key of the to-do counts. */
function entry(text: string, picture: string, url: string, permission?: string, badge?: string) {
  // Without a `permission`, an entry passes the filter in `allowedSections` for everyone whose
  // section is kept. `badge` is the fifth argument, so an entry with a badge but no permission
  // must write `undefined` in between, as 审核中心 does; in fourth place 'auditTotal' would be taken
  // for a permission, and the badge would be lost. `url` may carry a query: 买入提交 and 卖出提交 open the
  // same page with a different `type`. The url, query included, tells entries apart; `text`
  // doesn't, since 认证审核 stands in two sections with different pages and badges.
  return { text, picture, url, permission, badge }
}

/**
 * Sections and entries come out in the order written here. `needsOneOf` and an entry's
 * `permission` are asked separately, and both must let an entry through. For a user whom `$auth`
 * grants just 'pubbase:appVersions', 内部业务管理 stays and holds 版本管理 alone, 过户管理 is dropped, and 业务管理
 * is reduced to 审核中心, which names no permission. A section without `needsOneOf` is kept whatever
 * becomes of its entries, so 资金管理 would come back for that user with an empty `entries`. The
 * returned sections are spread copies and still carry their `needsOneOf`.
 */
const sections = [
  {
    title: '业务管理',
    tint: 'var(--pic-work)',
    entries: [
      entry('认证审核', sealCheck, '/pages/audit/authentication', 'vorn:pc:dealer:edit', 'authNum'),
      entry('车辆评估', gauge, '/pages/carAssess/index', 'mngApp:offlineTask:assess', 'carEst'),
      entry('订单代录', notePencil, '/pages/carProcurement/index', 'purcSubmit:agentApply'),
      entry('代采订单', shoppingBagOpen, '/pages/purcOrderList/index', 'purcSubmit:ordlistQuery'),
      entry('自营订单', clipboardText, '/pages/selfOrderList/list', 'mngApp:ord:queryList'),
      entry('客户管理', addressBook, '/pages/interiorClient/clientList', 'mngCust:regis:list'),
      entry('审核中心', stamp, '/pages/procurementPayment/list', undefined, 'auditTotal'),
      entry('费用管理', coins, '/pages/procurementPayment/payCheck/list', 'mngFee:feeApply'),
      entry('集采管理', stack, '/pages/carGroupBuying/list', 'carGroup:purc'),
      entry('库存管理', garage, '/pages/carMent/list', 'carInfo:inventoryListQuery'),
      entry('预售管理', calendarCheck, '/pages/preSellManager/preSellManager', 'mngApp:carBook:qryPageList'),
      entry('预采管理', calendarPlus, '/pages/prePurcMent/prePurcList/index', 'mngApp:prePurc:qryPageList'),
      entry('批量出售', carProfile, '/pages/carBatchSale/list', 'mngApp:batch:sell'),
    ],
  },
  {
    title: '内部业务管理',
    tint: 'var(--pic-office)',
    needsOneOf: [
      'comp:mng:queryPage',
      'customer:contractTemplApply:list',
      'mng:compRegistAuth:listQuery',
      'mng:compAuth:queryPage',
      'system:userPartner:list',
      'customer:compBase:tradeListComp',
      'pubbase:appVersions',
    ],
    entries: [
      entry('客户开通', userPlus, '/pages/dealerMent/dealerList', 'comp:mng:queryPage'),
      entry('合同定制', fileText, '/pages/contractCustom/contractList', 'customer:contractTemplApply:list'),
      entry(
        '认证审核',
        sealCheck,
        '/pages/dealerAuthCheck/list',
        'mng:compRegistAuth:listQuery',
        'compRegisAuthToAudit',
      ),
      entry('开通审核', shieldCheck, '/pages/dealerOpenCheck/list', 'mng:compAuth:queryPage', 'compAuthToAudit'),
      entry('人员管理', usersThree, '/pages/personnelManagement/index', 'system:userPartner:list'),
      entry('经销商管理', storefront, '/pages/dealerMentInterior/list', 'customer:compBase:tradeListComp'),
      entry('版本管理', deviceMobile, '/pages/appVersions/index', 'pubbase:appVersions'),
      entry('用户管理', userGear, '/pages/systemUser/list', 'system:user:list'),
    ],
  },
  {
    title: '资金管理',
    tint: 'var(--pic-money)',
    entries: [
      entry('付款管理', handCoins, '/pages/paymentManagement/list', 'ordDtPurchase:mobilePayInfo', 'platToPay'),
      entry('收款管理', wallet, '/pages/sellCollMent/list', 'ordDtRecieve:mobileReceList', 'carSalesNum'),
      entry('主体及账户管理', bank, '/pages/accountOpen/accList', 'trade:elecAcc:list'),
      entry('记账管理', notebook, '/pages/accountMent/index', 'feeManage:feeDetail'),
      entry('发票管理', receipt, '/pages/invoiceApply/ordList/index', 'invoiceApply:chargeQueryPage'),
      entry('增值收入', chartLineUp, '/pages/appreciationIcome/appreciaList', 'feeManage:addIncomeList'),
      entry('快捷收款', qrCode, '/pages/collectionMent/collList/index', 'fast:collection', 'quickReceNum'),
    ],
  },
  {
    title: '过户管理',
    tint: 'var(--pic-transfer)',
    needsOneOf: ['endorse:apply', 'mercCarTrans:car:apply', 'ordtask:endorse:list', 'ordtask:carTrans:list'],
    entries: [
      entry('买入提交', signIn, '/pages/subtranendose/index?type=endose', 'endorse:apply'),
      entry('卖出提交', signOut, '/pages/subtranendose/index?type=trans', 'mercCarTrans:car:apply'),
    ],
  },
]

/** The sections and entries that the signed-in user may use. */
export const allowedSections = () =>
  sections
    .filter(({ needsOneOf }) => !needsOneOf || $auth.hasPermiOr(needsOneOf))
    .map((section) => ({
      ...section,
      entries: section.entries.filter(({ permission }) => !permission || $auth.hasPermi(permission)),
    }))
