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
  const save = useAction(
    async (carOrderNo: string, tagIdList: Id[]) => {
      await modifyTag({ carOrderNo, tagIdList })
      toast('修改成功')
      await reload()
    },
    { mask: '' },
  )

  return async ({ carOrderNo, tagList, tagIdList }: Tagged) => {
    const present = tagList?.length ? tagList.map(({ tagId }) => tagId) : tagIdList
    const query = { tagIdList: present && JSON.stringify(present) }
    const chosen = await page.open<Id[]>(route('pages/carMent/carTagSelect', query))
    if (chosen) await save.run(carOrderNo, chosen)
  }
}
