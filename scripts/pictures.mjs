// Draws the pictures of the app into public/static. Run it again after changing a table below:
//
//   apt-get install chromium pngquant qrencode ffmpeg
//   node scripts/pictures.mjs [sheet.png]
//
// The sheet shows every picture with its name, to look them over side by side.
import { execFileSync } from 'node:child_process'
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import { fileURLToPath } from 'node:url'
import { chromium } from 'playwright-core'
import { findChromium } from './install.mjs'

/**
 * The tables and drawings below share these colours, so a change here shows in many files at once.
 * Blue reaches furthest: the logo, the active tabs, two menu and quick action groups and most line
 * glyphs.
 */
const blue = '#1b63d8'
const teal = '#0c98a6'
const violet = '#6a4fcf'
const rust = '#dd6027'
const ruby = '#c23d72'
const leaf = '#2b8a56'
const slate = '#4b6584'
const sky = '#2b8fd4'
const red = '#e0443e'
const green = '#159a55'
const orange = '#f07818'
const dark = '#333333'
const grey = '#7a8494'
const pale = '#b9c1cd'
const white = '#ffffff'

/**
 * The functions of the menu by the number of their icon, one colour for each group of the menu. A text names the glyph
 * and then its signs: "scan" frames it like a viewfinder, "new" adds a plus, any other sign stands at the foot.
 */
const functions = [
  [blue, { // Sales orders
    1: 'clipboard-list new', 2: 'shoe', 3: 'clipboard-list', 4: 'file-pencil', 5: 'truck-delivery',
    8: 'truck-delivery sum', 9: 'presentation-analytics', 12: 'package wait', 16: 'user sum', 17: 'user truck',
    146: 'truck-return', 148: 'truck-return new',
  }],
  ['#d18a00', { // Finance
    18: 'coin-yuan new', 19: 'cash-banknote in', 20: 'report-money', 21: 'transaction-yuan',
    22: 'presentation-analytics', 23: 'receipt', 24: 'user yuan',
  }],
  [teal, { // Customers
    26: 'user new', 27: 'address-book', 140: 'user star', 171: 'map-pins',
  }],
  [violet, { // Warehouse
    29: 'package in', 30: 'package out', 31: 'arrows-left-right', 32: 'truck-delivery', 33: 'package scan in',
    34: 'package scan out', 35: 'list-details', 36: 'arrows-down-up', 37: 'packages', 38: 'presentation-analytics',
    40: 'user out', 41: 'qrcode', 142: 'shoe truck', 143: 'building-warehouse truck',
  }],
  [rust, { // Piece-work
    42: 'shirt scan', 43: 'eye-off scan', 44: 'chart-bar', 45: 'clipboard-check', 47: 'sewing-machine scan',
    48: 'presentation-analytics', 49: 'sewing-machine list', 50: 'list-numbers', 51: 'template', 52: 'qrcode machine',
    57: 'shirt list', 58: 'arrows-join', 60: 'qrcode', 61: 'progress-check', 130: 'box in', 137: 'coin-yuan',
    152: 'trophy',
  }],
  [ruby, { // Production
    162: 'stack-2 scan', 163: 'qrcode', 164: 'sum', 165: 'stack-2 list', 166: 'coin-yuan', 167: 'chart-bar',
  }],
  [leaf, { // Purchasing
    62: 'basket new', 63: 'basket', 64: 'truck-return new', 65: 'truck-return', 66: 'list-details', 67: 'leather list',
    68: 'arrows-down-up', 70: 'clipboard-list out new', 71: 'clipboard-list out', 72: 'clipboard-list in new',
    73: 'clipboard-list in', 74: 'presentation-analytics', 75: 'building-warehouse', 76: 'sitemap store',
    77: 'building-store', 78: 'sitemap material', 79: 'leather', 80: 'building-store new', 81: 'leather new',
    87: 'qrcode', 131: 'clipboard-list scan out', 135: 'leather scan out', 136: 'leather scan in',
  }],
  [slate, { // Master data
    90: 'id-badge-2 new', 91: 'id-badge-2', 92: 'truck new', 93: 'truck', 94: 'presentation-analytics',
    95: 'calendar-event', 96: 'calendar-event new', 97: 'layout-kanban', 98: 'shoe', 99: 'shoe new',
    100: 'building-warehouse', 101: 'building-warehouse new', 103: 'sitemap user', 104: 'vip', 105: 'sitemap shoe',
    106: 'sitemap yuan', 107: 'credit-card', 108: 'palette', 114: 'printer', 144: 'shoe scan', 145: 'shoe list',
    158: 'list-tree', 159: 'list-tree edit',
  }],
  [sky, { // Office
    125: 'rubber-stamp', 127: 'fingerprint', 128: 'calendar-time', 129: 'target-arrow', 138: 'beach',
    139: 'receipt-yuan', 153: 'award', 160: 'file-certificate', 172: 'star new',
  }],
  ['#8a5f3f', { // Outside warehouses
    39: 'shopping-bag', 132: 'basket', 133: 'package out', 134: 'package in',
  }],
  ['#a548b3', { // Print shop
    161: 'printer list', 168: 'printer scan', 169: 'wallpaper edit',
  }],
  [grey, { // Other
    122: 'message-report', 123: 'lifebuoy', 170: 'qrcode',
  }],
]

/** The quick actions of the home tab by their number. */
const quickActions = {
  1: [blue, 'shopping-cart scan'],
  2: [rust, 'shirt scan'],
  3: [blue, 'shopping-cart'],
  4: [rust, 'shirt find'],
  5: [slate, 'shoe scan'],
  6: [slate, 'shoe find'],
  7: [ruby, 'stack-2 scan'],
  8: [ruby, 'stack-2 find'],
  9: [leaf, 'truck-delivery'],
  10: [leaf, 'basket scan'],
  11: [sky, 'star'],
}

/** What stands at the foot of a tile. In and out have colours of their own: they must be told apart at a glance. */
const signs = {
  in: ['arrow-down', green],
  out: ['arrow-up', orange],
  edit: ['pencil'],
  find: ['search'],
  list: ['list'],
  machine: ['settings'],
  material: ['leather'],
  shoe: ['shoe'],
  star: ['star'],
  store: ['building-store'],
  sum: ['chart-bar'],
  truck: ['truck'],
  user: ['user'],
  wait: ['clock'],
  yuan: ['currency-yuan'],
}

/** Line glyphs on a clear ground: file, glyph, colour. */
const glyphs = `
  picture/add.png              plus                ${blue}
  picture/addc.png             user-plus           ${blue}
  picture/arrow_03.png         chevron-down        ${grey}
  picture/arrow_07.png         chevron-down        ${dark}
  picture/arrow_11.png         chevron-down        ${white}
  picture/arrow_12.png         arrow-up-right      ${pale}
  picture/arrow_left.png       chevron-left        ${grey}
  picture/arrow_right.png      chevron-right       ${grey}
  picture/back.png             backspace           ${dark}
  picture/btn_add.png          circle-plus         ${blue}
  picture/btn_del.png          circle-minus        ${blue}
  picture/cart.png             shopping-cart       ${blue}
  picture/close.png            x                   ${grey}
  picture/close_eye.png        eye-closed          ${grey}
  picture/copy.png             copy                ${grey}
  picture/customer_add01.png   user                ${grey}
  picture/day.png              calendar            ${grey}
  picture/del.png              trash               ${red}
  picture/dislike.png          thumb-down          ${grey}
  picture/dislike_active.png   thumb-down-filled   ${blue}
  picture/file.png             file-text           ${grey}
  picture/finished.png         circle-check-filled ${green}
  picture/go.png               navigation          ${blue}
  picture/heart.png            heart               ${pale}
  picture/like.png             thumb-up            ${grey}
  picture/like_active.png      thumb-up-filled     ${blue}
  picture/loading.png          loader-2            ${blue}
  picture/lock.png             lock                ${grey}
  picture/mark_add.png         circle-plus-filled  ${blue}
  picture/mark_remove.png      circle-minus-filled ${red}
  picture/open_eye.png         eye                 ${grey}
  picture/order_02.png         zoom-scan           ${blue}
  picture/order_05.png         zoom-scan           ${blue}
  picture/order_edit.png       edit                ${blue}
  picture/phone.png            phone               ${blue}
  picture/pos_01.png           map-pin             ${grey}
  picture/postion.png          map-pin             ${blue}
  picture/product.png          package             ${grey}
  picture/replace.png          replace             ${blue}
  picture/required.png         asterisk            ${red}
  picture/retrospect.png       zoom-scan           ${blue}
  picture/save.png             device-floppy       ${blue}
  picture/search_02.png        search              ${grey}
  picture/set.png              settings            ${grey}
  picture/share.png            share               ${blue}
  picture/statistics.png       chart-bar           ${blue}
  picture/warehouse.png        building-warehouse  ${grey}
  picture/ic24-list-bullet.svg list                ${grey}
  picture/local.svg            map-pin             ${blue}

  picture/my/about.png         info-circle         ${blue}
  picture/my/account.png       file-invoice        ${blue}
  picture/my/bluetooth.png     printer             ${blue}
  picture/my/card.png          id                  ${blue}
  picture/my/draft.png         file-pencil         ${blue}
  picture/my/feedback.png      message-report      ${blue}
  picture/my/message.png       message             ${blue}
  picture/my/notice.png        speakerphone        ${blue}
  picture/my/printlist.png     template            ${blue}
  picture/my/recommend.png     qrcode              ${blue}
  picture/my/set.png           settings            ${blue}
  picture/my/user.png          users               ${blue}

  icon/add.png                 plus                ${blue}
  icon/arrow-down.png          chevron-down        ${grey}
  icon/arrow-right.png         chevron-right       ${grey}
  icon/del.png                 trash               ${red}
  icon/del-dis.png             trash               ${pale}
  icon/edit.png                edit                ${blue}
  icon/edit-dis.png            edit                ${pale}
  icon/nowselect.png           pin-filled          ${red}
  icon/pg_selected.png         check               ${blue}
  icon/wrong.png               circle-x-filled     ${red}
`

/** The tabs, each in two states. */
const tabs = { home: 'home', action: 'layout-grid', st: 'chart-pie', my: 'user' }

/** The dashboards look for these in a folder of their own. */
const forDashboards = ['arrow_07', 'arrow_11', 'close', 'customer_add01', 'day', 'empty', 'pos_01', 'product']

/**
 * `currentColor` takes the colour that `glyph` sets on the group around a shape. The stroke width
 * must keep exactly this spelling, since `glyph` finds it by its text and puts the wanted width in
 * its place.
 */
const strokes = 'fill="none" stroke="currentColor" stroke-linecap="round" stroke-linejoin="round" stroke-width="2"'
/**
 * These come before a library glyph of the same name and use the same grid of 24 by 24. The filled
 * one has no strokes, so a stroke width leaves it as it is; `evenodd` makes its inner bar a hole
 * through which the ground shows.
 */
const ownGlyphs = {
  'leather': `<path ${strokes} d="M9.5 3.5Q12 6 14.5 3.5L16 7l4-1.5L21 9l-3.5 2.5q-1 2 0 4L21 18l-2 3-4-2q-3-1.5-6 0
    l-4 2-2-3 3.5-2.5q1-2 0-4L3 9l1-3.5L8 7z"/>`,
  'sewing-machine': `<path ${strokes} d="M3 20h18M4 5h13a3 3 0 0 1 3 3v12h-5v-8H9v2H4zm2.5 9v3M12 5V3"/>`,
  'circle-minus-filled': `<path fill="currentColor" fill-rule="evenodd"
    d="M12 2a10 10 0 1 1 0 20 10 10 0 0 1 0-20M8 11a1 1 0 0 0 0 2h8a1 1 0 0 0 0-2z"/>`,
}
/**
 * Found from the place of this script, not from the folder it is started in. Only the `icons`
 * entries are searched, so a name must stand there or in `ownGlyphs`.
 */
const library = JSON.parse(readFileSync(new URL('../node_modules/@iconify-json/tabler/icons.json', import.meta.url)))

/**
 * Falsy parts are dropped, which lets callers write `condition && shape` without the word "false"
 * landing in the picture. Only a `viewBox` is set and no size, so the same drawing fits whatever
 * size the page gives it.
 */
const svg = (width, height, ...content) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}">${content.filter(Boolean).join('')}</svg>`

/** A glyph at a place; its strokes are as wide as asked whatever its size, so that all pictures look of one family. */
function glyph(name, x, y, size, color, stroke) {
  const body = ownGlyphs[name] ?? library.icons[name]?.body
  // Stops on a misspelt name. The table of pictures is complete before the browser starts, so such
  // a mistake ends the run before a file is written.
  if (!body) throw new Error(`No glyph is called ${name}`)
  // The group is scaled as a whole, strokes included, so the width is divided by the scale first.
  // At size 28 the scale is 1.167: a stroke of 2.4 is written as 2.057 and comes out as 2.4 again.
  const scale = size / 24
  return `<g transform="translate(${x} ${y}) scale(${scale})" color="${color}">${
    body.replaceAll('stroke-width="2"', `stroke-width="${stroke / scale}"`)}</g>`
}

/**
 * Fills the whole grid at scale 1. In a file of 96 pixels the stroke of 2 becomes 8 pixels wide,
 * in a tab of 81 pixels 6.75.
 */
const line = (name, color) => svg(24, 24, glyph(name, 0, 0, 24, color, 2))
const disc = (x, y, radius, color) => `<circle cx="${x}" cy="${y}" r="${radius}" fill="${color}"/>`

/** A white glyph with its signs on a coloured tile. */
function tile(color, text) {
  // The first word is split off, so a glyph that shares its name with a sign, like "shoe" in "shoe
  // list", is not taken for one.
  const [name, ...words] = text.split(' ')
  const isScan = words.includes('scan')
  // The first word that `signs` knows wins, and a tile shows no second one. "clipboard-list out
  // new" gives the arrow up in orange, while "new" is handled apart. Without a sign both values
  // stay undefined, and so the layers for it are left out.
  const [sign, signColor] = signs[words.find((word) => word in signs)] ?? []
  // A glyph shrinks to make room: 22 inside the viewfinder, 26 beside a sign, 28 alone.
  const size = isScan ? 22 : sign ? 26 : 28
  // Centres the glyph, and moves it 2 up and left when a sign takes the lower right corner: 28
  // starts at 10, 26 at 9. Inside the viewfinder it stays centred at 13 even with a sign, or it
  // would sit askew in the frame.
  const start = (48 - size) / 2 - (sign && !isScan ? 2 : 0)
  // Later layers cover earlier ones, so the order counts. Beneath each white disc lies one in the
  // tile's colour that is 1.5 wider and cuts a gap between glyph and sign. A sign with a colour of
  // its own gets a smaller disc on the white one, which leaves a white rim, and turns white
  // itself.
  return svg(48, 48,
    `<rect width="48" height="48" rx="12" fill="${color}"/>`,
    isScan && `<path d="M8 15v-4a3 3 0 0 1 3-3h4M33 8h4a3 3 0 0 1 3 3v4M40 33v4a3 3 0 0 1-3 3h-4M15 40h-4
      a3 3 0 0 1-3-3v-4" fill="none" stroke="#fff" stroke-width="2.4" stroke-linecap="round"/>`,
    glyph(name, start, start, size, white, 2.4),
    words.includes('new') && disc(37, 11, 8.5, color) + disc(37, 11, 7, white) + glyph('plus', 31, 5, 12, color, 2.4),
    sign && disc(36, 36, 11, color) + disc(36, 36, 9.5, white),
    sign && (signColor
      ? disc(36, 36, 8, signColor) + glyph(sign, 29.5, 29.5, 13, white, 2.4)
      : glyph(sign, 29.5, 29.5, 13, color, 1.7)),
  )
}

/**
 * The functions' tiles in one picture, for a slow network brings thirty files one after the other. The tile with the number 35
 * stands in column 3 of row 2, both from 0. `FunctionTile` knows that as well.
 */
const [columns, rows, cell] = [16, 11, 50]
/**
 * The key alone decides the place: 35 stands at x 151 and y 101, with a margin of 1 around its 48
 * units. Two groups that use the same number would draw over each other. The 11 rows hold numbers
 * up to 175; a higher one falls outside the picture until `rows` grows. Only the first "<svg" is
 * replaced, which is the tile's own.
 */
const functionTiles = () => svg(columns * cell, rows * cell, ...functions.flatMap(([color, group]) =>
  Object.entries(group).map(([number, text]) => tile(color, text)
    .replace('<svg', `<svg x="${(number % columns) * cell + 1}" y="${Math.floor(number / columns) * cell + 1}" width="48" height="48"`))))

/**
 * The ground is the glyph's colour at 14 percent, so one colour sets both. The glyph of 28 starts
 * at 10 and so shares the disc's centre at 24.
 */
const badge = (name, color) =>
  svg(48, 48, `<g opacity=".14">${disc(24, 24, 24, color)}</g>`, glyph(name, 10, 10, 28, color, 2.4))

/**
 * The tip lies at 17.5, 49, the middle of the lower edge, which is the point to put on a place on
 * a map. The three pins are drawn at three times this size, 105 by 150.
 */
const pin = (color) => svg(35, 50,
  `<path d="M17.5 1C8 1 1 8 1 17.3 1 29 17.5 49 17.5 49S34 29 34 17.3C34 8 27 1 17.5 1z" fill="${color}" stroke="#fff"
    stroke-width="1.5"/>`,
  disc(17.5, 17, 6.5, white))

/**
 * Takes off the XML declaration, which has no place inside another drawing or a page, and the
 * fixed size, so that the code fills what it is given. The "<svg" at the start must remain, for
 * one caller replaces it to set place and size. `crispEdges` keeps the modules from blurring at
 * their edges.
 */
const qrCode = (text) => execFileSync('qrencode', ['-t', 'SVG', '-m', '0', '-o', '-', text], { encoding: 'utf8' })
  .replace(/^<\?xml.*\?>/, '').replace(/<svg width="\S*" height="\S*"/, '<svg shape-rendering="crispEdges"')

/** Bars and gaps by turns: what a bar code looks like, for samples that nobody scans. */
function barCode() {
  // Runs along as the right edge of what has been placed. The digits are widths, bars at even and
  // gaps at odd positions: 2, 1, 1 gives a bar from 0 to 2, a gap to 3 and a bar to 4.
  let x = 0
  const bars = [...'211214131112231113211122113121411131123112112331112'].map(Number).map((width, index) => {
    x += width
    return index % 2 ? '' : `<rect x="${x - width}" width="${width}" height="30"/>`
  })
  // Reads `x` only after all widths are added, when it is the full width. Moved above the loop,
  // the ground and the view would be 0 wide.
  return svg(x, 30, `<rect width="${x}" height="30" fill="#fff"/>`, ...bars)
}

/**
 * The inner group is drawn on a grid of 24, which the scale brings to 40 of the tile's 48 units.
 * The same drawing goes into two PNG sizes and, as it stands, into an SVG file, so it must not
 * lean on styles of a page.
 */
const logo = svg(48, 48, `<rect width="48" height="48" rx="12" fill="${blue}"/>
  <g transform="translate(4 3) scale(1.667)">
    <path d="M4 6h5.426a1 1 0 0 1 .863.496l1.064 1.823a3 3 0 0 0 1.896 1.407l4.677 1.114A4 4 0 0 1 21 14.73V17
      a1 1 0 0 1-1 1H4a1 1 0 0 1-1-1V7a1 1 0 0 1 1-1" fill="#fff"/>
    <path d="M6 9.5l2.3 5 2.3-5" fill="none" stroke="${blue}" stroke-width="1.7" stroke-linecap="round"
      stroke-linejoin="round"/>
  </g>`)

/**
 * Its 240 by 180 units have the ratio of the 480 by 360 pixels it is drawn at. With another ratio
 * the browser would fit it in and leave empty strips.
 */
const emptyBox = svg(240, 180, `
  <ellipse cx="120" cy="92" rx="104" ry="70" fill="#eef3fb"/><ellipse cx="120" cy="152" rx="74" ry="7" fill="#d6e0f0"/>
  <path d="M70 84h100l-13-17H83z" fill="#8facdf"/>
  <path d="M70 84l13-17-26-9-15 17zM170 84l-13-17 26-9 15 17z" fill="#dce7f9"/>
  <path d="M70 84h100v60a6 6 0 0 1-6 6H76a6 6 0 0 1-6-6z" fill="#bcd0f1"/>
  <path d="M84 124h34M84 134h20" stroke="#fff" stroke-width="5" stroke-linecap="round"/>
  <path d="M120 54V36M98 52l-8-13M142 52l8-13" stroke="#a9bfe6" stroke-width="4" stroke-linecap="round"/>`)

/**
 * The windows are short, thick strokes rather than rectangles: "138 58h10m14 0h10" draws one from
 * 138 to 148, skips 14 and draws the next from 162 to 172, centred on the middle house. They
 * follow the walls, which would cover them otherwise.
 */
const companies = svg(300, 180, `
  <ellipse cx="150" cy="96" rx="136" ry="70" fill="#eef3fb"/>
  <path d="M30 160h240" stroke="#c7d5ec" stroke-width="4" stroke-linecap="round"/>
  <path d="M62 160V96l30-16v16l30-16v80z" fill="#bcd0f1"/>
  <path d="M122 160V44a6 6 0 0 1 6-6h54a6 6 0 0 1 6 6v116z" fill="${blue}"/>
  <path d="M188 160V82h40a6 6 0 0 1 6 6v72z" fill="#8facdf"/>
  <path d="M138 58h10m14 0h10M138 78h10m14 0h10M138 98h10m14 0h10M138 118h10m14 0h10M204 102h14M204 120h14
    M78 118h10m12 0h10M78 136h10m12 0h10" stroke="#fff" stroke-width="8"/>
  <path d="M148 160v-20h14v20z" fill="#fff"/>`)

/**
 * The glyph of 60 starts at 50 and so is centred at 80. Its stroke of 5 is the grid's usual 2 at a
 * scale of 2.5. Corners and scan line come last and lie across it.
 */
const scanHere = svg(160, 160, disc(80, 80, 78, '#e8effb'), glyph('qrcode', 50, 50, 60, '#7fa3e0', 5), `
  <path d="M36 58V46a10 10 0 0 1 10-10h12M102 36h12a10 10 0 0 1 10 10v12M124 102v12a10 10 0 0 1-10 10h-12M58 124H46
    a10 10 0 0 1-10-10v-12M30 80h100" fill="none" stroke="${blue}" stroke-width="6" stroke-linecap="round"/>`)

/** Behind a business card. */
const cardGround = svg(750, 900, `
  <linearGradient id="sky" x2="1" y2="1">
    <stop stop-color="#2f78ea"/><stop offset="1" stop-color="#1148a8"/>
  </linearGradient>
  <rect width="750" height="900" fill="url(#sky)"/>
  <g opacity=".07">${disc(640, 90, 230, white)}${disc(90, 820, 300, white)}</g>`)

/** Pictures that are more than a glyph: file, width and height in pixels, drawing. */
const drawings = [
  ['icon/app.png', 192, 192, logo],
  ['icon/app.svg', 512, 512, logo],
  ['picture/st.png', 288, 288, logo],
  ['picture/login_p6.png', 600, 360, companies],
  ['picture/empty.png', 480, 360, emptyBox],
  ['picture/head.gif', 180, 180, svg(60, 60,
    '<rect width="60" height="60" fill="#d5e2f7"/>', disc(30, 24, 11, white), disc(30, 60, 22, white))],
  ['picture/info.jpg', 750, 900, cardGround],
  ['picture/scan.png', 192, 192, svg(48, 48, disc(24, 24, 24, blue), glyph('scan', 10, 10, 28, white, 2.6))],
  ['picture/scan_large.png', 480, 480, scanHere],
  ['picture/nopic.png', 240, 240, svg(80, 80,
    '<rect width="80" height="80" rx="6" fill="#eef1f5"/>', glyph('shoe', 20, 20, 40, pale, 3))],
  ['picture/phtoto.png', 240, 240, svg(80, 80,
    `<rect x="1.5" y="1.5" width="77" height="77" rx="7" fill="#f7f9fc" stroke="${pale}" stroke-width="2"
      stroke-dasharray="6 5"/>`,
    glyph('camera-plus', 23, 23, 34, grey, 3))],
  ['picture/order.png', 144, 144, tile(blue, 'clipboard-list new')],
  ['picture/wechat.png', 144, 144, tile(green, 'messages')],
  ['picture/p1.png', 144, 144, badge('chart-line', blue)],
  ['picture/p2.png', 144, 144, badge('chart-bar', teal)],
  ['picture/p3.png', 144, 144, badge('chart-pie', orange)],
  ['picture/p4.png', 144, 144, badge('chart-donut', violet)],
  ['picture/zb_red.png', 105, 150, pin(red)],
  ['picture/zb_blue.png', 105, 150, pin(blue)],
  ['picture/zb_green.png', 105, 150, pin(green)],
  ['picture/mode1.png', 252, 252, qrCode('0123456789')],
  ['picture/mode2.png', 480, 160, barCode()],
  // Holds no more than the product's name: companies put their own code into their picture folder.
  ['picture/qrcode.jpg', 252, 252, svg(252, 252,
    '<rect width="252" height="252" fill="#fff"/>',
    qrCode('Varnek鞋服ERP').replace('<svg', '<svg x="21" y="21" width="210" height="210"'))],
]

/**
 * Brings the tables into one form: file, width, height, drawing. A glyph row is cut at its blanks,
 * so "icon/add.png plus" and a colour become a picture of 96 by 96, and empty rows between groups
 * vanish. Each tab needs a second glyph whose name ends in "-filled", or `glyph` throws.
 */
const pictures = [
  ...drawings,
  ['icon/functions.png', columns * 108, rows * 108, functionTiles()],
  ...Object.entries(quickActions).map(([number, look]) => [`picture/quick/${number}.png`, 144, 144, tile(...look)]),
  ...Object.entries(tabs).flatMap(([name, shape]) => [
    [`tabs/${name}_.png`, 81, 81, line(shape, grey)],
    [`tabs/${name}_active.png`, 81, 81, line(`${shape}-filled`, blue)],
  ]),
  ...glyphs.trim().split(/\s*\n\s*/).map((row) => row.split(/\s+/))
    .map(([file, shape, color]) => [file, 96, 96, line(shape, color)]),
]
for (const name of forDashboards) {
  // Takes everything but the file name, so the copy has the same size and drawing. A name without
  // a picture of its own in `picture/` makes this line throw, which is why the loop must follow
  // the full table.
  const [, ...same] = pictures.find(([file]) => file === `picture/${name}.png`)
  pictures.push([`picture/img/${name}.png`, ...same])
}

const browser = await chromium.launch({ executablePath: findChromium(), args: ['--disable-gpu', '--no-sandbox'] })
const page = await browser.newPage()

/**
 * Builds a palette from the picture itself. The stream is split because it is needed twice, once
 * to pick the colours and once to be painted with them. Without dithering, even areas stay even.
 */
const ownPalette = 'split[a][b];[a]palettegen[p];[b][p]paletteuse=dither=none'

async function render(file, width, height, drawing) {
  // Written as text, without the browser; the namespace that `svg` sets is what lets the file
  // stand alone.
  if (file.endsWith('.svg')) return Buffer.from(drawing)
  // The view is as large as the file and the drawing fills it, so a screenshot has exactly the
  // wanted pixels.
  await page.setViewportSize({ width, height })
  await page.setContent(`<style>
    body { margin: 0 }
    body > svg { display: block; width: 100vw; height: 100vh }
  </style>${drawing}`)
  // Leaves before the transparent screenshot, for JPEG knows no transparency.
  if (file.endsWith('.jpg')) return page.screenshot({ type: 'jpeg', quality: 70 })
  // Leaves out the page's white ground, so line glyphs and rounded corners stay clear around their
  // shapes.
  const input = await page.screenshot({ omitBackground: true })
  // Both programs read the picture from standard input and return the bytes, and a failure of
  // either throws and ends the run. `pngquant` may use 48 colours for a picture, but 160 for the
  // function tiles, which hold the colours of all groups and their blends at the edges.
  return file.endsWith('.gif')
    ? execFileSync('ffmpeg', ['-v', 'error', '-i', '-', '-vf', ownPalette, '-f', 'gif', '-'], { input })
    : execFileSync('pngquant', [file === 'icon/functions.png' ? '160' : '48', '--speed', '1', '--strip', '-'], { input })
}

const cells = []
// One after the other, since all share a single page: side by side, one drawing would replace
// another before its screenshot.
for (const [file, ...drawing] of pictures) {
  const bytes = await render(file, ...drawing)
  // Starts from this script's folder, so the pictures land in the same place wherever the command
  // is run.
  const path = new URL(`../public/static/${file}`, import.meta.url)
  mkdirSync(dirname(fileURLToPath(path)), { recursive: true })
  writeFileSync(path, bytes)
  // An SVG needs the type "svg+xml" to show in an image; otherwise the ending serves.
  const type = file.endsWith('.svg') ? 'svg+xml' : file.split('.').pop()
  const source = `data:image/${type};base64,${bytes.toString('base64')}`
  // Keeps the finished bytes, not the drawing, so the sheet shows what colour reduction has left,
  // with the file's size in bytes below its name.
  cells.push(`<figure><img src="${source}">${file}<br>${bytes.length}</figure>`)
}

/**
 * The first two arguments are Node and this script. Without a third, the pictures are written and
 * no sheet is made.
 */
const [sheet] = process.argv.slice(2)
if (sheet) {
  await page.setViewportSize({ width: 1500, height: 900 })
  await page.setContent(`<style>
    body { display: grid; grid-template-columns: repeat(15, 1fr); gap: 6px; margin: 8px; font: 9px sans-serif }
    figure { margin: 0; text-align: center; overflow-wrap: anywhere; background: #dfe5ee }
    img { display: block; height: 56px; max-width: 100%; margin: auto; object-fit: contain }
  </style>${cells.join('')}`)
  // Takes the whole height, since the rows of 15 run past the 900 pixels of the view. The path
  // counts from the current folder, unlike those of the pictures.
  await page.screenshot({ path: sheet, fullPage: true })
}
await browser.close()
