// Vant's whole sheet comes first and once, or it would set its own variables again over ours.
import 'vant/lib/index.css'
import './tokens.css'
import './base.css'
import './status.css'
