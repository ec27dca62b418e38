import { renderSVG } from 'uqr'
import { version } from '../package.json'
import { pdfOf } from './pdf'

interface StoredFile { type: string; content: Buffer | string }

/** Nothing newer than this app is offered. */
const uploads = new Map<string, StoredFile>([['/app/version.txt', { type: 'text/plain', content: version }]])

/** Keeps an uploaded file and tells its path. */
export async function keep(file: File): Promise<string> {
  const path = `/upload/file/${uploads.size + 1}.${file.type.split('/').at(-1)}`
  uploads.set(path, { type: file.type, content: Buffer.from(await file.arrayBuffer()) })
  return path
}

/** Makes a document of an uploaded page, and tells its path. */
export function keepAsDocument(path: string): string {
  const document = path.replace(/\.png$/, '.pdf')
  uploads.set(document, { type: 'application/pdf', content: pdfOf(uploads.get(path)!.content as Buffer) })
  return document
}

/**
 * The object storage to which pictures go that others may see: what signs an upload, and where it then lies. The app
 * joins bucket and endpoint with a dot.
 */
export function uploadPolicy(host = 'localhost') {
  return { bucket: 'demo', endpoint: host, dir: 'shared/', signature: 'demo', accessid: 'demo', policy: 'demo', host: `http://${host}/shoes/upload` }
}
export const share = (path: string, key: string) => void uploads.set(`/upload/${key}`, uploads.get(path)!)

export const fileAt = (path: string): StoredFile | undefined => uploads.get(path) ?? tile(path) ?? shoe(path) ?? paper(path)

const svg = (width: number, height: number, content: string): StoredFile =>
  ({ type: 'image/svg+xml', content: `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}">${content}</svg>` })

/** A piece of the map: streets that go on in the next one, a few houses and, here and there, a park. */
function tile(path: string): StoredFile | undefined {
  const [, x, y] = /^\/map\/\d+\/(\d+)\/(\d+)\.svg$/.exec(path)?.map(Number) ?? []
  if (x === undefined || y === undefined) return
  const seed = (x * 7 + y * 13) % 11
  const houses = Array.from({ length: 9 }, (_, at) => `<path fill="#dfe3ea" d="M${14 + (at % 3) * 84 + seed} ${14 + Math.floor(at / 3) * 84}h${36 + ((at + seed) % 4) * 5}v40h-40z"/>`)
  const park = seed % 4 === 0 ? '<path fill="#cfe8cf" d="M92 92h72v72H92z"/>' : ''
  return {
    type: 'image/svg+xml',
    content: `<svg xmlns="http://www.w3.org/2000/svg" width="256" height="256"><path fill="#f4f3ef" d="M0 0h256v256H0z"/>${houses.join('')}${park}`
      + '<path stroke="#fff" stroke-width="12" d="M0 84h256M0 168h256M84 0v256M168 0v256"/><path stroke="#f7d98b" stroke-width="16" d="M0 0h256M0 0v256"/></svg>',
  }
}

const clauses = [
  '甲方：瑞步鞋业　　乙方：员工本人', '一、合同期限以合同信息所列起止日期为准。', '二、乙方按岗位要求完成工作，遵守甲方的规章制度。', '三、工作时间：每日八小时，每周休息一天。',
  '四、计件岗位按工序单价结算，加班另计。', '五、甲方每月十日前支付上月工资。', '六、甲方依法为乙方缴纳社会保险和住房公积金。', '七、甲方提供劳动防护用品和安全培训。',
  '八、一方解除合同，应提前三十日书面通知对方。', '九、双方发生争议，先协商，协商不成可申请仲裁。', '十、本合同自双方签字之日起生效。',
]

/** A customer's signature, the code of the company's public account, and the page of a contract. */
export const signature = '/upload/sign.svg'
export const publicAccount = '/upload/account.svg'
function paper(path: string) {
  if (path === publicAccount) return { type: 'image/svg+xml', content: renderSVG('瑞步鞋业') }
  if (path === signature) return svg(200, 80, '<path fill="none" stroke="#223" stroke-width="3" d="M12 50c20-50 30-40 22 0s30-30 40-18 10 26 34-6 40 30 76-12"/>')
  if (!/^\/upload\/contract\/\d+\.svg$/.test(path)) return
  const lines = clauses.map((clause, index) => `<text x="90" y="${260 + index * 90}">${clause}</text>`)
  return {
    type: 'image/svg+xml',
    content: '<svg xmlns="http://www.w3.org/2000/svg" width="1000" height="1700" font-size="28" fill="#333"><path fill="#fff" d="M0 0h1000v1700H0z"/>'
      + `<text x="500" y="150" text-anchor="middle" font-size="52">劳动合同</text>${lines.join('')}<text x="490" y="1550">员工签名：</text></svg>`,
  }
}

const outline = 'M16 62c2-14 3-24 8-27 7-3 10 7 20 8 12 2 18 9 30 13 10 3 17 4 20 10 1 3 0 8-2 10H18c-4 0-4-7-2-14z'

/** What "/upload/shoe/2f3238.svg" shows: a shoe in that colour. */
function shoe(path: string): StoredFile | undefined {
  const [, color] = /^\/upload\/shoe\/([0-9a-f]{6})\.svg$/.exec(path) ?? []
  if (!color) return
  return svg(110, 110, '<path fill="#f3f1ed" d="M0 0h110v110H0z"/>'
    + `<g stroke="#3a3733" stroke-opacity=".35" stroke-width="1.5" stroke-linejoin="round"><path fill="#${color}" d="${outline}"/>`
    + '<path fill="#fffaf0" d="M16 72h78c2 5 0 9-3 10H20c-5 0-6-5-4-10z"/></g>'
    + '<path stroke="#fffaf0" stroke-width="2" stroke-linecap="round" d="m45 46-5 6m12-3-5 6m12-2-5 6"/>')
}
