import 'vue'

declare module 'vue' {
  // What every component passes on to its root element.
  interface ComponentCustomProps {
    role?: string
    'aria-label'?: string
    onClick?: (event: MouseEvent) => unknown
  }
}
