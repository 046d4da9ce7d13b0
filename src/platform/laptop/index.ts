// What a mouse and a keyboard need in order to do all that a finger does. A phone never loads this folder.
import './laptop.css'
import { guideFocus } from './focus'
import { followKeys } from './keys'
import { followMouse } from './mouse'
import { turnWheels } from './wheels'

followMouse()
followKeys()
turnWheels()
guideFocus()
