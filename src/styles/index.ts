// Vant's sheets come first and once, or they would set their own variables again over ours.
import './vantGlyphs.css'
import './vant.css'
import './tokens.css'
import './base.css'
import './status.css'
