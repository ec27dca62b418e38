/*
 * Names of the printed codes and labels. Both digits belong to the key, as in `print.model00`.
 */
import { texts } from './texts'

export default texts({
  model00: ['套袋二维码', 'Bag QR Code'],
  model01: ['计件二维码', 'Piece QR Code'],
  model02: ['商品二维码', 'Product QR Code'],
  model03: ['发货标签', 'Shipping Label'],
  model04: ['生产二维码', 'Production QR Code'],
  model05: ['库存二维码', 'Stock QR Code'],
  model06: ['材料二维码', 'Material Qr code'],
})
