import { ref } from 'vue'

/** False while the app is in the background. Browsers and both shells tell it through the document. */
export const inFront = ref(true)

document.addEventListener('visibilitychange', () => (inFront.value = !document.hidden))
