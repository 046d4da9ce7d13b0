/** Every permission that the app tests. */
export const allPermissions = `
  cancel:prePurc carGroup:purc carInfo:delete:ment carInfo:enterTime:update carInfo:inventoryListQuery
  carInfo:inventoryReminderCycle:update carInfo:priceMarkUpt carInfo:update carInfo:updateStoreSts comp:mng:queryPage
  customer:compBase:tradeListComp customer:contractTemplApply:list dataDetail:query endorse:apply fast:collection
  fast:collection:refund feeManage:addIncome:commint feeManage:addIncome:delete feeManage:addIncome:verify
  feeManage:addIncomeList feeManage:feeDetail homeWarning:detailQuery homeWarning:set interior:price
  inventoryDetail:query invoiceApply:chargeQueryPage mainOrd:payment mercCarTrans:car:apply mng:checkoutStatus:update
  mng:compAuth:queryPage mng:compRegistAuth:listQuery mng:prucPrice:update mng:update:installmentInfo
  mngApp:batch:sell mngApp:carBook:qryPageList mngApp:offlineTask:assess mngApp:ord:queryList
  mngApp:prePurc:qryPageList mngApp:user:updateShare mngCust:regis:list mngFee:feeApply ord:purcCancel ord:sellCancel
  ordDtPurchase:cancelPay ordDtPurchase:mngApp:purcPaySubOrdSplit ordDtPurchase:mobilePayInfo ordDtPurchase:payRefund
  ordDtPurchase:paySingle ordDtPurchase:payUpdateInfo ordDtRecieve:add ordDtRecieve:mobileReceList
  ordDtRecieve:triggerRec ordParam:update order:carMemo:add ordtask:carTrans:list ordtask:endorse:list
  payProof:download plat:yunDetail pubbase:appVersions purc:detailQuery:app purcSubmit:agentApply
  purcSubmit:ordlistQuery sell:detailQuery:app single:confirmation sonOrd:payment system:user:list
  system:userPartner:list trade:elecAcc:list update:car:source update:client:source vorn:pc:dealer:edit
  car:bicycle:profit single:car:balance single:car:EstimatedGrossProfit single:car:income single:car:payment
`
  .trim()
  .split(/\s+/)
