/*
 * Draws the given `data` as an SVG QR code.
 */
import { renderSVG } from 'uqr'
import { document } from '../server'

document('/emp/product/qrLink', ({ data = '' }) => renderSVG(data, { border: 4 }), 'image/svg+xml')
