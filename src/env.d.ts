import 'vue'

declare module 'vue' {
  // What every component passes on to its root element.
  interface ComponentCustomProps {
    role?: string
    tabindex?: number | string
    'aria-label'?: string
    // No signature: it would clash with a component's own `click` that carries a payload.
    onClick?: CallableFunction
  }
}
