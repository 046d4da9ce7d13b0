import type { CarInfoVo } from '@/api/stock/cars'
import { modifyTag } from '@/api/stock/tags'
import { useAction } from '@/composables/useAction'
import { toast } from '@/platform/messages'
import { route, usePage } from '@/platform/page'
import type { Id } from '@/utils/request'

type Tagged = Pick<CarInfoVo, 'carOrderNo' | 'tagList' | 'tagIdList'>

/** Gives the function that lets the user pick the tags of a car or an order, saves them and reloads. */
export function useTagChange(reload: () => unknown) {
  const page = usePage()
  /** What the picker starts from after a failed save. */
  let unsaved: Id[] | undefined
  const save = useAction(
    async (carOrderNo: string, tagIdList: Id[]) => {
      unsaved = tagIdList
      await modifyTag({ carOrderNo, tagIdList })
      unsaved = undefined
      toast('修改成功')
      await reload()
    },
    { mask: '' },
  )

  return async ({ carOrderNo, tagList, tagIdList }: Tagged) => {
    const present = tagList?.length ? tagList.map(({ tagId }) => tagId) : tagIdList
    const query = { tagIdList: JSON.stringify(unsaved ?? present) }
    const chosen = await page.open<Id[]>(route('pages/carMent/carTagSelect', query))
    if (chosen) await save.run(carOrderNo, chosen)
  }
}
