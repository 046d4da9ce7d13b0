import '@/styles'
import { start } from '@/app/start'

// An outside page that framed the app could lay it unseen under its own buttons, and so take a tap for an approval.
if (window === window.top) void start()
