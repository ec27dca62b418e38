/*
 * Renders HTML through the component and compares the resulting markup with what is expected.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import SafeHtml from './SafeHtml.vue'

const shown = (html: string) => mount(SafeHtml, { props: { html } }).get('.html').element.innerHTML

// Each pair is the input and the expected output. Unwanted attributes go while their element
// stays, but forms, frames and styles vanish whole. Links gain `target` and `rel`.
it.each([
  ['<p style="color:red">一<b>二</b></p><img src="https://a.cn/1.png">', '<p style="color:red">一<b>二</b></p><img src="https://a.cn/1.png">'],
  ['<img src=x onerror="alert(1)"><script>alert(1)</script>好', '<img src="x">好'],
  ['<form action="https://a.cn"><input name="password"></form><iframe src="https://a.cn"></iframe><style>*{display:none}</style>', ''],
  ['<a href="javascript:alert(1)">一</a>', '<a target="_blank" rel="noopener noreferrer">一</a>'],
  ['<a href="https://a.cn">一</a>', '<a href="https://a.cn" target="_blank" rel="noopener noreferrer">一</a>'],
])('of %s shows only what is harmless', (html, clean) => expect(shown(html)).toBe(clean))
