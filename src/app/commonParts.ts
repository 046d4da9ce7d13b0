// What most screens are made of. It is fetched while the user looks at the workbench,
// so that the first tap waits for one screen's own code and no more.
const parts = import.meta.glob([
  '/src/composables/use{PagedList,EditForm,Options}.ts',
  '/src/components/*/car-{paged-list,load-state,search,dropdown-menu,dropdown-title,nav-tab,base-button}.vue',
  '/src/components/*/car-{info-item,info-title,form-row,picker,picker-form,picker-search}.vue',
])

export async function fetchCommonParts() {
  // One by one, so that a tap in between is not held up. What fails is fetched by the screen that needs it.
  for (const load of Object.values(parts)) await load().catch(() => {})
}
