import './answers/system'

export { serve } from './server'
