import './history'
import './print'

// Every file of answers speaks for its own area.
import.meta.glob('./answers/*.ts', { eager: true })

export { serve } from './server'
