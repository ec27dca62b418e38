/**
 * A PDF page that shows a PNG picture. Both pack their pixels in the same way, so these are taken over as they are; a
 * fourth colour, which says how far a pixel is covered, is dropped by the reader.
 */
export function pdfOf(png: Buffer): Buffer {
  const [width, height] = [png.readUInt32BE(16), png.readUInt32BE(20)]
  const isCovering = png[25] === 6
  const pixels: Buffer[] = []
  for (let at = 8; at < png.length; at += png.readUInt32BE(at) + 12) {
    if (png.toString('latin1', at + 4, at + 8) === 'IDAT') pixels.push(png.subarray(at + 8, at + 8 + png.readUInt32BE(at)))
  }
  const colors = isCovering ? '[/DeviceN [/R /G /B /A] /DeviceRGB 6 0 R]' : '/DeviceRGB'
  const packing = `/Filter /FlateDecode /DecodeParms << /Predictor 15 /Colors ${isCovering ? 4 : 3} /Columns ${width} >>`
  const objects = [
    ['<< /Type /Catalog /Pages 2 0 R >>'],
    ['<< /Type /Pages /Kids [3 0 R] /Count 1 >>'],
    [`<< /Type /Page /Parent 2 0 R /MediaBox [0 0 ${width} ${height}] /Contents 4 0 R /Resources << /XObject << /I 5 0 R >> >> >>`],
    stream('', Buffer.from(`${width} 0 0 ${height} 0 0 cm /I Do`)),
    stream(`/Type /XObject /Subtype /Image /Width ${width} /Height ${height} /BitsPerComponent 8 /ColorSpace ${colors} ${packing}`, Buffer.concat(pixels)),
    stream('/FunctionType 4 /Domain [0 1 0 1 0 1 0 1] /Range [0 1 0 1 0 1]', Buffer.from('{ pop }')),
  ]
  const parts = [Buffer.from('%PDF-1.4\n')]
  const length = () => parts.reduce((sum, part) => sum + part.length, 0)
  const places = objects.map((object, index) => {
    const place = length()
    parts.push(...[`${index + 1} 0 obj\n`, ...object, '\nendobj\n'].map((part) => Buffer.from(part as string)))
    return `${String(place).padStart(10, '0')} 00000 n \n`
  })
  const end = length()
  parts.push(Buffer.from(`xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${places.join('')}trailer << /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${end}\n%%EOF`))
  return Buffer.concat(parts)
}

const stream = (facts: string, content: Buffer) => [`<< ${facts} /Length ${content.length} >>\nstream\n`, content, '\nendstream']
